import { type Story, told } from './types'

/** Stories for roles that have none of their own. */
export const EVERYBODYS: readonly Pick<Story, 'id' | 'text' | 'thought' | 'place'>[] = [
  {
    id: 'pears',
    text: told(
      'Bought two pears. One is for me, one is in case you come by.',
      '买了两个梨。一个给我，一个留着，万一你来。',
      'Compré dos peras. Una para mí y otra por si pasas.',
      '梨をふたつ買った。ひとつは自分に、もうひとつはあなたが来たときのために。',
      '배를 두 개 샀어. 하나는 내 것, 하나는 네가 올까 봐.',
    ),
    thought: told(
      'I ate both. Tomorrow I will buy two again.',
      '两个都被我吃了。明天再买两个。',
      'Me comí las dos. Mañana volveré a comprar dos.',
      'ふたつとも食べてしまった。明日もまた、ふたつ買おう。',
      '둘 다 먹어 버렸다. 내일 또 두 개 사야지.',
    ),
  },
  {
    id: 'tram',
    text: told(
      'Somebody waved from the last tram. I waved back, to be on the safe side.',
      '末班电车上有人挥手。我也挥了挥，以防万一。',
      'Alguien saludó desde el último tranvía. Saludé también, por si acaso.',
      '最終の路面電車から誰かが手を振っていた。念のため、振り返しておいた。',
      '막차 전차에서 누가 손을 흔들었어. 혹시 몰라서 나도 흔들었지.',
    ),
    thought: told(
      'It was not meant for me. It was nice all the same.',
      '不是冲我挥的。可还是挺高兴。',
      'No era para mí. Me alegró igual.',
      '私にではなかった。それでも、うれしかった。',
      '나한테 한 게 아니었다. 그래도 기분이 좋았다.',
    ),
  },
  {
    id: 'key',
    text: told(
      'Looked for my key for an hour. It was in the door.',
      '找了一个钟头钥匙，原来插在门上。',
      'Busqué la llave una hora. Estaba en la puerta.',
      '鍵を一時間さがした。ドアに刺さったままだった。',
      '열쇠를 한 시간 찾았어. 문에 꽂혀 있더라.',
    ),
    thought: told(
      'Anybody could have walked in. Nobody did. It is a good street.',
      '谁都能走进来，可谁也没进来。这条街真好。',
      'Cualquiera pudo entrar. Nadie lo hizo. Es una buena calle.',
      '誰でも入れたのに、誰も入らなかった。いい通りだ。',
      '누구든 들어올 수 있었는데 아무도 안 들어왔다. 좋은 골목이다.',
    ),
  },
  {
    id: 'piano',
    text: told(
      'The neighbours practise the piano with the window open. They know one song.',
      '邻居开着窗练钢琴。他们只会一首曲子。',
      'Los vecinos practican piano con la ventana abierta. Se saben una canción.',
      '隣の人が窓を開けてピアノの練習をしている。弾けるのは一曲だけ。',
      '이웃이 창문을 열고 피아노를 연습해. 아는 곡은 하나뿐이야.',
    ),
    thought: told(
      'By now I know it, too. I hum it when I miss somebody.',
      '现在我也会了。想念谁的时候，就哼一哼。',
      'Ya me la sé yo también. La tarareo cuando echo de menos a alguien.',
      'もう私も覚えてしまった。誰かが恋しいと、口ずさむ。',
      '이제 나도 외웠다. 누가 그리우면 흥얼거린다.',
    ),
  },
  {
    id: 'shoe',
    text: told(
      'It rains, and I have found out which shoe leaks.',
      '下雨了，我总算知道哪只鞋漏水。',
      'Llueve, y ya sé qué zapato tiene un agujero.',
      '雨が降って、どちらの靴に穴があるのかわかった。',
      '비가 와서 어느 신발이 새는지 알게 됐어.',
    ),
    thought: told(
      'The left one. I will keep it: it knows the way home.',
      '左脚那只。舍不得扔，它认得回家的路。',
      'El izquierdo. Me lo quedo: sabe volver a casa.',
      '左だった。捨てないでおこう。帰り道を知っているから。',
      '왼쪽이다. 버리지 않을 거다. 집에 가는 길을 아니까.',
    ),
  },
  {
    id: 'step',
    text: told(
      'A cat has decided that my doorstep is hers. I take the window now.',
      '一只猫认定我家门口归它了。我现在走窗户。',
      'Una gata ha decidido que mi umbral es suyo. Ahora salgo por la ventana.',
      'うちの玄関先は猫のものになった。私は窓から出入りしている。',
      '고양이가 우리 집 문간을 자기 것으로 정했어. 난 이제 창문으로 다녀.',
    ),
    thought: told(
      'This morning she moved over a little. I think we are friends.',
      '今天早上它往旁边挪了一点。我想我们是朋友了。',
      'Esta mañana se apartó un poco. Creo que somos amigos.',
      '今朝、少しだけ場所をあけてくれた。友だちになれたと思う。',
      '오늘 아침엔 조금 비켜 줬다. 우리 친구가 된 것 같다.',
    ),
  },
  {
    id: 'light',
    text: told(
      'From up here I can see your light. I am almost sure it is yours.',
      '从这上面能看见你的灯。我几乎肯定那是你的。',
      'Desde aquí arriba veo tu luz. Casi seguro que es la tuya.',
      'ここからあなたの灯りが見える。たぶん、あなたの。',
      '여기 위에서 네 불빛이 보여. 아마 네 불빛일 거야.',
    ),
    thought: told(
      'Whoever it is, I said good night to them.',
      '不管那是谁，我都道了晚安。',
      'Sea quien sea, le di las buenas noches.',
      '誰の灯りでも、おやすみと言っておいた。',
      '누구 것이든, 잘 자라고 인사했다.',
    ),
  },
  {
    id: 'bread',
    text: told(
      'The baker gave me yesterday’s bread for a joke. It was a short joke.',
      '我讲了个笑话，面包师送了我昨天的面包。笑话很短。',
      'El panadero me cambió pan de ayer por un chiste. Era un chiste corto.',
      'パン屋さんが冗談ひとつと昨日のパンを交換してくれた。短い冗談だった。',
      '빵집 주인이 농담 하나에 어제 빵을 줬어. 짧은 농담이었지.',
    ),
    thought: told(
      'I have a longer one ready for the cake.',
      '我还备着一个长的，换蛋糕用。',
      'Tengo uno más largo preparado para la tarta.',
      'ケーキのために、もっと長いのを用意してある。',
      '케이크를 위해 더 긴 걸 준비해 뒀다.',
    ),
  },
]
