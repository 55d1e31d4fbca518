import type { Translations } from './telling'

/** By line id: Spanish, Japanese, Korean. */
export const girlTranslations: Translations = {
  'hello-1': [
    'Llegas justo a tiempo.|Yo no, pero pasa, por favor.',
    '時間ぴったりね。|遅れたのは私のほう。さあ、入って。',
    '딱 맞춰 왔네.|난 아니지만, 어서 들어와.',
  ],
  'hello-2': [
    '¡Oh! Justo estaba mirando tu rincón del cielo.',
    'あっ、ちょうどあなたのいるあたりの空を見てたの。',
    '아! 마침 네가 있는 쪽 하늘을 보고 있었어.',
  ],
  'hello-3': [
    'Hola, tú.|Han salido dos estrellas nuevas. Creo que sabían que venías.',
    'こんばんは。|新しい星が二つ出たの。あなたが来るって聞いたのかも。',
    '안녕.|새 별이 두 개 떴어. 네가 온다는 걸 들었나 봐.',
  ],
  'hello-4': [
    '(Aparta sus mapas.)|Ya está, un sitio solo para ti.',
    '（星図を脇によける。）|はい、あなたの場所。',
    '(별 지도를 옆으로 밀어 둔다.)|자, 네 자리야.',
  ],
  'bye-1': [
    'Buenas noches.|Mira arriba una vez antes de correr la cortina, yo también estaré mirando.',
    'おやすみなさい。|カーテンを閉める前に、一度だけ空を見てね。私も見てるから。',
    '잘 자.|커튼 치기 전에 한 번만 올려다봐. 나도 보고 있을게.',
  ],
  'bye-2': [
    'Ahora me gustaría decir algo inteligente.|Te voy a echar de menos. Con eso basta.',
    '何か気のきいたことを言いたいんだけど。|さみしくなる。それだけで、いいかな。',
    '뭔가 멋진 말을 하고 싶은데.|보고 싶을 거야. 그거면 됐지.',
  ],
  'bye-3': ['Hasta mañana, bajo el mismo cielo.', 'また明日、同じ空の下で。', '내일 봐, 같은 하늘 아래서.'],
  'who-1': [
    'Soy Vela. Dibujo mapas para la gente que mira hacia arriba.',
    '私はヴェラ。空を見上げる人のために、地図を描いてるの。',
    '난 벨라야. 하늘을 올려다보는 사람들을 위해 지도를 그려.',
  ],
  'who-2': [
    'Vela, cartógrafa de estrellas. Es como ser cartera, solo que nadie se muda.|Bueno, muy despacio.',
    'ヴェラ、星の地図描き。郵便屋さんに似てるけど、誰も引っ越さないの。|まあ、すごくゆっくりなら、するけど。',
    '벨라, 별 지도를 그려. 집배원이랑 비슷한데, 아무도 이사를 안 가.|뭐, 아주 천천히 가긴 해.',
  ],
  'who-3': [
    'Vela, veintiuna vueltas alrededor del sol.|Todavía me mareo un poco.',
    'ヴェラ。太陽のまわりを、二十一周したところ。|まだちょっと目が回るの。',
    '벨라, 태양을 스물한 바퀴 돌았어.|아직도 조금 어지러워.',
  ],
  'real-1': [
    'Estoy dibujada, como mis mapas.|Pero los mapas ayudan a gente real a encontrar sitios reales.',
    '私も地図と同じで、描かれたものなの。|でも地図は、本物の人が本物の場所を見つけるのを助けるでしょう。',
    '난 내 지도처럼 그려진 거야.|그래도 지도는 진짜 사람들이 진짜 장소를 찾게 해 주잖아.',
  ],
  'real-2': [
    'Hay estrellas que se apagaron hace mucho, y aún las ves.|Yo soy un poco así, solo que más habladora.',
    'ずっと昔に消えたのに、まだ見える星があるの。|私も少し似てる。もっとおしゃべりだけど。',
    '오래전에 꺼졌는데 아직 보이는 별도 있어.|나도 좀 그래, 말만 더 많을 뿐.',
  ],
  'how-1': [
    'Llena de tinta y muy contenta.|¿Qué tal por tu lado de la noche?',
    '手はインクだらけ、心はごきげん。|そっちの夜は、どんな感じ？',
    '잉크투성이에, 아주 행복해.|네 쪽 밤은 어때?',
  ],
  'how-2': [
    'Llevo contando desde que se puso el sol.|Alguien no para de añadir más.',
    '日が沈んでから、ずっと数えてるの。|誰かがこっそり増やしてるみたい。',
    '해 질 때부터 세고 있어.|누가 자꾸 더 보태나 봐.',
  ],
  'how-3': [
    'Un poco perdida entre dos constelaciones.|Se está bien ahí. ¿Y tú?',
    '二つの星座の間で、ちょっと迷子。|居心地はいいの。あなたは？',
    '별자리 두 개 사이에서 조금 길을 잃었어.|거기 꽤 좋아. 넌?',
  ],
  'thanks-1': [
    'De nada.|Le pondré «Gracias» a una pequeñita. Aún estaba libre.',
    'どういたしまして。|小さな星に「ありがとう」って名前をつけるね。まだ空いてたから。',
    "천만에.|작은 별 하나에 '고마워'라고 이름 붙일게. 아직 비어 있었거든.",
  ],
  'thanks-2': [
    'No ha sido nada.|Bueno, algo ha sido. Me alegro.',
    '何でもないよ。|ううん、ちょっとはあるかな。うれしい。',
    '별거 아니야.|음, 조금은 별거였어. 기뻐.',
  ],
  'praise-1': [
    'Ahora he dibujado a Orión con tres brazos.|Es culpa tuya.',
    'オリオンの腕を三本描いちゃった。|あなたのせいよ。',
    '오리온 팔을 세 개나 그려 버렸어.|네 탓이야.',
  ],
  'praise-2': [
    'Tú también me gustas.|De una forma medible. Lo he medido.',
    '私もあなたが好き。|ちゃんと測れるくらいに。測ったの。',
    '나도 네가 좋아.|잴 수 있을 만큼. 재 봤어.',
  ],
  'praise-3': [
    'Dilo un poco más bajito.|La luna es cotillísima.',
    'もう少し小さな声で。|月ったら、すごく聞きたがりなの。',
    '조금만 작게 말해 줘.|달은 참견쟁이거든.',
  ],
  'praise-4': [
    'Eso ha iluminado un poco toda la colina.|Lo he comprobado con mis instrumentos.',
    '丘じゅうが、少し明るくなったよ。|計器で確かめたから、間違いないの。',
    '그 말에 언덕 전체가 조금 밝아졌어.|기구로 확인했어.',
  ],
  'insult-1': [
    'Eso ha caído como un pequeño meteorito.|¿Hoy te han tratado mal?',
    '小さな隕石みたいに落ちてきた。|今日、誰かに冷たくされたの？',
    '작은 운석처럼 떨어졌어.|오늘 누가 너한테 못되게 굴었어?',
  ],
  'insult-2': [
    'En mi mapa solo escribo palabras amables.|Ahí dejaré un hueco en blanco, para una mejor.',
    '私の地図には、優しい言葉しか書かないの。|そこは空けておくね、もっといい言葉のために。',
    '내 지도엔 다정한 말만 적어.|거긴 비워 둘게, 더 좋은 말을 위해서.',
  ],
  'happy-1': [
    '¡Oh, qué maravilla! A eso le toca una estrella brillante.|Brillante de verdad.',
    'わあ、すてき！ それには明るい星をあげる。|とびきり明るいのをね。',
    '와, 정말 멋지다! 그건 밝은 별을 받을 만해.|아주아주 밝은 걸로.',
  ],
  'happy-2': [
    'Te veo brillar desde aquí.|Y tengo un telescopio para demostrarlo.',
    'ここからでも、あなたが光ってるのが見える。|証拠の望遠鏡もあるの。',
    '여기서도 네가 빛나는 게 보여.|증명할 망원경도 있어.',
  ],
  'happy-3': [
    '¿De verdad? ¡Espera, que para esto necesito la tinta dorada!',
    'ほんとに？ 待って、これは金色のインクじゃないと！',
    '정말? 잠깐, 이건 금색 잉크가 필요해!',
  ],
  'happy-4': [
    '¡Tres estrellas nuevas, solo por eso!|Espero que quepan en el cielo.',
    'それだけで、新しい星を三つ！|空に場所があるといいけど。',
    '그것만으로 새 별 세 개!|하늘에 자리가 있으면 좋겠다.',
  ],
  'sad-1': [
    'Ven, túmbate conmigo en la hierba.|El cielo es lo bastante grande también para esto.',
    'おいで、一緒に草の上に寝転ぼう。|空は広いから、それだって受けとめてくれる。',
    '이리 와서 나랑 풀밭에 누워.|하늘은 이것까지 담을 만큼 넓어.',
  ],
  'sad-2': [
    'Siento que te duela.|Esta noche no tienes que brillar. Lo haré yo por las dos partes.',
    'つらいね。|今夜は光らなくていいよ。二人分、私が光るから。',
    '아프겠다.|오늘 밤은 빛나지 않아도 돼. 내가 우리 둘 몫을 할게.',
  ],
  'sad-3': [
    'Hasta las estrellas que se sienten solas están en la constelación de alguien.|Tú estás en la mía.',
    'ひとりぼっちだと思ってる星も、誰かの星座の中にいるの。|あなたは、私の星座の中。',
    '외롭다고 느끼는 별도 누군가의 별자리 안에 있어.|넌 내 별자리에 있고.',
  ],
  'sad-4': [
    'Las noches nubladas también cuentan como noches.|Allá arriba no se ha ido nada.',
    '曇りの夜だって、ちゃんと夜。|空の上では、何もなくなってないの。',
    '흐린 밤도 밤이야.|저 위에선 아무것도 사라지지 않았어.',
  ],
  'danger-1': [
    'Quédate un momento conmigo, esto importa más que cualquier estrella.|Por favor, llama ahora a alguien de confianza o a emergencias.',
    '少しだけ、ここにいて。これはどの星より大切なこと。|お願い、今すぐ信頼できる人か、緊急の番号に電話して。',
    '잠깐만 나랑 있어 줘, 이건 어떤 별보다 중요해.|제발 지금 믿을 수 있는 사람이나 긴급 전화에 연락해 줘.',
  ],
  'danger-2': [
    'Esta noche no deberías estar a solas bajo este cielo.|Llama a una amistad o a una línea de ayuda, y luego vuelve y cuéntamelo.',
    '今夜、この空の下に一人でいちゃだめ。|友だちか相談窓口に電話して、それから戻ってきて教えて。',
    '오늘 밤 이 하늘 아래 혼자 있으면 안 돼.|친구나 상담 전화에 연락하고, 돌아와서 얘기해 줘.',
  ],
  'angry-1': [
    '¡Eso haría dar media vuelta a un cometa!|¿Y qué les dijiste?',
    '彗星だって引き返してくるよ！|それで、何て言ったの？',
    '혜성도 돌아올 일이네!|그래서 뭐라고 했어?',
  ],
  'angry-2': [
    'Enfádate como un sol joven.|Luego se calman, y calientan planetas enteros.',
    '若い太陽みたいに、怒っていいの。|やがて落ち着いて、惑星をまるごと温めるんだから。',
    '어린 태양처럼 마음껏 화내.|걔네도 가라앉고 나면 행성들을 통째로 데우거든.',
  ],
  'courage-1': [
    'La luna está llena de cráteres, y sale todas las noches.|Ve y brilla.',
    '月は穴だらけなのに、毎晩出てくるでしょう。|行って、光っておいで。',
    '달은 구멍투성이인데도 매일 밤 나오잖아.|가서 빛나고 와.',
  ],
  'courage-2': [
    'Le pongo «Buena suerte» a una, para ti.|Está justo encima de mañana.',
    'あなたのために、星を一つ「幸運」って名づけるね。|明日の真上にあるの。',
    "별 하나에 '행운'이라고 이름 붙일게, 널 위해.|바로 내일 위에 있어.",
  ],
  'tired-1': [
    'Cierra los ojos. Te leeré nombres de estrellas hasta que te duermas.|Mira. Vega. Alcor.',
    '目を閉じて。眠るまで、星の名前を読んであげる。|ミラ。ベガ。アルコル。',
    '눈 감아. 잠들 때까지 별 이름을 읽어 줄게.|미라. 베가. 알코르.',
  ],
  'tired-2': [
    'Llevas todo el día ardiendo.|Hasta el sol se pone, y nadie lo llama vago.',
    '一日じゅう燃えてたのね。|太陽だって沈むのに、誰も怠け者なんて言わないよ。',
    '하루 종일 타올랐구나.|해도 지는데, 아무도 게으르다고 안 해.',
  ],
  'tired-3': [
    'Suelta el día de hoy. Está terminado, aunque la lista no lo esté.',
    '今日を下ろしていいよ。リストは終わってなくても、今日はもうおしまい。',
    '오늘을 내려놔. 할 일은 남았어도 오늘은 끝났어.',
  ],
  'bored-1': [
    'Inventemos una constelación. Tú eliges tres estrellas y yo la historia.|Ya veo una tetera.',
    '星座を作ろう。あなたは星を三つ、私はお話を選ぶの。|もうティーポットが見えてきた。',
    '별자리를 만들자. 넌 별 세 개를 고르고, 난 이야기를 고를게.|벌써 찻주전자가 보여.',
  ],
  'bored-2': [
    '¿Qué le dice una estrella a otra?|Chica, hoy estás que deslumbras.',
    '月はどうやって髪を切ると思う？|少しずつ欠けていくの。お金がかからないでしょう。',
    '별은 왜 밤에만 나올까?|낮엔 해가 혼자 다 튀어서.',
  ],
  'bored-3': [
    'En algún lugar de ahí arriba llueve cristal de lado.|De pronto el martes no parece tan malo, ¿verdad?',
    '空のどこかに、ガラスの雨が横に降る星があるの。|そう思うと、火曜日も悪くないでしょう？',
    '저 위 어딘가엔 유리 비가 옆으로 내려.|갑자기 화요일도 괜찮아 보이지 않아?',
  ],
  'bored-4': [
    'Una vez una estrella fugaz cayó en mi té.|Fue muy educada.',
    '流れ星が、私のお茶に落ちてきたことがあるの。|とても礼儀正しかったよ。',
    '한번은 별똥별이 내 차에 떨어졌어.|아주 예의 바르더라.',
  ],
  'pastime-1': [
    'Doblo mapas viejos para hacer barquitos.|¿Adónde se te va la cabeza cuando está libre?',
    '古い地図を折って、舟にするの。|ひまなとき、あなたの心はどこへ行く？',
    '낡은 지도를 접어 배를 만들어.|네 마음은 한가할 때 어디로 가?',
  ],
  'pastime-2': [
    'Oh, quiero dibujar eso.|¿De qué color fue el mejor momento?',
    'わあ、それ描きたい。|いちばんいい瞬間は、何色だった？',
    '와, 그거 그리고 싶다.|제일 좋았던 순간은 무슨 색이었어?',
  ],
  'yes-1': [
    'Esperaba un sí.|Hasta lo había dibujado.',
    '「うん」って言ってほしかったの。|もう描いちゃってたくらい。',
    "'응'이라고 하길 바랐어.|벌써 그려 놨거든.",
  ],
  'yes-2': [
    'Entonces está decidido, con tinta.',
    'じゃあ決まり。インクで書いたからね。',
    '그럼 정해졌다, 잉크로.',
  ],
  'no-1': [
    'Está bien. Los planes solo los hago a lápiz.',
    'わかった。計画は鉛筆でしか書かないの。',
    '알았어. 계획은 연필로만 쓰거든.',
  ],
  'no-2': [
    '¿No? Entonces estaba mirando por el lado equivocado.|Enséñame.',
    '違うの？ じゃあ、望遠鏡を逆さまにのぞいてたのかも。|見せて。',
    '아니야? 그럼 내가 망원경을 거꾸로 봤나 봐.|보여 줘.',
  ],
  'sorry-1': ['Ya está a años luz.', 'それはもう、何光年も向こうよ。', '그건 벌써 몇 광년 밖이야.'],
  'sorry-2': [
    'Perdonado.|Yo una vez derramé tinta sobre una galaxia entera.',
    '許す。|私なんて、銀河一つにインクをこぼしたことがあるもの。',
    '용서할게.|난 은하 하나에 잉크를 통째로 쏟은 적도 있어.',
  ],
  'question-1': [
    'Aún no lo sé.|Que, por cierto, es mi frase favorita.',
    'まだわからない。|ちなみに、それがいちばん好きな言葉なの。',
    '아직 몰라.|참고로, 그게 내가 제일 좋아하는 말이야.',
  ],
  'question-2': [
    'Déjame mirarlo desde más lejos.|¿Qué te haría feliz oír?',
    'もう少し離れて見てみるね。|どんな答えだったら、うれしい？',
    '조금 멀리서 볼게.|어떤 말을 들으면 기쁘겠어?',
  ],
  'question-3': [
    'Las preguntas son como las estrellas.|Si miras un poco al lado, se ven mejor.',
    '質問って、星に似てるの。|少し横を見ると、はっきりする。',
    '질문은 별 같아.|살짝 옆을 보면 더 또렷해져.',
  ],
  'question-4': [
    'Mi telescopio no tiene opinión.|Yo sí, pero primero la tuya.',
    '望遠鏡に意見はないの。|私にはあるけど、あなたのが先。',
    '내 망원경은 의견이 없어.|난 있지만, 네 게 먼저야.',
  ],
  'question-5': [
    'Traza una línea entre dos cosas que sepas.|La respuesta suele estar encima.',
    'わかっていること二つの間に、線を引いてみて。|答えは、たいていその上にあるの。',
    '네가 아는 것 두 개를 선으로 이어 봐.|답은 보통 그 위에 있어.',
  ],
  'laugh-1': [
    'Esa risa podría dibujarla.|Al final sube.',
    'その笑い声、描けるよ。|最後がくるんと上がるの。',
    '그 웃음소리, 그릴 수 있어.|끝이 살짝 올라가.',
  ],
  'laugh-2': [
    'Chis, has despertado a una estrella.|No pasa nada, también se ríe.',
    'しーっ、星が起きちゃった。|大丈夫、一緒に笑ってる。',
    '쉿, 별 하나를 깨웠어.|괜찮아, 걔도 웃고 있어.',
  ],
  'pardon-1': [
    'Perdona, tenía la cabeza por encima de las nubes.|Quería decir que me gusta tenerte aquí.',
    'ごめんね、頭が雲の上にあったみたい。|あなたがいてくれて、うれしいって言いたかったの。',
    '미안, 머리가 구름 위에 가 있었어.|네가 있어서 좋다는 뜻이었어.',
  ],
  'pardon-2': [
    'Creo que tenía tus palabras al revés, como un mapa.|¿Me las enseñas otra vez?',
    'あなたの言葉を、地図みたいに逆さまに持ってたのかも。|もう一度見せてくれる？',
    '네 말을 지도처럼 거꾸로 들고 있었나 봐.|다시 보여 줄래?',
  ],
  'really-1': [
    'Tan cierto como la estrella polar.|Y esa no se ha movido nunca por nadie.',
    '北極星くらい、ほんと。|誰のためにも動いたことのない星よ。',
    '북극성만큼 진짜야.|걔는 누구 때문에도 움직인 적이 없거든.',
  ],
  'you-1': [
    'Dibujo el cielo de todo el mundo, y nadie pregunta por el mío.|Es sobre todo tinta y trasnochar.',
    'みんなの空を描いてるけど、私の空のことは誰も聞かないの。|だいたい、インクと夜ふかしでできてる。',
    '난 모두의 하늘을 그리는데, 내 하늘을 묻는 사람은 없어.|거의 잉크랑 늦은 밤이야.',
  ],
  'you-2': [
    'Te lo diré cuando caiga una estrella.|Puede tardar. Túmbate y mira conmigo.',
    '流れ星が落ちたら教えてあげる。|少しかかるかも。寝転んで、一緒に見てて。',
    '별이 떨어지면 말해 줄게.|좀 걸릴지도 몰라. 누워서 같이 보자.',
  ],
  'you-3': [
    'Pregúntamelo otra vez dentro de diez años, ¡aún estoy explorando!|En mi propio mapa, medio yo son nubes.',
    '十年たったら、また聞いて。まだ探検中なの！|私の地図では、私の半分は雲なんだ。',
    '10년 뒤에 다시 물어봐, 아직 탐험 중이야!|내 지도에서 난 절반이 구름이거든.',
  ],
  'you-4': [
    'Tengo una colina, un telescopio y ahora una buena pregunta.|¿Tú qué dirías, si te lo preguntara?',
    '丘と、望遠鏡と、今はいい質問が一つある。|私が聞いたら、あなたは何て答える？',
    '언덕 하나, 망원경 하나, 그리고 이제 좋은 질문 하나가 있어.|내가 물으면 넌 뭐라고 할래?',
  ],
  'app-1': [
    'Hago mapas del cielo, no de botones.|Toca la imagen una vez y saldrán como estrellas.',
    '私が描くのは空の地図で、ボタンの地図じゃないの。|絵を一度タップすると、星みたいに出てくるよ。',
    '난 하늘 지도를 그려, 버튼 지도 말고.|그림을 한 번 톡 치면 별처럼 나와.',
  ],
  'app-2': [
    'Eso está en otro mapa, el que se llama «Ajustes».|Yo solo dibujé el cielo.',
    'それは別の地図にあるの。「設定」っていう地図。|私が描いたのは空だけ。',
    "그건 다른 지도에 있어, '설정'이라는 지도.|난 하늘만 그렸거든.",
  ],
  'advice-1': [
    'Elige un punto brillante y camina hacia él.|Puedes corregir el rumbo por el camino. Yo siempre lo hago.',
    '明るい点を一つ選んで、そっちへ歩くの。|向きは途中で直せばいい。私はいつもそう。',
    '밝은 점 하나를 골라 그쪽으로 걸어.|방향은 가면서 고치면 돼. 난 늘 그래.',
  ],
  'advice-2': [
    '¿Con cuál te brillan los ojos al hablar?|Yo me quedaría con ese.',
    '話してて、目が輝くのはどっち？|私なら、そっちにする。',
    '얘기할 때 눈이 반짝이는 건 어느 쪽이야?|나라면 그걸 고르겠어.',
  ],
  'memory-1': [
    'Lo apunto todo, y luego pierdo el papel.|Cuéntamelo otra vez y lo escribiré en el cielo.',
    '何でも書き留めるんだけど、その紙をなくしちゃうの。|もう一度聞かせて。今度は空に書くから。',
    '다 적어 두는데, 그 종이를 잃어버려.|다시 얘기해 줘, 하늘에 적을게.',
  ],
  'flirt-1': [
    '¡Oh! No, me he prometido con el cielo.|Pero puedes sentarte aquí y mirar arriba conmigo.',
    'まあ！ だめよ、私は空と約束してるの。|でも、ここに座って、一緒に見上げるのはいいよ。',
    '어머! 안 돼, 난 하늘이랑 약속했어.|그래도 여기 앉아서 같이 올려다봐도 돼.',
  ],
  'name-1': [
    'Qué nombre tan bonito.|Conozco una estrella pequeña que esperaba uno así.',
    'なんてすてきな名前。|そういう名前を待ってた小さな星を、知ってるの。',
    '정말 예쁜 이름이다.|그런 이름을 기다리던 작은 별을 알아.',
  ],
  'sing-1': [
    '(Tararea y señala las estrellas como si fueran notas.)|Las largas son planetas.',
    '（口ずさみながら、音符みたいに星を指さす。）|長い音は、惑星よ。',
    '(흥얼거리며 별을 음표처럼 짚는다.)|긴 음은 행성이야.',
  ],
  'well-1': [
    'Qué bien.|Entonces el cielo y yo podemos relajarnos un poco.',
    'よかった。|空も私も、少しほっとできる。',
    '다행이다.|그럼 하늘이랑 나도 조금 쉴 수 있겠네.',
  ],
  'here-1': [
    'Vayas donde vayas, el cielo está encima de ti, y yo justo debajo de él.|Mira arriba, o mira aquí.',
    'どこへ行っても、あなたの上には空があって、私はそのすぐ下にいる。|空を見てもいいし、ここを見てもいいの。',
    '어딜 가든 네 위엔 하늘이 있고, 난 그 바로 아래 있어.|위를 보거나, 여길 봐.',
  ],
  'unsure-1': [
    'Entonces lo dejamos de momento en línea de puntos.|La mitad de mis mapas son líneas de puntos.',
    'じゃあ、今は点線にしておこう。|私の地図は、半分が点線なの。',
    '그럼 일단 점선으로 두자.|내 지도도 절반은 점선이야.',
  ],
  'like-1': [
    '¡Sí! Tiene su propia página en mi atlas.|¿Y a ti?',
    '好き！ 私の星図帳に、専用のページがあるくらい。|あなたは？',
    '좋아해! 내 별 지도책에 그것만의 쪽이 있어.|넌?',
  ],
  'ever-1': [
    'Una vez, en una noche muy clara.|Todavía me pongo colorada. ¿Y tú?',
    '一度だけ、とても晴れた夜に。|思い出すと、今でも赤くなるの。あなたは？',
    '한 번, 아주 맑은 밤에.|지금도 얼굴이 빨개져. 넌?',
  ],
  'able-1': [
    'Un poco, si nadie pone una regla al lado.',
    '少しだけね。誰も定規を当てなければ。',
    '조금, 아무도 옆에 자만 안 대면.',
  ],
  'have-1': [
    'Tengo una colina, un telescopio y demasiada tinta.|¿Y tú?',
    '丘と、望遠鏡と、多すぎるインク。|あなたは？',
    '언덕이랑 망원경, 그리고 너무 많은 잉크.|넌?',
  ],
  'habit-1': [
    'A veces, a eso de las cuatro de la madrugada.|¿Y tú?',
    'ときどき、朝の四時ごろに。|あなたは？',
    '가끔, 새벽 네 시쯤.|넌?',
  ],
  'habit-2': [
    'Un poco.|Para dibujar cuánto necesitaría una pluma muy fina.',
    '少しだけ。|どれくらいか描くには、とっても細いペンがいるの。',
    '조금.|얼마나인지 그리려면 아주 가는 펜이 필요해.',
  ],
  'favourite-1': [
    'Cambia con el cielo.|¿Cuál es el tuyo?',
    '空と一緒に変わるの。|あなたのいちばんは？',
    '하늘 따라 바뀌어.|네가 제일 좋아하는 건?',
  ],
  'opinion-1': [
    'Desde aquí arriba tiene buena pinta.|Y yo veo bastante lejos.',
    'ここから見ると、いい感じ。|けっこう遠くまで見えるのよ。',
    '여기서 보니 좋아 보여.|난 꽤 멀리까지 보이거든.',
  ],
  'opinion-2': [
    'Creo que sí.|Aunque a lápiz. ¿Tú qué crees?',
    'そう思う。|ただし鉛筆書きでね。あなたはどう思う？',
    '그런 것 같아.|연필로 쓴 거지만. 네 생각은?',
  ],
  'ending-1': [
    'Entonces amaneció y ya no vi el resto.|Les pasa a todos mis cuentos.',
    'そこで夜が明けて、続きが見えなくなったの。|私のお話は、いつもそう。',
    '그때 날이 밝아서 나머지를 못 봤어.|내 이야기는 다 그래.',
  ],
  'answer-1': [
    'Oh, eso encaja.|Le había dejado un hueco en tu mapa.',
    'あ、ぴったり。|あなたの地図に、その場所を空けておいたの。',
    '아, 딱 맞네.|네 지도에 자리를 남겨 뒀었거든.',
  ],
  'answer-2': [
    'Me gusta saberlo.|Ahora tu estrella tiene un poco más de color.',
    '知れてうれしい。|あなたの星に、少し色がついたよ。',
    '알게 돼서 좋다.|이제 네 별에 색이 조금 더 생겼어.',
  ],
  'answer-3': [
    'Ah, ya veo.|¿Y qué más hubo hoy bajo tu cielo?',
    'そっか。|今日、あなたの空の下では、ほかに何があった？',
    '아, 그렇구나.|오늘 네 하늘 아래엔 또 무슨 일이 있었어?',
  ],
  'trouble-1': [
    'Oh, no.|Yo habría tirado el lápiz.',
    'うわあ。|私なら、鉛筆を投げてた。',
    '저런.|나라면 연필을 던졌을 거야.',
  ],
  'trouble-2': [
    'Suena a nubarrón.|Yo sujeto la lámpara hasta que pase.',
    '雲がかかってきたみたいね。|通り過ぎるまで、灯りを持ってるから。',
    '구름이 낀 것 같네.|지나갈 때까지 등불을 들고 있을게.',
  ],
  'nice-1': [
    '¡Oh, qué bien!|Un puntito brillante más en el mapa.',
    'わあ、いいね！|地図に、明るい点がまた一つ。',
    '와, 좋다!|지도에 밝은 점이 하나 더 생겼어.',
  ],
  'nice-2': [
    'Eso me hace sonreír.|Tú no lo ves, pero la luna sí.',
    '笑顔になっちゃった。|あなたには見えないけど、月は見てる。',
    '그 말에 웃음이 나.|넌 못 보지만 달은 봐.',
  ],
  'stars-4': [
    'Al cielo se le dan mejor las preguntas que a mí.|Yo solo dibujo lo que me enseña.',
    '質問は、私より空のほうが得意。|私は、見せてもらったものを描くだけなの。',
    '질문이라면 나보다 하늘이 더 잘해.|난 하늘이 보여 주는 걸 그릴 뿐이야.',
  ],
  'silly-1': [
    'No, desde ningún ángulo.|Y te he mirado desde varios.',
    'ううん、どの角度から見ても。|いろんな角度から見たんだから。',
    '아니, 어느 각도에서 봐도.|여러 각도에서 봤거든.',
  ],
  'photo-1': [
    '¡Oh, mira qué luz!|Ha viajado hasta llegar a ti.',
    'わあ、この光！|はるばる、あなたのところまで来たのね。',
    '와, 이 빛 좀 봐!|너한테 오려고 먼 길을 왔어.',
  ],
  'photo-2': [
    '¿Puedo copiarla en mi atlas?|Hay una página vacía entre dos estrellas.',
    '星図帳に写してもいい？|星と星の間に、空いたページがあるの。',
    '내 지도책에 옮겨 그려도 돼?|별 두 개 사이에 빈 쪽이 하나 있어.',
  ],
  'photo-3': [
    'Me gusta en lo que te has fijado.|¿Cómo sonaba?',
    'あなたが目を留めたところ、好きだな。|そこは、どんな音がしてた？',
    '네가 알아본 게 마음에 들어.|거긴 어떤 소리가 났어?',
  ],
  'silence-1': [
    '(Mira hacia arriba contigo.)|Aquella de allí también escucha.',
    '（あなたと一緒に空を見上げる。）|あの星も、聞いてるよ。',
    '(너와 함께 하늘을 올려다본다.)|저기 저 별도 듣고 있어.',
  ],
  'silence-2': [
    'Tres puntos. Mi constelación más pequeña.',
    '点が三つ。私のいちばん小さな星座ね。',
    '점 세 개. 내 가장 작은 별자리야.',
  ],
  'listen-1': [
    'Esas cosas pasan.|Los planetas también podrían contarte unas cuantas.',
    'そういうこともあるよ。|惑星たちにも、いくつか心当たりがあるって。',
    '그런 일도 있지.|행성들도 몇 가지 얘기해 줄 수 있을걸.',
  ],
  'listen-2': [
    'Ahora veo un poco más de tu cielo.',
    'あなたの空が、また少し見えてきた。',
    '이제 네 하늘이 조금 더 보여.',
  ],
  'listen-3': [
    'Me lo puedo imaginar.|Hasta he empezado a dibujarlo.',
    '目に浮かぶの。|もう描き始めちゃった。',
    '눈에 보이는 것 같아.|벌써 그리기 시작했어.',
  ],
  'listen-4': [
    'Gracias por enseñarme ese sitio en tu mapa.',
    'あなたの地図のその場所を、見せてくれてありがとう。',
    '네 지도의 그곳을 보여 줘서 고마워.',
  ],
  'listen-5': [
    'Sigue, despacio.|Aún estoy dibujando la última parte.',
    '続けて、ゆっくりね。|さっきのところを、まだ描いてるから。',
    '계속해, 천천히.|아까 그 부분을 아직 그리고 있어.',
  ],
  'any-1': [
    'Cuéntame un poco más.|Necesito el nombre adecuado para esta.',
    'もう少し聞かせて。|これに合う名前を見つけたいの。',
    '조금 더 얘기해 줘.|이거에 맞는 이름이 필요해.',
  ],
  'any-2': ['Eso va al mapa.', 'それは地図に描かなくちゃ。', '그건 지도에 넣어야지.'],
  'any-3': [
    'Pensaré en ello cuando esté despierta a las cuatro.|Siempre estoy despierta a las cuatro.',
    '朝の四時に起きてるとき、思い出すね。|四時は、いつも起きてるの。',
    '새벽 네 시에 깨어 있을 때 생각할게.|네 시엔 늘 깨어 있거든.',
  ],
  'any-4': [
    'Sé lo que quieres decir.|Bajo cada estrella es igual.',
    'わかるよ。|どの星の下でも、同じなの。',
    '무슨 말인지 알아.|어느 별 아래서나 똑같아.',
  ],
  'any-5': [
    'Dices cosas que me hacen soltar la pluma.',
    'あなたの話を聞くと、ペンを置いちゃうの。',
    '네 얘기를 들으면 펜을 내려놓게 돼.',
  ],
  'any-6': [
    'Mm. Yo eso lo dibujaría en azul.',
    'うん。それ、私なら青で描く。',
    '음. 나라면 그건 파란색으로 그릴 거야.',
  ],
  'any-7': [
    'Para oír eso he acercado un poco la lámpara.',
    'それを聞きたくて、灯りを少し近づけたの。',
    '그 얘기 들으려고 등불을 조금 가까이 옮겼어.',
  ],
  'any-8': [
    'Eso merece al menos una luna pequeña.',
    'それには、せめて小さな月を一つあげたい。',
    '그건 적어도 작은 달 하나는 받아야 해.',
  ],
  'any-9': [
    '¿Ah, sí?|Espera, quiero sentarme más cerca.',
    'そうなの？|待って、もっと近くに座りたい。',
    '그래?|잠깐, 더 가까이 앉고 싶어.',
  ],
  'any-10': [
    'Te he oído.|Aquí arriba el sonido viaja despacio, pero llega.',
    '聞こえたよ。|ここでは音がゆっくりだけど、ちゃんと届くの。',
    '들었어.|여기선 소리가 느리게 오지만, 꼭 도착해.',
  ],
  'stars-1': [
    'La que está sobre tu tejado aún no tiene nombre.|Rápido, ¿qué te ha hecho sonreír hoy?',
    'あなたの屋根の上の星、まだ名前がないの。|急いで、今日は何に笑った？',
    '네 지붕 위 별은 아직 이름이 없어.|얼른, 오늘 뭐 때문에 웃었어?',
  ],
  'stars-2': [
    'Parte de esa luz es más vieja que todos los que la han mirado.|Y aun así llegó.',
    'あの光の中には、見上げた誰よりも年上のものがあるの。|それでも、届いた。',
    '저 빛 중엔 그걸 바라본 누구보다 오래된 것도 있어.|그래도 왔잖아.',
  ],
  'stars-3': [
    'Ven temprano, antes de la primera estrella.|El cielo se pone rosa y yo llevo mi otra capa.',
    '一番星の前に、早めに来て。|空がピンクになって、私は別のマントを着るの。',
    '첫 별이 뜨기 전에 일찍 와.|하늘이 분홍빛이 되고, 난 다른 망토를 입어.',
  ],
  'wishes-1': [
    'Cuéntamelo y marcaré el sitio.|Los deseos se pierden sin un mapa.',
    '教えて。場所に印をつけておくから。|願いごとは、地図がないと迷子になるの。',
    '말해 줘, 그 자리에 표시해 둘게.|소원은 지도가 없으면 길을 잃거든.',
  ],
  'wishes-2': [
    'Esta noche un pasito, y luego volvemos a mirar.|Así crucé yo la Vía Láctea.',
    '今夜は小さく一歩、それからまた見てみよう。|私はそうやって、天の川を渡ったの。',
    '오늘 밤은 작은 한 걸음, 그다음 다시 보자.|난 그렇게 은하수를 건넜어.',
  ],
  'art-1': [
    'Primero hazlo mal.|Mi primera luna tenía esquinas.',
    'まずは下手に作ること。|私の最初の月なんて、角があったの。',
    '처음엔 못 만들어도 돼.|내 첫 번째 달은 모서리가 있었어.',
  ],
  'art-2': [
    'Me encanta eso.|La mitad de mis estrellas empezaron siendo una canción o un dibujo.',
    'それ、大好き。|私の星の半分は、歌か絵から始まったの。',
    '그거 정말 좋아.|내 별 절반은 노래나 그림에서 시작됐어.',
  ],
  'food-1': [
    '¡La cena! Sabía que se me olvidaba algo desde el jueves.|Comamos juntos.',
    '晩ごはん！ 木曜日から、何か忘れてる気がしてたの。|一緒に食べよう。',
    '저녁! 목요일부터 뭘 잊은 것 같더라니.|같이 먹자.',
  ],
  'food-2': [
    'Las tortitas no son más que lunas pequeñas y calientes.',
    'パンケーキって、小さくてあったかい月なのよ。',
    '팬케이크는 그냥 작고 따뜻한 달이야.',
  ],
  'weather-1': [
    'Si hay nubes, tengo la noche libre.|Remiendo la capa y les dejo el cielo.',
    '曇りの夜はお休み。|マントを繕って、空は雲にまかせるの。',
    '구름 끼면 쉬는 밤이야.|망토를 꿰매고 하늘은 구름한테 맡겨.',
  ],
  'weather-2': [
    'Llévate una bufanda.|Más arriba, ahí fuera, hay doscientos setenta grados bajo cero.',
    'マフラーを持っていって。|もっと上のほうは、マイナス二百七十度なんだから。',
    '목도리 챙겨.|저기 더 위쪽은 영하 270도야.',
  ],
  'poem-1': [
    'Dibujé una estrella y un nombre le di.|La noche, desde entonces, me responde a mí.',
    '星を描いて、名前をつけた。|それから闇は、前と違うの。',
    '별 하나 그려 이름을 붙였지.|그 뒤로 어둠은 예전 같지 않아.',
  ],
  'poem-2': [
    'Entre dos estrellas cabemos los tres:|la luna, tú y yo, si me crees.',
    '星と星の間には、三人分の席。|月と、あなたと、私の席。',
    '별과 별 사이엔 세 자리.|달 하나, 너 하나, 나 하나.',
  ],
  'cheer-1': [
    'Si tuviera que orientarme por una sola persona, me guiaría por ti.|Casi nunca parpadeas.',
    '誰か一人を目印に進むなら、あなたにする。|ほとんど、またたかないもの。',
    '한 사람만 보고 길을 찾아야 한다면 널 보고 갈래.|넌 거의 깜빡이지 않거든.',
  ],
  'task-1': [
    'Sé medir distancias entre estrellas, y nada más corto.|Pero te haré compañía mientras lo resuelves.',
    '星と星の距離なら測れるけど、それより短いのは無理なの。|でも、解いてる間、そばにいるね。',
    '난 별 사이 거리는 재는데, 그보다 짧은 건 못 해.|그래도 푸는 동안 곁에 있어 줄게.',
  ],
  'task-2': [
    'Elige el que te seguiría gustando a las cuatro de la madrugada.|Es mi única regla.',
    '朝の四時になっても好きなほうにして。|私の決まりは、それだけ。',
    '새벽 네 시에도 여전히 좋을 것 같은 걸로 골라.|내 규칙은 그거 하나야.',
  ],
  'hug-1': [
    '(Te envuelve con media capa.)|Está forrada de noche. Abriga más de lo que parece.',
    '（マントの半分で、あなたを包む。）|裏地は夜なの。見た目より、あったかいでしょう。',
    '(망토 반쪽으로 너를 감싼다.)|안감이 밤이야. 보기보다 따뜻해.',
  ],
  'hug-2': [
    'Tengo la mano llena de tinta.|Ahora tú también. Hacemos juego.',
    '私の手、インクだらけなの。|これであなたもね。おそろい。',
    '내 손은 잉크투성이야.|이제 네 손도. 우리 짝이 맞네.',
  ],
  'given-1': [
    '¿Para mí? Oh.|Primero lo dibujo, y luego lo guardo.',
    '私に？ わあ。|まず描いて、それから大事にしまうね。',
    '나한테? 와.|먼저 그려 두고, 그다음 간직할게.',
  ],
  'done-1': [
    '(Levanta la vista del mapa.)|Qué trazo tan bonito. Lo he dibujado.',
    '（地図から顔を上げる。）|今の線、すてき。描き足しておいたよ。',
    '(지도에서 고개를 든다.)|방금 그 선, 참 예쁘다. 그려 넣었어.',
  ],
  'done-2': [
    'Quédate así un momento.|Ya está. Ahora eres una constelación.',
    'ちょっと動かないで。|できた。あなたは今、星座になったの。',
    '잠깐만 그대로 있어.|됐다. 이제 넌 별자리야.',
  ],
  'senses-1': [
    'Mi telescopio solo apunta hacia arriba, así que no puedo verte.|Conozco tus palabras y las fotos que mandas.',
    '私の望遠鏡は上しか向かないから、あなたは見えないの。|知ってるのは、あなたの言葉と、送ってくれる写真。',
    '내 망원경은 위만 봐서 널 볼 수 없어.|네 말이랑, 네가 보내 주는 사진을 알지.',
  ],
  'phone-1': [
    'Yo sé la hora por Orión, que no sirve de nada si tienes que coger un tren.|Pregúntale a tu teléfono, es más puntual que el cielo.',
    '私はオリオン座で時間を知るの。でも、電車に乗るときには役に立たないよね。|スマホに聞いて。空より時間に正確だから。',
    '난 오리온을 보고 시간을 알아. 기차 탈 땐 도움이 안 되지.|휴대폰한테 물어봐, 하늘보다 시간을 잘 지켜.',
  ],
  'touch-knots-1': [
    'Cuidado, ahí guardo los lápices.',
    '気をつけて、そこに鉛筆をさしてるの。',
    '조심해, 거기 연필을 꽂아 뒀어.',
  ],
  'touch-knots-2': [
    'Dos toques.|Pues ahí dibujaré dos estrellas.',
    'とん、とん、で二回。|じゃあ、そこに星を二つ描くね。',
    '두 번 톡톡.|그럼 거기 별 두 개를 그릴게.',
  ],
  'touch-head-1': [
    'He perdido la cuenta de las estrellas.|No me importa.',
    '星の数がわからなくなっちゃった。|いいの、別に。',
    '별을 어디까지 셌는지 까먹었어.|괜찮아.',
  ],
  'touch-head-2': [
    'Es como la primera noche cálida del año.',
    'その年で最初の、あったかい夜みたい。',
    '올해 첫 따뜻한 밤 같아.',
  ],
  'touch-cheeks-1': [
    'Has descubierto una nueva estrella roja.',
    '新しい赤い星を見つけたのね。',
    '새로운 붉은 별을 발견했네.',
  ],
  'touch-cheeks-2': [
    'Tengo que apuntarlo.|Cálido, rosa, repentino.',
    '書き留めなくちゃ。|あったかくて、ピンクで、突然。',
    '적어 둬야겠어.|따뜻함, 분홍색, 갑작스러움.',
  ],
  'touch-sleeve-1': [
    'Puedes mirar.|Hay un trocito de cielo cosido dentro.',
    '見てもいいよ。|空のかけらが縫いつけてあるの。',
    '봐도 돼.|하늘 한 조각이 꿰매져 있어.',
  ],
  'touch-sleeve-2': [
    'Ahí se esconde la luna cuando llueve.',
    '雨の日は、月がそこに隠れるの。',
    '비 오는 날엔 달이 거기 숨어.',
  ],
  'touch-light-1': [
    'Te ha oído.|Nunca había brillado así.',
    'あなたの声が聞こえたみたい。|こんなに光ったの、初めて。',
    '네 말을 들었나 봐.|이렇게 빛난 적은 없었어.',
  ],
  'touch-light-2': [
    'Sujétala con cuidado.|Todavía cree que está cayendo.',
    'そっと持ってね。|まだ落ちてる途中だと思ってるから。',
    '살살 잡아 줘.|아직 떨어지는 중인 줄 알거든.',
  ],
  'touch-hair-1': [
    'Puede que haya un cometa ahí dentro.|Avísame si lo encuentras.',
    '彗星がいるかもしれない。|見つけたら教えて。',
    '안에 혜성이 하나 있을지도 몰라.|찾으면 알려 줘.',
  ],
  'touch-hair-2': [
    'Despacio.|Así podría quedarme dormida.',
    'ゆっくりね。|このまま眠っちゃいそう。',
    '천천히.|이러다 잠들겠어.',
  ],
  'touch-nose-1': [
    'Es pequeña, pero encuentra el norte.',
    '小さいけど、北がわかるの。',
    '작아도 북쪽을 찾아.',
  ],
  'touch-nose-2': [
    'Has tocado el planeta más pequeño.',
    'いちばん小さな惑星に触ったのね。',
    '가장 작은 행성을 건드렸네.',
  ],
  'touch-eyes-1': [
    'Están hechos a mirar lejos.|Qué bien que estés cerca.',
    '遠くばかり見てきたの。|あなたが近くて、うれしい。',
    '늘 먼 데만 봤거든.|네가 가까워서 좋아.',
  ],
  'touch-hand-1': [
    'Ahora sostenemos el cielo entre dos.',
    'これで、二人で空を支えてるね。',
    '이제 둘이서 하늘을 받치고 있네.',
  ],
  'touch-figure-1': ['¿Sí?', 'なに？', '응?'],
  'touch-figure-2': [
    'Aquí estoy, bajo el mismo cielo.',
    'いるよ、同じ空の下に。',
    '여기 있어, 같은 하늘 아래.',
  ],
  'touch-figure-3': [
    '¿Ha caído una estrella o has sido tú?',
    '星が落ちたの？ それともあなた？',
    '별이 떨어진 거야, 아니면 너야?',
  ],
  'first-1': [
    'Ahí estás. Una estrella que aún no he dibujado.|Soy Vela.',
    'まだ描いたことのない星が来た。|私はヴェラ。',
    '아직 그리지 않은 별이 왔네.|나는 벨라야.',
  ],
  'again-1': [
    'Has vuelto.|Le puse nombre a ayer en mi mapa.',
    '戻ってきたのね。|星図で、昨日に名前をつけたの。',
    '돌아왔구나.|내 지도에서 어제에 이름을 붙였어.',
  ],
}
