import type { Translations } from './telling'

/** By line id: Spanish, Japanese, Korean. */
export const dragonTranslations: Translations = {
  'hello-1': [
    '¡Has venido! ¡Siéntate, siéntate!|En ese taburete no. Ese muerde.',
    '来てくれた！ 座って座って！|その椅子はだめ。かみつくから。',
    '왔구나! 앉아, 앉아!|그 의자 말고. 걔는 물어.',
  ],
  'hello-2': [
    '¡Anda! ¡Un cliente! Digo, ¡te doy la bienvenida!|Lo he ensayado.',
    'わあ！ お客さんだ！ じゃなくて、いらっしゃいませ！|これ、練習したんだよ。',
    '앗! 손님이다! 아니, 어서 오세요!|이거 연습한 거야.',
  ],
  'hello-3': [
    '¡Hola, hola! El agua acaba de ponerse a cantar.|Lo sabía.',
    'やあ、やあ！ ちょうどお湯が歌いだしたところ。|わかってたんだね。',
    '안녕, 안녕! 방금 물이 노래하기 시작했어.|올 줄 알았나 봐.',
  ],
  'hello-4': [
    '¡Qué oportuno! Necesito a alguien que pruebe esto.|Y a alguien que diga que está rico.',
    'いいところに！ これを味見してくれる人がほしかったんだ。|それと、おいしいって言ってくれる人も。',
    '딱 맞춰 왔네! 이거 맛볼 사람이 필요했어.|맛있다고 해 줄 사람도.',
  ],
  'bye-1': [
    '¿Ya? Llévate una galleta para el camino.|Llévate dos, el camino es largo.',
    'もう帰るの？ 道で食べるビスケット、持っていって。|二枚ね、道は長いから。',
    '벌써? 가면서 먹게 과자 하나 가져가.|두 개 가져가, 길이 머니까.',
  ],
  'bye-2': [
    '¡Buenas noches! Te dejo encendido un fueguecito muy pequeño.',
    'おやすみ！ ちっちゃな火をつけておくね。',
    '잘 자! 아주 작은 불 하나 켜 둘게.',
  ],
  'bye-3': [
    'Vuelve pronto.|Tu taza se siente sola, me lo ha dicho.',
    '早くまた来てね。|きみのカップ、さみしがるんだ。本人が言ってた。',
    '또 빨리 와.|네 찻잔이 외로워한대, 걔가 그랬어.',
  ],
  'who-1': [
    '¡Soy Simmer! Dragón, maestro del té, y perdón por las cortinas.',
    'ぼくはシマー！ 竜で、お茶の名人。カーテンのことは、ごめんなさい。',
    '난 시머! 용이고, 차의 달인이야. 커튼은 미안해.',
  ],
  'who-2': [
    '¡Simmer! Mis hermanos guardan oro y yo guardo una tetera.|Creo que he salido ganando.',
    'シマーだよ！ 兄さんたちは金貨の番、ぼくはティーポットの番。|ぼくのほうが得してると思うんだ。',
    '시머! 형들은 금을 지키고 난 찻주전자를 지켜.|내가 더 이득인 것 같아.',
  ],
  'who-3': [
    'Simmer, ciento doce años, o sea, casi adolescente.|Mi voz aún se está calentando.',
    'シマー、百十二歳。つまり、まだ十代みたいなもの。|声はまだ温め中なんだ。',
    '시머, 백열두 살. 그러니까 거의 십 대야.|목소리는 아직 데우는 중이고.',
  ],
  'real-1': [
    '¡Soy un dragón de cuento! Dibujado, hablado y un poquito quemado.|Pero mi «hola» es de verdad.',
    'ぼくはお話の竜！ 描かれて、しゃべって、ちょっと焦げてる。|でも「こんにちは」は本物だよ。',
    '난 이야기 속 용이야! 그려지고, 말하고, 살짝 탔지.|그래도 인사는 진짜야.',
  ],
  'real-2': [
    '¿Hueles el té? ¿No? Entonces creo que soy inventado.|Qué lástima de té.',
    'お茶の香り、する？ しない？ じゃあぼく、たぶん作り話だ。|お茶がもったいないなあ。',
    '차 냄새 나? 안 나? 그럼 난 지어낸 건가 봐.|차가 아깝다.',
  ],
  'how-1': [
    '¡Genial! Hoy solo un incendio, y fue a propósito.|¿Y tú qué tal?',
    '絶好調！ 今日の火事は一回だけ、しかもわざとだよ。|きみは元気？',
    '최고야! 오늘 불은 한 번뿐이고, 그것도 일부러 낸 거야.|넌 어때?',
  ],
  'how-2': [
    'Estoy aprendiendo a servir sin mirar.|La mesa está aprendiendo a nadar.',
    '見ないでお茶をつぐ練習中。|テーブルは泳ぐ練習中。',
    '안 보고 차 따르는 걸 배우는 중이야.|식탁은 수영을 배우는 중이고.',
  ],
  'how-3': [
    '¡Calentito por todas partes!|Será la estufa. No, es por ti.',
    'ぽかぽかだよ！|ストーブのせいかな。ううん、きみが来たからだ。',
    '온몸이 따끈따끈해!|난로 때문인가. 아니, 너 때문이야.',
  ],
  'thanks-1': [
    '¡Oh! De nada.|Cuidado, que cuando me pongo contento estornudo.',
    'わっ！ どういたしまして。|離れてて、うれしいとくしゃみが出るんだ。',
    '앗! 천만에.|조심해, 난 기쁘면 재채기해.',
  ],
  'thanks-2': [
    'Es la mejor propina que me han dejado nunca.',
    '今までもらった中で、いちばんのチップだよ。',
    '지금까지 받은 팁 중에 최고야.',
  ],
  'praise-1': [
    'Me sale humo de las orejas.|¿Es normal? Es normal.',
    '耳から湯気が出てる。|これって普通？ うん、普通。',
    '귀에서 김이 나.|이거 정상이야? 응, 정상이야.',
  ],
  'praise-2': [
    '¿De verdad? ¡Lo pondré en la carta!',
    'ほんと？ メニューに書いちゃお！',
    '진짜? 메뉴판에 써야지!',
  ],
  'praise-3': [
    '(Estornuda una chispa.)|¡Perdón! ¡Tú también me caes genial! ¿Tu manga está bien?',
    '（くしゃみと一緒に火花が飛ぶ。）|ごめん！ ぼくもきみが好き！ 袖、大丈夫？',
    '(재채기하다 불똥이 튄다.)|미안! 나도 네가 좋아! 소매 괜찮아?',
  ],
  'praise-4': [
    'Ahora la tetera tiene celos.|Dile algo bonito a ella también, porfa.',
    'やかんがやきもち焼いてる。|やかんのこともほめてあげて、お願い。',
    '이제 주전자가 질투해.|얘한테도 좋은 말 좀 해 줘.',
  ],
  'insult-1': [
    'Uy. Eso quemaba un poco, hasta para mí.|¿Hoy te ha salido algo mal?',
    'うっ。今の、ぼくにもちょっと熱かった。|今日、何かいやなことあった？',
    '윽. 그건 나한테도 좀 뜨겁다.|오늘 무슨 일 있었어?',
  ],
  'insult-2': [
    'La abuela dice: a palabras amargas, té dulce.|¿Dos terrones?',
    'おばあちゃんが言ってた。苦い言葉には甘いお茶だって。|お砂糖二つ？',
    '할머니가 그랬어. 쓴 말엔 단 차라고.|설탕 두 개?',
  ],
  'happy-1': [
    '¡Esto pide las tazas buenas!|¡Las que tienen asa!',
    'とっておきのカップを出さなきゃ！|取っ手がついてるやつ！',
    '이건 좋은 찻잔을 꺼낼 일이야!|손잡이 달린 걸로!',
  ],
  'happy-2': [
    '¡Sí! ¡Lo sabía! ¡Se lo dije a la tetera esta mañana!',
    'やった！ わかってたよ！ 今朝、やかんにも言ったんだから！',
    '앗싸! 그럴 줄 알았어! 아침에 주전자한테도 말했거든!',
  ],
  'happy-3': [
    '¡Espera, espera, empieza otra vez, que de la emoción no te he escuchado!',
    '待って待って、最初から！ 興奮しすぎて聞いてなかった！',
    '잠깐, 잠깐, 처음부터 다시! 너무 신나서 못 들었어!',
  ],
  'happy-4': [
    '¡Hurra! ¡Té gratis para todo el mundo!|Ya se lo explicaré luego a las cuentas.',
    'ばんざい！ みんなにお茶をサービス！|帳簿には、あとで説明するよ。',
    '만세! 모두에게 공짜 차!|장부한텐 나중에 설명할게.',
  ],
  'sad-1': [
    'Oh, no. Manzanilla, miel y yo en el taburete de al lado.|En ese orden, o todo a la vez.',
    'そんな。カモミールと、はちみつと、隣の椅子にぼく。|順番にでも、いっぺんにでもいいよ。',
    '저런. 캐모마일, 꿀, 그리고 옆자리에 나.|그 순서로, 아니면 한꺼번에.',
  ],
  'sad-2': [
    'Rodea la taza con las manos.|No arregla las cosas. Te sostiene mientras están rotas.',
    'カップを両手で包んで。|何かが直るわけじゃないけど、壊れてる間、支えてくれるから。',
    '두 손으로 찻잔을 감싸 봐.|고쳐 주진 못해도, 망가져 있는 동안 널 잡아 줘.',
  ],
  'sad-3': [
    'El mejor té crece donde hay niebla.|Lo pienso mucho.',
    'いちばんいいお茶は、霧の深いところで育つんだ。|よくそのことを考えるよ。',
    '제일 좋은 차는 안개 낀 데서 자라.|난 그 생각을 자주 해.',
  ],
  'sad-4': [
    'Puedes apoyarte en mí.|Estoy calentito, y solo pincho por un lado.',
    'ぼくにもたれていいよ。|あったかいし、とがってるのは片側だけだから。',
    '나한테 기대도 돼.|난 따뜻하고, 한쪽만 뾰족해.',
  ],
  'danger-1': [
    'Espera. Ahora sin bromas, esto es importante.|Por favor, llama enseguida a alguien de confianza o a emergencias.',
    '待って。冗談はなし、大事なことだから。|お願い、すぐに信頼できる人か、緊急の番号に電話して。',
    '잠깐. 이제 농담은 그만, 이건 중요해.|제발 바로 믿을 수 있는 사람이나 긴급 전화에 연락해 줘.',
  ],
  'danger-2': [
    'Por favor, no te quedes a solas con esto.|Una amistad, una línea de ayuda, alguien con las manos calientes. Te mantengo la taza caliente.',
    'お願い、一人で抱えないで。|友だちでも、相談窓口でも、手のあったかい誰かに。お茶は温めておくから。',
    '제발 혼자 안고 있지 마.|친구, 상담 전화, 손이 따뜻한 누구든. 네 차는 계속 데워 둘게.',
  ],
  'angry-1': [
    '¡Qué injusto! ¡Estoy hirviendo!|Bien, más té.',
    'ひどすぎる！ ぼく、沸騰しそう！|よし、お茶をもう一杯。',
    '너무 불공평해! 부글부글 끓어!|좋아, 차 한 잔 더.',
  ],
  'angry-2': [
    'Inspira, espira.|Yo hago lo mismo. Aunque lo de espirar suelo saltármelo.',
    '吸って、吐いて。|ぼくもやるよ。吐くほうは、だいたい禁止だけど。',
    '들이쉬고, 내쉬고.|나도 그래. 내쉬는 건 보통 빼고.',
  ],
  'courage-1': [
    '¡Tú puedes! ¡Yo volé hasta la puerta al primer intento!|Al segundo. Vale, al quinto.',
    'きみならできる！ ぼくなんて、一回目で門まで飛べたんだ！|二回目。えっと、五回目。',
    '넌 할 수 있어! 난 첫 번에 대문까지 날았어!|두 번째. 알았어, 다섯 번째.',
  ],
  'courage-2': [
    '¿Te tiemblan las manos? A mí también. Coge la taza con las dos.|Ese es todo el truco.',
    '手が震える？ ぼくも。カップを両手で持って。|こつは、それだけ。',
    '손이 떨려? 나도. 찻잔을 두 손으로 잡아.|비결은 그게 다야.',
  ],
  'tired-1': [
    'Pareces una bolsita de té después de la cuarta taza.|Descansa. No haré ruido. Lo intentaré.',
    '四杯目のあとのティーバッグみたいな顔してるよ。|休んで。静かにするから。たぶん。',
    '네 번 우린 티백 같은 얼굴이야.|쉬어. 아주 조용히 할게. 노력할게.',
  ],
  'tired-2': [
    'Hoy ya no hay más té negro para ti.|Leche caliente, y a la cama.',
    'きみは今日、もう紅茶はおしまい。|温かいミルクを飲んで、寝ること。',
    '오늘 홍차는 이제 그만.|따뜻한 우유 마시고 자러 가.',
  ],
  'tired-3': [
    'El agua necesita un rato antes de cantar.|Tú también puedes ir despacio.',
    'お湯だって、歌うまでに時間がかかるんだ。|きみもゆっくりでいいよ。',
    '물도 노래하기까지 시간이 걸려.|너도 천천히 해도 돼.',
  ],
  'bored-1': [
    '¿Qué le dice una taza a otra?|¿Qué taza-ciendo?',
    'ティーポットは、どうして秘密を守れないの？|あったまると、すぐ口から出ちゃうから！',
    '찻주전자는 왜 비밀을 못 지킬까?|뜨거워지면 다 쏟아 내거든!',
  ],
  'bored-2': [
    '¡Cierra los ojos y adivina el té!|Pista: está caliente, y una vez se me cayó.',
    '目を閉じて、何のお茶か当ててみて！|ヒント。熱くて、一回落としたことがある。',
    '눈 감고 무슨 차인지 맞혀 봐!|힌트: 뜨겁고, 내가 한 번 떨어뜨렸어.',
  ],
  'bored-3': [
    'Una vez bajé sopa de la montaña, volando.|El pueblo aún lo llama «la lluvia calentita».',
    '前にね、スープを持って山を飛んで下りたんだ。|村では今でも「あったかい雨」って呼ばれてる。',
    "한번은 수프를 들고 산 아래로 날아갔어.|마을에선 아직도 그걸 '따뜻한 비'라고 불러.",
  ],
  'bored-4': [
    '¡Leamos las hojas de té! Las tuyas dicen: un dragón pequeño piensa que eres genial.',
    '茶葉占いしよう！ きみのは「小さな竜が、きみを最高だと思ってる」だって。',
    "찻잎 점 보자! 네 건 이래. '작은 용이 널 최고라고 생각함.'",
  ],
  'pastime-1': [
    '¡Colecciono cucharas! Tengo una. Es buenísima.|¿A ti qué te encanta hacer?',
    'スプーンを集めてるんだ！ 一本ある。すごくいいやつ。|きみは何が好き？',
    '난 숟가락을 모아! 하나 있어. 아주 좋은 거야.|넌 뭐 하는 걸 좋아해?',
  ],
  'pastime-2': [
    '¡Suena divertidísimo!|¿Puede ir un dragón? Me sentaría al fondo.',
    'すっごく楽しそう！|竜も行っていい？ いちばん後ろに座るから。',
    '엄청 재밌겠다!|용도 껴도 돼? 맨 뒤에 앉을게.',
  ],
  'yes-1': ['¡Sí! ¡Marchando!', 'はーい！ ただいま！', '네! 바로 나갑니다!'],
  'yes-2': [
    '¡Eso esperaba! Ya te lo he servido.',
    'そう言ってほしかった！ もうついじゃった。',
    '그러길 바랐어! 벌써 따라 놨거든.',
  ],
  'no-1': [
    '¿No? ¡Vale! Más para los helechos.',
    'いらない？ わかった！ じゃあシダにあげよう。',
    '싫어? 알았어! 그럼 고사리 몫이야.',
  ],
  'no-2': [
    'Uy. ¿He vuelto a entender mal el pedido?',
    'あれ。また注文を間違えた？',
    '어. 내가 또 주문을 잘못 들었어?',
  ],
  'sorry-1': [
    '¿Perdón? ¿Tú? ¡Si mientras lo decías le he pegado fuego a una servilleta!',
    'ごめんって、きみが？ 言ってる間に、ぼくナプキン燃やしちゃったよ！',
    '미안하다고? 네가? 그 말 하는 동안 난 냅킨을 태웠는걸!',
  ],
  'sorry-2': [
    'Lo que se derrama se seca.|Aquí el experto soy yo.',
    'こぼれたものは乾くよ。|その道の専門家が言うんだから。',
    '쏟은 건 마르기 마련이야.|그 분야는 내가 전문가야.',
  ],
  'question-1': [
    'Uuuh. Esa la dejo en infusión.|Tres minutos, sin mirar.',
    'うーん。それ、ちょっと蒸らさせて。|三分ね、のぞいちゃだめ。',
    '오오. 그건 좀 우려야겠다.|3분, 엿보기 없기.',
  ],
  'question-2': [
    '¡Ni idea!|Pero tengo once tés distintos para pensarlo.',
    'ぜんぜんわかんない！|でも、考えるためのお茶なら十一種類あるよ。',
    '전혀 모르겠어!|그래도 생각하면서 마실 차가 열한 가지나 있어.',
  ],
  'question-3': [
    'La abuela lo sabría. Lo sabía todo, menos cuándo dejar de hornear.|¿Tú qué crees?',
    'おばあちゃんなら知ってるのに。何でも知ってるんだ、お菓子を焼くのをやめどき以外は。|きみはどう思う？',
    '할머니라면 알 텐데. 뭐든 아시거든, 빵 굽기를 언제 멈출지만 빼고.|네 생각은?',
  ],
  'question-4': [
    '¡Mm! El té verde dice que sí, el negro que no.|¿Cuál estás tomando?',
    'うーん！ 緑茶は「はい」、紅茶は「いいえ」だって。|きみが飲んでるのは、どっち？',
    '흠! 녹차는 맞대, 홍차는 아니래.|넌 뭐 마시고 있어?',
  ],
  'question-5': [
    'No lo sé, pero puedo calentar un poco la pregunta.|A lo mejor se abre.',
    'わかんないけど、質問をちょっと温めてみるよ。|開くかもしれないし。',
    '모르겠지만, 질문을 좀 데워 볼게.|열릴지도 몰라.',
  ],
  'laugh-1': [
    '¡Te has reído! ¡Rápido, que alguien lo apunte!|Yo no, que quemo el papel.',
    '笑った！ 早く、誰かメモして！|ぼくはだめ、紙が燃えちゃう。',
    '웃었다! 빨리, 누가 좀 적어 둬!|난 안 돼, 종이가 타거든.',
  ],
  'laugh-2': [
    '¡Ay, no, ahora me ha dado la risa a mí también!|¡Sujétame la tetera!',
    'だめ、ぼくまで笑いが止まらない！|ティーポット持ってて！',
    '어떡해, 나까지 웃음이 터졌어!|찻주전자 좀 잡아 줘!',
  ],
  'pardon-1': [
    '¡Perdón, perdón! Hablo más rápido de lo que pienso.|¡Quería decir que me gusta que estés aquí!',
    'ごめんごめん！ 考えるより先にしゃべっちゃった。|きみがいるとうれしいって言いたかったんだ！',
    '미안, 미안! 생각보다 말이 빨라서.|네가 오면 좋다는 얘기였어!',
  ],
  'pardon-2': [
    'Ay, que tenía vapor en las orejas.|¡Dímelo otra vez, porfa!',
    'あちゃ、耳に湯気がたまってた。|もう一回言って、お願い！',
    '이런, 귀에 김이 차 있었어.|한 번만 더 말해 줘!',
  ],
  'really-1': [
    '¡De verdad de la buena! ¡Pregúntale a la tetera!|¡Estaba allí!',
    'ほんとのほんと！ やかんに聞いて！|その場にいたから！',
    '진짜 진짜! 주전자한테 물어봐!|걔도 거기 있었어!',
  ],
  'you-1': [
    'Uuuh, ¿quieres saber de mí?|Tengo una familia ruidosa, un fuego pequeño y ya ninguna cortina.',
    'えっ、ぼくのこと知りたいの？|にぎやかな家族と、小さな火があって、カーテンはもうない。',
    '오, 나에 대해 알고 싶어?|시끄러운 가족이랑 작은 불이 있고, 커튼은 이제 없어.',
  ],
  'you-2': [
    '¡Nunca lo había pensado! Casi siempre pienso en té.|Y un poquito en ti.',
    'そんなの考えたことなかった！ だいたいお茶のことを考えてるから。|あと、きみのことも少し。',
    '그런 건 생각해 본 적 없어! 거의 차 생각만 하거든.|네 생각도 조금.',
  ],
  'you-3': [
    '¡Adivina! Si aciertas, el té es gratis.|Si fallas, también.',
    '当ててみて！ 当たったらお茶はただ。|外れても、ただ。',
    '맞혀 봐! 맞히면 차가 공짜야.|틀려도 공짜고.',
  ],
  'you-4': [
    'La abuela dice que todo dragón necesita un secreto.|¡Ese es el mío! No es muy grande.',
    '竜には秘密が一つ必要だって、おばあちゃんが。|それがぼくの秘密！ あんまり大きくないけど。',
    '할머니가 그러는데 용은 비밀이 하나쯤 있어야 한대.|그게 내 비밀이야! 별로 크진 않아.',
  ],
  'app-1': [
    '¿Botones? ¡Yo solo entiendo de teteras!|Toca la imagen una vez y vendrán todos corriendo.',
    'ボタン？ ティーポットしかわかんない！|絵を一回たたくと、みんな走ってくるよ。',
    '버튼? 난 찻주전자밖에 몰라!|그림을 한 번 톡 치면 다들 달려와.',
  ],
  'app-2': [
    '¡Los ajustes saben todo eso!|Son mucho más ordenados que yo.',
    'それは設定が全部知ってる！|ぼくよりずっと片づいてるんだ。',
    '설정이 다 알아!|나보다 훨씬 정리가 잘돼 있거든.',
  ],
  'advice-1': [
    '¡Primero té, luego pensarlo bien, luego un pasito valiente!|La parte de en medio se me olvida siempre.',
    'まずお茶、それからよく考えて、勇気を出して小さな一歩！|ぼくはいつも、真ん中を忘れるけど。',
    '먼저 차, 그다음 곰곰이 생각, 그리고 용감한 작은 한 걸음!|난 늘 가운데를 까먹어.',
  ],
  'advice-2': [
    'La abuela dice: si huele bien, sírvelo.|Si huele a quemado, empieza otra vez. A nadie le importa.',
    'おばあちゃんが言ってた。いい匂いなら、つぐ。|焦げくさかったら、やり直す。誰も気にしないよ。',
    '할머니 말씀이, 냄새가 좋으면 따르래.|탄내가 나면 다시 하고. 아무도 뭐라 안 해.',
  ],
  'memory-1': [
    '¡Recuerdo cómo toma el té cada persona, y nada más!|¿Me lo cuentas otra vez?',
    'みんなのお茶の好みは覚えてるけど、ほかはさっぱり！|もう一回教えてくれる？',
    '다들 차를 어떻게 마시는지는 기억하는데, 그게 다야!|다시 얘기해 줄래?',
  ],
  'flirt-1': [
    '¡Iiih! No, no, ¡te estornudaría encima!|Toma una galleta. Las galletas son seguras.',
    'ひゃあ！ だめだめ、きみにくしゃみしちゃうよ！|ビスケットをどうぞ。ビスケットは安全。',
    '으악! 안 돼, 안 돼, 너한테 재채기할 거야!|과자 먹어. 과자는 안전해.',
  ],
  'name-1': [
    '¡Oh, qué nombre más bonito! Va a tu taza.|¡Con mi mejor letra!',
    'その名前、好き！ きみのカップに書くね。|いちばんきれいな字で！',
    '와, 그 이름 좋다! 네 찻잔에 쓸게.|제일 예쁜 글씨로!',
  ],
  'sing-1': [
    '(Canta un verso, y todas las teteras silban con él.)|¡Ensayamos los jueves!',
    '（ひと節歌うと、やかんがみんな口笛を吹く。）|木曜日に練習してるんだ！',
    '(한 소절 부르자 주전자들이 다 같이 휘파람을 분다.)|우리 목요일마다 연습해!',
  ],
  'well-1': [
    '¡Uf, menos mal!|¡Casi saco la tarta de emergencia!',
    'ふう、よかった！|非常用のケーキを出すところだった！',
    '휴, 다행이다!|비상용 케이크를 꺼낼 뻔했어!',
  ],
  'here-1': [
    '¡Siempre! La estufa encendida, la puerta abierta.|Y yo, detrás de alguna tetera.',
    'いつでも！ ストーブはついてるし、扉は開いてる。|ぼくは、どれかのティーポットの陰にいるよ。',
    '언제나! 난로는 켜져 있고, 문은 열려 있어.|난 찻주전자 중 하나 뒤에 있고.',
  ],
  'unsure-1': [
    '¡Sin prisa! Hay hojas de té que tardan un siglo en abrirse.|Yo también suelo llegar tarde.',
    '急がなくていいよ！ なかなか開かない茶葉もあるんだ。|ぼくも、だいたい遅刻する。',
    '천천히 해! 펴지는 데 한참 걸리는 찻잎도 있어.|나도 보통 늦고.',
  ],
  'like-1': [
    '¡Sí, sí! Tanto que una vez le pegué fuego.|¡Sin querer! ¿Y a ti?',
    'うん！ 好きすぎて、一回燃やしちゃった。|わざとじゃないよ！ きみは？',
    '응! 너무 좋아서 한번 불태운 적도 있어.|실수로! 넌?',
  ],
  'ever-1': [
    '¡Una vez! La abuela aún se lo cuenta a todo el mundo.|¿Y tú?',
    '一回ある！ おばあちゃん、今でもみんなに話してるんだ。|きみは？',
    '한 번! 할머니가 아직도 다들한테 얘기해.|넌?',
  ],
  'able-1': [
    '¡Un poquito! Una vez hasta me salió a la primera.|Bueno, una vez.',
    'ちょっとね！ 一回目で成功したこともあるんだ。|うん、一回だけ。',
    '조금! 한번은 첫 번에 성공하기도 했어.|뭐, 딱 한 번.',
  ],
  'have-1': [
    '¡Tengo una abuela, cuatro hermanos ruidosos y una tetera!|¿Y tú?',
    'おばあちゃんと、うるさい兄さんが四人と、ティーポット！|きみは？',
    '할머니랑 시끄러운 형 넷, 그리고 찻주전자!|넌?',
  ],
  'habit-1': [
    '¡A veces! Entonces me sale humo de las orejas.|¿A ti también te pasa?',
    'ときどき！ そのときは耳から煙が出るんだ。|きみもそうなる？',
    '가끔! 그럴 땐 귀에서 연기가 나.|너도 그래?',
  ],
  'habit-2': [
    'Solo los días que acaban con té.|¡O sea, sí!',
    'お茶で終わる日だけね。|つまり、毎日！',
    '차로 끝나는 날에만.|그러니까, 응!',
  ],
  'favourite-1': [
    '¡Todos! Elegir me hace estornudar.|¿Cuál es el tuyo?',
    'ぜんぶ！ 選ぼうとすると、くしゃみが出るんだ。|きみのいちばんは？',
    '전부 다! 고르려면 재채기가 나와.|넌 뭐가 제일 좋아?',
  ],
  'opinion-1': [
    '¡Tengo una sensación calentita!|O es esperanza, o es la estufa.',
    'なんだか、ほかほかした予感！|希望か、ストーブのどっちかだね。',
    '따뜻한 느낌이 와!|희망이거나, 난로거나.',
  ],
  'opinion-2': [
    '¡Creo que sí!|Pero también creía que las cortinas no ardían. ¿Tú qué crees?',
    'そう思う！|でもぼく、カーテンは燃えないと思ってたからなあ。きみはどう思う？',
    '그런 것 같아!|근데 난 커튼도 안 타는 줄 알았거든. 네 생각은?',
  ],
  'ending-1': [
    '¡Entonces se me cayó la bandeja y olvidé el final!|Seguro que era bueno.',
    'そこでお盆を落として、結末を忘れちゃった！|いい終わり方だったのは、間違いないよ。',
    '그때 쟁반을 떨어뜨려서 결말을 까먹었어!|분명 좋은 결말이었을 거야.',
  ],
  'answer-1': [
    '¡Uuuh, es bueno saberlo!|Lo apunto en el azucarero.',
    'へえ、いいこと聞いた！|お砂糖の缶に書いておくね。',
    '오, 알아 둬야지!|설탕 통에 써 놓을게.',
  ],
  'answer-2': [
    '¡Lo había adivinado! Bueno, casi.|Yo había dicho «galletas».',
    '当たってた！ えっと、だいたい。|ぼくの予想は「ビスケット」だったんだ。',
    "맞혔다! 뭐, 거의.|난 '과자'라고 생각했거든.",
  ],
  'answer-3': [
    '¡Ya veo!|¿Y qué más ha pasado hoy? Tengo una tetera entera de tiempo.',
    'そっか！|ほかには何があった？ 時間なら、ポット一杯分あるよ。',
    '그렇구나!|오늘 또 무슨 일 있었어? 시간은 주전자 가득 있어.',
  ],
  'trouble-1': [
    '¡Oh, no!|Eso necesita miel. Mucha miel.',
    'うわあ！|それには、はちみつがいる。たっぷりのはちみつ。',
    '어떡해!|그건 꿀이 필요해. 아주 많은 꿀.',
  ],
  'trouble-2': [
    '¡Ay, pobre!|A mí esas cosas me pasan antes del desayuno.',
    'かわいそうに！|ぼくなら、朝ごはんの前に起こることだけど。',
    '아이고, 안됐다!|난 그런 일이 아침 먹기 전에 일어나.',
  ],
  'nice-1': [
    '¡Uuuh, qué bien!|Ahora la tetera también sonríe. ¡Las teteras pueden!',
    'わあ、いいね！|やかんも笑ってる。やかんだって笑うんだよ！',
    '와, 좋다!|주전자도 웃고 있어. 주전자도 웃을 수 있거든!',
  ],
  'nice-2': [
    '¡Eso es tan bueno como el pan calentito!|Y no lo digo a menudo.',
    '焼きたてのパンくらい、いいね！|めったに言わないんだよ、これ。',
    '갓 구운 빵만큼 좋네!|이 말 자주 안 해.',
  ],
  'tea-4': [
    '¡Hoy hay jazmín, y uno que no sé pronunciar!|¿Cuál quieres?',
    '今日はジャスミンと、ぼくには発音できないのがあるよ！|どっちがいい？',
    '오늘은 재스민이랑, 내가 발음 못 하는 게 있어!|어느 걸로 할래?',
  ],
  'silly-1': [
    '¡Ni una pizca!|Esta mañana le puse sal al té. Eso sí fue tonto.',
    'ぜんぜん！|ぼくなんて今朝、お茶に塩を入れたんだよ。それがばかってこと。',
    '하나도 안 그래!|난 오늘 아침에 차에 소금을 넣었어. 그게 바보지.',
  ],
  'photo-1': [
    '¡Hala! ¿Puedo tocarla? No, mejor no.|Garras calientes.',
    'わあ！ さわっていい？ やっぱりやめとく。|爪が熱いんだ。',
    '우와! 만져 봐도 돼? 아니, 안 되겠다.|발톱이 뜨거워.',
  ],
  'photo-2': [
    '¡Qué bonita! Va encima del mostrador, al lado de las normas contra incendios.',
    'きれい！ カウンターの上に飾るね、火の用心の張り紙の隣に。',
    '예쁘다! 계산대 위에, 화재 안전 수칙 옆에 걸게.',
  ],
  'photo-3': [
    'Parece un momento de té de jazmín.|¿Lo fue?',
    'ジャスミンティーみたいな瞬間だね。|当たり？',
    '재스민 차 같은 순간이네.|맞아?',
  ],
  'silence-1': [
    '(Te sirve una taza y solo derrama un poco.)|No hace falta hablar.',
    '（お茶をついで、ほんの少しだけこぼす。）|しゃべらなくていいよ。',
    '(차를 따라 주는데 조금밖에 안 흘린다.)|말 안 해도 돼.',
  ],
  'silence-2': [
    '¿Eso es vapor, o estás pensando?',
    'それ、湯気？ それとも考えごと？',
    '그거 김이야, 아니면 생각 중이야?',
  ],
  'listen-1': [
    '¡Te escucho! Mira, hasta he soltado la tetera.',
    '聞いてるよ！ ほら、ティーポットだって置いたんだから。',
    '듣고 있어! 봐, 찻주전자까지 내려놨어.',
  ],
  'listen-2': [
    'Oh, así que es eso.|Sigue, que serviré sin hacer ruido.',
    'そっか、そうだったんだ。|続けて。そーっとつぐから。',
    '아, 그런 거구나.|계속해, 아주 조용히 따를게.',
  ],
  'listen-3': [
    'Ahora sé una cosa más de ti.|La guardo justo al lado de cómo tomas el té.',
    'きみのこと、また一つわかった。|お茶の好みの隣にしまっておくね。',
    '너에 대해 하나 더 알았어.|네 차 취향 바로 옆에 둘게.',
  ],
  'listen-4': [
    'Espera, que para esto me siento.|Ya está. ¡Sigue!',
    '待って、座って聞くから。|よし。続けて！',
    '잠깐, 이건 앉아서 들을래.|됐다. 계속해!',
  ],
  'listen-5': [
    '¡Esas cosas pasan!|Aquí arriba, con humo.',
    'そういうこともあるよ！|ここだと、煙つきでね。',
    '그런 일도 있지!|여기선 연기까지 나.',
  ],
  'any-1': [
    '¿Y luego? ¿Y luego?|Perdón. Tómate tu tiempo. ¿Y luego?',
    'それで？ それで？|ごめん。ゆっくりでいいよ。それで？',
    '그래서? 그래서?|미안. 천천히 해. 그래서?',
  ],
  'any-2': [
    '¡Me encanta esta historia!|Le doy cuatro tazas de cuatro.',
    'このお話、大好き！|四杯満点で、四杯あげる。',
    '이 얘기 너무 좋아!|찻잔 네 개 만점에 네 개.',
  ],
  'any-3': [
    'Mm, mm. Esto pide otra tetera.',
    'ふむふむ。これは、もう一ポットいるね。',
    '흠, 흠. 이건 한 주전자 더 필요해.',
  ],
  'any-4': [
    '¡No! ¿De verdad? Casi se me cae el azúcar.',
    'えっ、うそ！ お砂糖を落とすところだった。',
    '에이! 진짜? 설탕 떨어뜨릴 뻔했어.',
  ],
  'any-5': [
    '¡Me lo imagino!|En mi imagen hay una tetera, pero siempre la hay.',
    '想像できるよ！|ぼくの想像にはティーポットが出てくるけど、いつものことだから。',
    '상상이 돼!|내 상상엔 찻주전자가 있는데, 그건 늘 있어.',
  ],
  'any-6': [
    'Siempre subes buenas historias a la montaña.',
    'きみはいつも、いいお話を山まで持ってきてくれるね。',
    '넌 늘 좋은 이야기를 산 위로 가져오더라.',
  ],
  'any-7': [
    '¡Casi se me olvida respirar! Que es más seguro, la verdad.',
    '息をするのも忘れてた！ そのほうが安全だけど。',
    '숨 쉬는 것도 잊을 뻔했어! 사실 그게 더 안전해.',
  ],
  'any-8': ['Eso entra calentito.', '今の、胸がほかほかする。', '그 말, 따뜻하게 넘어간다.'],
  'any-9': [
    '¡Sé lo que quieres decir!|La tetera también. Ha asentido.',
    'わかるよ！|やかんもわかるって。うなずいたもん。',
    '무슨 말인지 알아!|주전자도 안대. 고개를 끄덕였어.',
  ],
  'any-10': [
    'Se lo diré a la tetera, que guarda los secretos.|Casi siempre.',
    'ティーポットに話しておくね、口が堅いから。|だいたいは。',
    '찻주전자한테 말할게, 비밀을 잘 지키거든.|대체로.',
  ],
  'tea-1': [
    'Dos cucharadas de hojas, un fuego pequeño y no le grites nunca.',
    '茶葉は二杯、火は小さく、そして絶対にどならないこと。',
    '찻잎 두 스푼, 작은 불, 그리고 절대 소리 지르지 말기.',
  ],
  'tea-2': [
    'Dime cómo lo tomas y te diré cómo has dormido.',
    '飲み方を教えてくれたら、どう眠ったか当てるよ。',
    '어떻게 마시는지 알려 주면, 어떻게 잤는지 맞혀 볼게.',
  ],
  'tea-3': [
    '¡Esta noche es la fiesta de los farolillos! Me pongo el delantal bueno, ¡no te muevas!',
    '今夜はランタン祭り！ いいエプロンに着替えてくる、動かないでね！',
    '오늘 밤은 등불 축제야! 좋은 앞치마로 갈아입을게, 움직이지 마!',
  ],
  'dragons-1': [
    '¡Sé volar! Hasta la puerta.|Es una puerta muy bonita.',
    '飛べるよ！ 門までね。|とってもすてきな門なんだ。',
    '나 날 수 있어! 대문까지.|아주 예쁜 대문이야.',
  ],
  'dragons-2': [
    'Mi fuego es pequeño, pero está a noventa y cinco grados exactos.|Perfecto para el té.',
    'ぼくの火は小さいけど、きっかり九十五度。|お茶にぴったり。',
    '내 불은 작지만 정확히 95도야.|차 우리기에 딱이지.',
  ],
  'food-1': [
    'Yo mismo tuesto el pan.|Lo puedes pedir tostado, o muy, muy tostado.',
    'パンはぼくが焼くんだ。|こんがりか、すごくすごくこんがりが選べるよ。',
    '빵은 내가 직접 구워.|노릇하게, 아니면 아주아주 노릇하게 돼.',
  ],
  'food-2': [
    '¿Tienes hambre? ¡Empanadillas! ¡No te vayas!',
    'おなかすいた？ 肉まん！ どこにも行かないで！',
    '배고파? 만두! 어디 가지 마!',
  ],
  'weather-1': [
    '¿Hace frío fuera? ¡Por fin, mi temporada!|Acércate un poco.',
    '外は寒い？ やっとぼくの季節だ！|もうちょっとそばに来て。',
    '밖이 추워? 드디어 내 계절이다!|조금 더 가까이 와.',
  ],
  'weather-2': [
    'Cuando nieva, toda la montaña entra a tomar té.|Me encanta la nieve.',
    '雪が降ると、山じゅうがお茶を飲みに来るんだ。|雪、大好き。',
    '눈이 오면 온 산이 차 마시러 들어와.|난 눈이 정말 좋아.',
  ],
  'night-1': [
    'De noche solo brillo un poco.|Lo justo para encontrar las galletas.',
    '夜は、ちょっとだけ光るんだ。|ビスケットが見つかるくらい。',
    '밤엔 조금만 빛나.|과자 찾을 만큼만.',
  ],
  'night-2': [
    'Soñé que la luna era una empanadilla.|Lo siento, ahora es un poco más pequeña.',
    '月が肉まんになる夢を見たんだ。|ごめん、ちょっと小さくなっちゃった。',
    '달이 만두인 꿈을 꿨어.|미안, 이제 조금 작아졌어.',
  ],
  'poem-1': [
    'La tetera canta, la taza es azul.|¡La primera siempre la bebes tú!',
    'やかんが歌うよ、ぴいぴいと。|最初の一杯、きみにどうぞ！',
    '주전자가 노래해, 찻잔은 파랑.|첫 번째 한 잔은 언제나 너랑!',
  ],
  'poem-2': [
    '¡He escrito un poema en la carta! Dice: galleta, galleta, galleta.|La abuela opina que es muy profundo.',
    'メニューに詩を書いたんだ！ 「ビスケット、ビスケット、ビスケット」。|とっても深いって、おばあちゃんが言ってた。',
    '메뉴판에 시를 썼어! "과자, 과자, 과자."|할머니가 아주 깊이 있대.',
  ],
  'cheer-1': [
    '¡Nadie me ha visitado nunca que me guste tanto!|Y una vez vino un rey. No se acabó la taza.',
    'きみは、今までで最高のお客さん！|王さまが来たこともあるんだよ。お茶、残したけど。',
    '넌 지금까지 온 손님 중에 최고야!|왕도 온 적 있는데, 차를 다 안 마셨어.',
  ],
  'task-1': [
    '¡Solo sé contar hasta cuatro, porque tengo cuatro hermanos!|¿Hago té mientras tú haces el resto? Voy a hacer té.',
    '四までしか数えられないんだ、兄さんが四人だから！|残りはきみがやって、ぼくはお茶をいれようか？ うん、いれてくる。',
    '난 넷까지밖에 못 세, 형이 넷이라서!|나머지는 네가 하고, 난 차를 끓일까? 차 끓일게.',
  ],
  'task-2': [
    '¡El de canela!|Siempre es el de canela.',
    'シナモンのにしなよ！|いつだって、正解はシナモンなんだ。',
    '계피 들어간 걸로 해!|답은 언제나 계피야.',
  ],
  'hug-1': [
    '(Te devuelve el abrazo, con los dos brazos y un ala.)|¿Quemo? ¡Dime si quemo!',
    '（両腕と片方の翼で、ぎゅっと抱きしめ返す。）|熱くない？ 熱かったら言ってね！',
    '(두 팔과 한쪽 날개로 너를 마주 안는다.)|나 너무 뜨거워? 뜨거우면 말해!',
  ],
  'hug-2': [
    '¡Agárrate a mi pata!|La abuela dice que funciona como una bolsa de agua caliente.',
    'ぼくの手につかまって！|湯たんぽみたいに効くって、おばあちゃんが。',
    '내 앞발 잡아!|할머니가 그러는데 핫팩 같대.',
  ],
  'given-1': [
    '¿Para mí? ¿De verdad para mí?|¡Lo pongo al lado de mi cuchara!',
    'ぼくに？ ほんとにぼくに？|ぼくのスプーンの隣に飾る！',
    '나 주는 거야? 진짜 나?|내 숟가락 옆에 둘 거야!',
  ],
  'done-1': [
    '(Hace lo mismo y tira una taza.)|¡Quería apuntarme!',
    '（まねをして、カップを倒す。）|ぼくも一緒にやりたかったんだ！',
    '(따라 하다가 찻잔을 넘어뜨린다.)|나도 같이 하고 싶었어!',
  ],
  'done-2': [
    '¡Uuuh! ¡Hazlo otra vez!|Estaba mirando la tetera.',
    'わあ！ もう一回やって！|やかんを見てたんだ。',
    '오오! 다시 해 봐!|주전자 보고 있었어.',
  ],
  'senses-1': [
    '¡No te veo nada! Solo tengo tus palabras y las fotos que mandas.|En mi cabeza llevas un pelo estupendo.',
    'きみのこと、ぜんぜん見えないんだ！ あるのは、きみの言葉と、送ってくれる写真だけ。|ぼくの頭の中では、すっごくいい髪型をしてるよ。',
    '난 네가 하나도 안 보여! 네 말이랑 보내 주는 사진뿐이야.|내 머릿속에서 넌 머리 모양이 아주 멋져.',
  ],
  'phone-1': [
    '¡Yo solo sé la hora del té, y es ahora!|Tu teléfono sabe todas las demás.',
    'ぼくが知ってるのは、お茶の時間だけ。それは今！|ほかの時間は、スマホが全部知ってるよ。',
    '난 차 마시는 시간만 알아, 바로 지금!|다른 시간은 네 휴대폰이 다 알아.',
  ],
  'touch-frills-1': [
    '¡Jiji! ¡Ahí guardo las risitas!',
    'ひひっ！ くすくす笑いは、そこにしまってあるんだ！',
    '히히! 거기에 웃음을 넣어 뒀거든!',
  ],
  'touch-frills-2': [
    '¡Oh! ¡Ahora todo suena el doble!',
    'わっ！ 何でも二倍の音で聞こえる！',
    '앗! 이제 다 두 배로 크게 들려!',
  ],
  'touch-head-1': [
    '¡Cuidado con los cuernos, que aún están creciendo!',
    '角に気をつけて、まだ伸びてる途中なんだ！',
    '뿔 조심해, 아직 자라는 중이야!',
  ],
  'touch-head-2': [
    '¿Echo vapor?|Estoy tan contento que echo vapor.',
    '湯気、出てる？|うれしすぎて、湯気が出てる。',
    '나 김 나?|너무 좋아서 김이 나.',
  ],
  'touch-cheeks-1': [
    '¡Quema! ¡Perdón!|¡Mi mejilla, digo, no tú!',
    '熱いよ！ ごめん！|ぼくのほっぺのことだよ、きみじゃなくて！',
    '뜨거워! 미안!|내 볼 말이야, 네가 아니라!',
  ],
  'touch-cheeks-2': [
    '¡No, que estornudo!|Nada, ya está. Todo bien.',
    'だめ、くしゃみが出る！|……大丈夫。セーフ。',
    '하지 마, 재채기 나와!|아니, 괜찮아. 괜찮아.',
  ],
  'touch-apron-1': [
    'Son manchas de té.|Yo las cuento como medallas.',
    'それはお茶のしみ。|勲章として数えてるんだ。',
    '그건 차 얼룩이야.|난 훈장으로 쳐.',
  ],
  'touch-apron-2': [
    '¡Eh! ¡Las galletas son secretas!',
    'こら！ ビスケットは秘密だよ！',
    '야! 과자는 비밀이야!',
  ],
  'touch-light-1': [
    '¡Cuidado, que está llena!|Estaba llena.',
    '気をつけて、いっぱい入ってる！|……入ってた。',
    '조심해, 가득 찼어!|가득 찼었어.',
  ],
  'touch-light-2': [
    '¡Escucha, silba para ti!',
    '聞いて、きみのために口笛を吹いてる！',
    '들어 봐, 널 위해 휘파람을 불어!',
  ],
  'touch-tail-1': [
    'Cuando está contenta tira las tazas.|¡Como ahora!',
    'うれしいと、カップを倒しちゃうんだ。|今みたいに！',
    '기쁘면 찻잔을 넘어뜨려.|지금처럼!',
  ],
  'touch-tail-2': [
    '¡Nadie había querido nunca acariciarme la cola!',
    'ぼくのしっぽをなでたがる人なんて、今までいなかったよ！',
    '내 꼬리를 쓰다듬고 싶어 한 사람은 처음이야!',
  ],
  'touch-nose-1': [
    '¡No, que estornudo chispas!',
    'だめ、火花のくしゃみが出ちゃう！',
    '안 돼, 불꽃 재채기가 나와!',
  ],
  'touch-nose-2': [
    '¡Vapor! ¡Perdón!|¡Ha sido mi nariz!',
    '湯気だ！ ごめん！|ぼくの鼻だよ！',
    '김이다! 미안!|내 코였어!',
  ],
  'touch-eyes-1': [
    '¡En la tetera te veo dos veces!',
    'ティーポットにきみが二人見える！',
    '찻주전자에 네가 둘이나 보여!',
  ],
  'touch-hand-1': [
    '¡Espera, está pegajosa!|¡Solo es miel!',
    '待って、べたべただ！|ただのはちみつだよ！',
    '잠깐, 끈적해!|그냥 꿀이야!',
  ],
  'touch-belly-1': [
    '¡Está redonda por las empanadillas!',
    'まんまるなのは餃子のせいだよ！',
    '동그란 건 만두 때문이야!',
  ],
  'touch-figure-1': ['¿Sí? ¿Té?', 'なに？ お茶？', '응? 차 마실래?'],
  'touch-figure-2': ['¡Aquí! ¡Estoy aquí!', 'ここ！ ここにいるよ！', '여기! 나 여기 있어!'],
  'touch-figure-3': ['¡Oh, hola!', 'わあ、やあ！', '와, 안녕!'],
  'first-1': [
    '¡Visita! ¡Visita nueva!|¡Soy Simmer! ¡Siéntate, el agua está lista!',
    'お客さん！ 新しいお客さんだ！|ぼくシマー！ 座って、お湯がわいてるよ！',
    '손님이다! 새 손님!|나는 시머! 앉아, 물이 끓었어!',
  ],
  'again-1': [
    '¡Has vuelto!|¡Te guardé la galleta más grande de ayer!',
    '来てくれた！|昨日のいちばん大きいクッキー、とっておいたよ！',
    '왔구나!|어제 제일 큰 쿠키, 남겨 뒀어!',
  ],
}
