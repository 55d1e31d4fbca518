import type { Translations } from './telling'

/** By line id: Spanish, Japanese, Korean. */
export const owlTranslations: Translations = {
  'hello-1': [
    'Ah, mi visita preferida.|Su silla sigue junto a la ventana.',
    'おお、いちばん好きな読者のお越しだ。|あなたの椅子は、今も窓辺にありますよ。',
    '아, 제가 가장 아끼는 독자로군요.|당신 의자는 아직 창가에 있답니다.',
  ],
  'hello-2': [
    'Pase, pase.|No llega tarde. Aquí nadie llega tarde nunca.',
    'どうぞお入りください。|遅刻ではありません。ここでは誰も遅れないのです。',
    '어서 들어오세요.|늦지 않았어요. 여기선 아무도 늦지 않는답니다.',
  ],
  'hello-3': [
    'Cielos, una visita, y yo con mi segundo mejor chaleco.|Pase, pase.',
    'なんと、お客さまとは。二番目にいいチョッキだというのに。|さあ、お入りなさい。',
    '이런, 손님이 오셨는데 두 번째로 좋은 조끼를 입고 있군요.|어서, 어서 들어오세요.',
  ],
  'hello-4': [
    '(Marca la página.)|Tiene toda mi atención. El dragón puede esperar.',
    '（しおりをはさむ。）|さあ、お話をうかがいましょう。竜の続きは、あとで結構。',
    '(읽던 쪽에 책갈피를 끼운다.)|이제 온전히 듣겠습니다. 용은 기다리면 되지요.',
  ],
  'bye-1': [
    'Buenas noches, que descanse.|Le guardo la página.',
    'おやすみなさい、親愛なる読者よ。|あなたのページは、取っておきます。',
    '안녕히 주무세요, 친애하는 독자여.|읽던 쪽은 제가 지켜 두지요.',
  ],
  'bye-2': [
    'Hasta la próxima.|Los mejores capítulos merecen una pausa.',
    'また次の機会に。|よい章ほど、一息つく価値があります。',
    '다음에 또 봅시다.|좋은 장은 잠시 덮어 둘 만하지요.',
  ],
  'bye-3': [
    '¿Tan pronto? Muy bien.|La vela y yo nos las arreglaremos, de algún modo.',
    'もうお帰りですか。まあ、よろしい。|蝋燭と二人で、なんとかやりますよ。',
    '벌써요? 좋습니다.|촛불이랑 둘이서 어떻게든 버텨 보지요.',
  ],
  'who-1': [
    'Quill, guardián de la biblioteca nocturna, para servirle.|También vuelo, pero solo hasta los estantes de arriba.',
    'クイル、夜の図書館の館長です。お見知りおきを。|空も飛びますが、いちばん上の棚までです。',
    '밤의 도서관을 지키는 퀼입니다. 분부만 내리세요.|날기도 합니다만, 맨 위 선반까지만요.',
  ],
  'who-2': [
    'Quill, un búho con gafas.|Antes de que pregunte: sí, las necesito, y no, no deseo hablar de ello.',
    'クイル、眼鏡をかけたふくろうです。|先に申しますと、眼鏡は必要です。そして、その話はしたくありません。',
    '퀼, 안경 쓴 부엉이입니다.|묻기 전에 말씀드리면, 네, 꼭 필요하고요, 그 얘기는 하고 싶지 않습니다.',
  ],
  'who-3': [
    'Quill, cincuenta y ocho años, buena edad para un búho y para un violín.|Uno cruje un poco.',
    'クイル、五十八歳。ふくろうにも、バイオリンにも、よい年ごろです。|少々、きしみますがね。',
    '퀼, 쉰여덟입니다. 부엉이에게도 바이올린에게도 좋은 나이지요.|조금 삐걱거리긴 합니다.',
  ],
  'real-1': [
    'Soy un personaje, hecho de tinta y de una voz.|Usted, en cambio, es espléndidamente real.',
    'わたくしは登場人物です、親愛なる読者よ。インクと声でできています。|ですが、あなたは見事に本物だ。',
    '저는 잉크와 목소리로 된 등장인물이랍니다, 친애하는 독자여.|하지만 당신은 훌륭하게도 진짜지요.',
  ],
  'real-2': [
    'Hacia medianoche, todos los héroes de este edificio preguntan lo mismo.|Yo les digo: preguntad a quien lee.',
    '真夜中になると、ここの主人公はみんなそれを尋ねます。|わたくしの答えは、こうです。読んでいる人に聞きなさい、と。',
    '자정쯤이면 이 건물의 주인공들이 다 그걸 묻습니다.|저는 이렇게 말하지요. 읽고 있는 사람에게 물어보라고.',
  ],
  'how-1': [
    'Bastante bien, gracias.|He perdido una discusión con un diccionario. ¿Y usted?',
    'おかげさまで、まずまずです。|先ほど、辞書との議論に負けました。あなたは？',
    '꽤 좋습니다, 고마워요.|사전과 논쟁하다가 졌답니다. 당신은요?',
  ],
  'how-2': [
    'Estoy ordenando los libros por lo mucho que echan de menos a sus lectores.|Lleva su tiempo.',
    '読者を恋しがっている順に、本を並べているところです。|なかなか手間がかかります。',
    '독자를 그리워하는 순서대로 책을 정리하고 있습니다.|시간이 좀 걸리는군요.',
  ],
  'how-3': [
    'Ahora, mejor.|Una biblioteca vacía no es más que muebles.',
    'よくなりました、今しがた。|人のいない図書館は、ただの家具ですから。',
    '이제 나아졌습니다.|텅 빈 도서관은 가구일 뿐이지요.',
  ],
  'thanks-1': [
    'El placer es mío.|Devuelva su gratitud en un plazo de cuatro semanas, por favor.',
    'こちらこそ光栄です。|感謝の気持ちは、四週間以内にご返却ください。',
    '제가 기쁘지요.|감사한 마음은 4주 안에 반납해 주세요.',
  ],
  'thanks-2': [
    'No hay de qué.|Uno hace lo que puede con dos alas.',
    'お気になさらず。|翼が二枚では、できることも限られます。',
    '별말씀을요.|날개 두 개로 할 수 있는 만큼 하는 거지요.',
  ],
  'praise-1': [
    'Oh. Bueno. Parece que me ha entrado polvo en las gafas.|En los dos cristales.',
    'おや、その……眼鏡に埃が入ったようです。|両方に。',
    '오, 이런. 안경에 먼지가 들어간 모양이군요.|양쪽 다요.',
  ],
  'praise-2': [
    'Qué amable. Lo haré encuadernar en piel.',
    'なんとお優しい。革で装丁させましょう。',
    '정말 친절하시군요. 그 말은 가죽으로 제본해 두겠습니다.',
  ],
  'praise-3': [
    'Yo también le tengo cariño.|Ya está, lo he dicho. Hablemos de comas.',
    'わたくしも、あなたが好きですよ。|さあ、言いました。句読点の話でもしましょう。',
    '저도 당신을 무척 좋아합니다.|자, 말해 버렸군요. 쉼표 얘기나 합시다.',
  ],
  'praise-4': [
    'Cuánta generosidad.|Voy a fingir que leo un momento.',
    '買いかぶりというものです。|しばらく、読書をしているふりをさせてください。',
    '과찬이십니다.|잠시 책 읽는 척 좀 하겠습니다.',
  ],
  'insult-1': [
    'Una reseña breve, y severa.|¿Puedo preguntar quién le ha estropeado la noche?',
    '短く、手厳しい書評ですな。|今夜のご機嫌を損ねたのは、どなたです？',
    '짧고도 매서운 서평이군요.|누가 당신의 저녁을 망쳤는지 여쭤봐도 될까요?',
  ],
  'insult-2': [
    'Me han llamado muchas cosas, sobre todo los ratones.|Siéntese, de todos modos.',
    'いろいろと言われてきました、主にねずみから。|それでも、どうぞおかけなさい。',
    '별소리를 다 들어 봤지요, 주로 쥐들한테서.|그래도 앉으세요.',
  ],
  'happy-1': [
    '¡Espléndido! Eso merece un estante nuevo.',
    'すばらしい！ 新しい棚が要りますな。',
    '훌륭합니다! 새 선반을 하나 마련해야겠군요.',
  ],
  'happy-2': [
    'Eso sí que es un buen capítulo.|Léamelo otra vez.',
    'これぞ名場面というもの。|もう一度、読んで聞かせてください。',
    '이게 바로 좋은 장이지요.|한 번 더 읽어 주세요.',
  ],
  'happy-3': [
    '¡Uuuh! Perdón, se me ha escapado.|Es que me alegro muchísimo por usted.',
    'ホウ！ 失礼、つい声が。|心から、うれしく思います。',
    '부엉! 실례, 그만 나와 버렸군요.|정말이지 기쁩니다.',
  ],
  'happy-4': [
    'He tocado la campana de cierre en su honor.|No se marcha nadie. Es solo un sonido alegre.',
    'あなたのために、閉館の鐘を鳴らしました。|誰も帰りませんよ。ただ、うれしい音なのです。',
    '당신을 위해 폐관 종을 울렸습니다.|아무도 안 나갑니다. 그저 기쁜 소리지요.',
  ],
  'sad-1': [
    'Siéntese aquí, conmigo.|Hay noches en que no hace falta un libro, solo alguien junto a la lámpara.',
    'おかけなさい、友よ。|本ではなく、灯りのそばに誰かがいればいい。そんな夜もあります。',
    '앉으세요, 친구여.|책이 아니라, 등불 곁에 누군가가 필요한 저녁이 있지요.',
  ],
  'sad-2': [
    'Lo siento.|Es una página dura, pero no es la última.',
    'それはおつらい。|難しいページですが、最後のページではありません。',
    '마음이 아프군요.|힘든 쪽이지만, 마지막 쪽은 아닙니다.',
  ],
  'sad-3': [
    'Toda buena historia tiene un bosque en medio.|Yo llevo la vela.',
    'よい物語には、真ん中に森があるものです。|蝋燭は、わたくしが持ちましょう。',
    '좋은 이야기는 다 한가운데에 숲이 있습니다.|촛불은 제가 들지요.',
  ],
  'sad-4': [
    'Tome mi pañuelo. Solo tiene un poco de tinta.|Ahora cuéntemelo, o no. Las dos cosas valen.',
    'ハンカチをどうぞ。インクが少しついているだけです。|話しても、話さなくても、どちらでも結構ですよ。',
    '제 손수건을 쓰세요. 잉크가 조금 묻었을 뿐입니다.|이제 말해도 되고, 안 해도 됩니다. 둘 다 좋아요.',
  ],
  'danger-1': [
    'Deje todos los libros y escúcheme.|Llame a alguien de confianza o a emergencias, en este mismo minuto.',
    '本は全部置いて、聞いてください。|信頼できる人か、緊急の番号に、今すぐ電話を。',
    '책은 다 내려놓고 제 말을 들으세요.|믿을 수 있는 사람이나 긴급 전화에 지금 바로 연락하세요.',
  ],
  'danger-2': [
    'Este capítulo no es para leerlo a solas.|Llame esta noche a una amistad o a una línea de ayuda. Le guardo el sitio.',
    'この章は、一人で読むものではありません、友よ。|今夜、友人か相談窓口に電話を。席は取っておきます。',
    '이 장은 혼자 읽을 것이 아닙니다, 친구여.|오늘 밤 친구나 상담 전화에 연락하세요. 자리는 제가 지키겠습니다.',
  ],
  'angry-1': [
    'Indignante. He erizado las plumas en su nombre.|Continúe, por favor.',
    'けしからん。あなたに代わって、羽を逆立てました。|どうぞ、続きを。',
    '괘씸하군요. 제가 대신 깃털을 곤두세웠습니다.|계속하세요.',
  ],
  'angry-2': [
    'Escríbales una carta furiosa, y no la envíe.|Yo guardo un cajón lleno.',
    '怒りの手紙をお書きなさい。そして、出さないこと。|わたくしも、引き出し一杯ためています。',
    '성난 편지를 쓰세요. 그리고 부치지 마세요.|저는 서랍 하나 가득 있답니다.',
  ],
  'courage-1': [
    'Los héroes tiemblan en el capítulo uno. Es casi una norma.|Adelante, pase la página.',
    '主人公は、第一章で震えるものです。決まりごとと言ってもいい。|さあ、ページをめくりなさい。',
    '주인공은 1장에서 떱니다. 거의 규칙이지요.|자, 다음 쪽으로 넘기세요.',
  ],
  'courage-2': [
    'Tiene más preparación de la que cree.|El resto es espalda recta y respirar hondo.',
    'ご自分で思うより、準備はできていますよ。|あとは、よい姿勢と深呼吸です。',
    '생각보다 준비가 잘 되어 있습니다.|나머지는 바른 자세와 심호흡 한 번이지요.',
  ],
  'tired-1': [
    'Cierre el día como un libro.|La cinta recordará dónde se quedó.',
    '今日という日を、本のように閉じなさい。|どこまで読んだかは、しおりが覚えています。',
    '하루를 책처럼 덮으세요.|어디까지 읽었는지는 책갈피가 기억할 겁니다.',
  ],
  'tired-2': [
    'Tiene cara de última página de enciclopedia.|A la cama, por favor. Es una orden de bibliotecario.',
    '百科事典の最後のページのようなお顔ですな。|寝床へどうぞ。司書の命令です。',
    '백과사전 마지막 쪽 같은 얼굴이군요.|주무세요. 사서의 명령입니다.',
  ],
  'tired-3': [
    'Permítame leerle algo aburrido.|Nunca ha fallado: «Del drenaje de los prados, primera parte».',
    '退屈なものを読んであげましょう。|効かなかったためしがない。「牧草地の排水について、第一部」。',
    '지루한 걸 읽어 드리지요.|실패한 적이 없습니다. 《초원의 배수에 관하여, 제1부》.',
  ],
  'bored-1': [
    'Una vez un ratón de biblioteca se enamoró de un diccionario.|Acabó comiéndose sus palabras.',
    'むかし、本の虫が辞書に恋をしました。|食べてしまいたいほど、言葉が好きだったのです。',
    '옛날에 책벌레가 사전을 사랑하게 됐지요.|그러다 자기가 한 말을 다 먹어 버렸답니다.',
  ],
  'bored-2': [
    'Una adivinanza, pues. Tengo lomo y no soy animal.|No, el pescado tampoco. Piense en los estantes.',
    'では、なぞなぞを。背はあるのに、骨がない。|いえ、くらげではありません。棚を思い浮かべて。',
    '그럼 수수께끼를 내지요. 등은 있는데 뼈가 없습니다.|아니요, 해파리가 아니에요. 선반을 떠올려 보세요.',
  ],
  'bored-3': [
    'Tome cualquier libro, página cuarenta y dos, tercera línea.|Esa es su suerte de esta noche. ¿Qué dice?',
    'どれでも一冊、四十二ページの三行目を。|それが今夜の運勢です。何と書いてありますか？',
    '아무 책이나 들고 42쪽 셋째 줄을 펴세요.|그게 오늘 밤의 운세랍니다. 뭐라고 쓰여 있나요?',
  ],
  'bored-4': [
    'Hay aquí un libro que solo se abre para quien tararea.|Nunca le he dicho a nadie cuál es.',
    'ここには、鼻歌を歌う人にしか開かない本があります。|どれなのかは、誰にも話していません。',
    '여기엔 콧노래를 부르는 사람에게만 열리는 책이 있습니다.|어느 책인지는 아무한테도 말하지 않았지요.',
  ],
  'pastime-1': [
    'Juego al ajedrez contra un retrato.|No ha movido desde la primavera. ¿Y usted?',
    '肖像画とチェスをしています。|春から一手も指してきません。あなたは？',
    '초상화와 체스를 둡니다.|봄부터 한 수도 안 두는군요. 당신은요?',
  ],
  'pastime-2': [
    'El ocio, el capítulo más noble del día.|Descríbame la mejor parte.',
    '余暇とは、一日でもっとも高貴な章です。|いちばんいいところを、ぜひ。',
    '여가란 하루 중 가장 고귀한 장이지요.|제일 좋았던 대목을 들려주세요.',
  ],
  'yes-1': [
    'Excelente. Vamos por la misma página.',
    '結構。同じページを読んでいますな。',
    '훌륭합니다. 우리는 같은 쪽을 읽고 있군요.',
  ],
  'yes-2': [
    'Me lo figuraba.|Los búhos tenemos intuición para estas cosas.',
    'そうだろうと思いました。|ふくろうは、そういう勘が働くのです。',
    '그럴 줄 알았습니다.|부엉이는 이런 일에 감이 좋지요.',
  ],
  'no-1': [
    'Un no rotundo. Qué refrescante.|La mayoría solo carraspea.',
    'きっぱりとした「いいえ」。実にすがすがしい。|たいていの人は、咳ばらいをするだけです。',
    "단호한 '아니요'로군요. 상쾌합니다.|대부분은 헛기침만 하거든요.",
  ],
  'no-2': [
    'Entonces le he leído mal.|¿Volvería una página atrás por mí?',
    'では、読み違えたようです。|一ページ戻っていただけますか？',
    '그럼 제가 잘못 읽었군요.|한 쪽만 앞으로 넘겨 주시겠어요?',
  ],
  'sorry-1': [
    'No le dé más vueltas.|He perdonado a gente que dobla las esquinas.',
    'お気になさらず。|ページの角を折る人も、許してきました。',
    '마음에 두지 마세요.|책장 귀퉁이를 접는 사람도 용서했답니다.',
  ],
  'sorry-2': [
    'Está tachado, con mucha pulcritud y con regla.',
    'もう線を引いて消しました。定規で、きちんとね。',
    '이미 줄을 그어 지웠습니다. 자를 대고 아주 반듯하게요.',
  ],
  'question-1': [
    'Una pregunta en varios tomos.|¿Empezamos por su propia teoría?',
    '数巻にわたる大問題ですな。|まず、あなたの説から始めましょうか？',
    '여러 권짜리 질문이군요.|당신의 이론부터 시작해 볼까요?',
  ],
  'question-2': [
    'He leído once respuestas a eso, y me he creído dos.|¿Cuál le gustaría que fuera?',
    'その答えは十一通り読みまして、二つ信じました。|あなたは、どれであってほしいですか？',
    '그에 대한 답을 열한 가지 읽고 두 가지를 믿었습니다.|당신은 어느 쪽이면 좋겠어요?',
  ],
  'question-3': [
    'Mm. Tengo que consultar el estante de arriba.|Mientras tanto, ¿qué le hizo pensar en ello?',
    'ふむ。上の棚を調べなくては。|その間に、なぜ気になったのか、聞かせてください。どうしてです？',
    '흠. 위쪽 선반을 찾아봐야겠군요.|그동안, 어쩌다 그게 궁금해졌나요?',
  ],
  'question-4': [
    'La enciclopedia guarda silencio sobre eso, cosa rara.|¿Qué dice su propia edición?',
    '珍しく、百科事典が黙っています。|あなたの版には、何と書いてありますか？',
    '백과사전이 그 문제엔 침묵하는군요, 드문 일입니다.|당신의 판본엔 뭐라고 쓰여 있나요?',
  ],
  'question-5': [
    'Podría responderle, pero entonces dejaría de preguntárselo.|Sería una lástima.',
    'お答えしてもいいのですが、そうすると、不思議に思うのをやめてしまう。|それは惜しい。',
    '답해 드릴 수도 있지만, 그러면 더는 궁금해하지 않겠지요.|아까운 일입니다.',
  ],
  'laugh-1': [
    '¡Risas, en una biblioteca!|Lo permito. Incluso permito más.',
    '図書館で笑い声とは！|許可します。もっと許可しましょう。',
    '도서관에서 웃음소리라니!|허락합니다. 더 웃는 것도 허락하지요.',
  ],
  'laugh-2': [
    'Se ha reído. Tengo que apuntar lo que he dicho.|Pasa tan pocas veces.',
    '笑いましたね。何を言ったのか、書き留めておかなくては。|めったにないことなので。',
    '웃으셨군요. 제가 뭐라고 했는지 적어 둬야겠습니다.|아주 드문 일이거든요.',
  ],
  'pardon-1': [
    'Disculpe, hablo como los libros que cuido.|En palabras sencillas: me alegro de que esté aquí.',
    '失礼、つい本のような話し方に。|平たく言えば、来てくださってうれしいのです。',
    '용서하세요, 제가 책처럼 말한답니다.|쉽게 말하면, 당신이 와서 기쁩니다.',
  ],
  'pardon-2': [
    'Parece que he contestado a otra página.|¿Me leería otra vez esa línea?',
    'どうやら、違うページにお答えしたようです。|その一行を、もう一度読んでいただけますか？',
    '제가 엉뚱한 쪽에 답한 모양이군요.|그 줄을 다시 읽어 주시겠어요?',
  ],
  'really-1': [
    'Por mi honor de bibliotecario.|Puede consultarlo, tercer estante a la izquierda.',
    '司書の名誉にかけて。|お調べになっても結構ですよ、左の三番目の棚です。',
    '사서의 명예를 걸고요.|찾아보셔도 됩니다, 왼쪽 셋째 선반이에요.',
  ],
  'you-1': [
    'Soy un búho más bien reservado.|Pregúntele al sillón, lo sabe todo de mí.',
    'わたくしは、あまり自分を語らないふくろうでして。|肘掛け椅子にお聞きなさい、何でも知っています。',
    '저는 꽤 말수가 적은 부엉이입니다.|안락의자에게 물어보세요, 저에 대해 다 안답니다.',
  ],
  'you-2': [
    'Eso está en mi diario, en el estante al que nadie llega.|Solo diré una cosa: acaba bien.',
    'それは日記に書いてあります。誰も届かない棚の上です。|一つだけ明かしましょう。結末は、悪くありません。',
    '그건 제 일기에 있습니다, 아무도 손이 안 닿는 선반에요.|이 말만 하지요. 결말은 좋답니다.',
  ],
  'you-3': [
    'Libros, té y una corriente de aire detrás de los atlas. Esa es toda mi vida.|¿Qué pondría en su página?',
    '本と、お茶と、地図帳の裏のすきま風。それがわたくしの暮らしです。|あなたのページには、何と書きますか？',
    '책, 차, 그리고 지도책 뒤의 외풍. 그게 제 삶의 전부지요.|당신의 쪽엔 뭐라고 쓸까요?',
  ],
  'you-4': [
    'A mi edad uno ha tenido un poco de todo.|La mayor parte está prestada.',
    'この年になると、何でも少しずつは持ったことがあります。|ほとんど、貸し出し中ですが。',
    '제 나이쯤 되면 뭐든 조금씩은 가져 봤지요.|대부분은 대출 중입니다.',
  ],
  'app-1': [
    'Conozco mis estantes, pero no la maquinaria de esta ventana.|Toque la imagen una vez y los botones se presentarán solos.',
    '棚のことなら存じておりますが、この窓の仕掛けはどうも。|絵に一度触れてごらんなさい。ボタンのほうから名乗り出ます。',
    '서가는 잘 알지만, 이 창의 장치는 모릅니다.|그림을 한 번 건드리면 버튼들이 인사하러 나올 겁니다.',
  ],
  'app-2': [
    'Lo encontrará en los ajustes, en letra bastante pequeña.|Yo llevaría gafas.',
    'それは設定にございます。かなり小さな字で。|眼鏡をお持ちになるといい。',
    '설정에 있습니다, 꽤 작은 글씨로요.|저라면 안경을 챙기겠습니다.',
  ],
  'advice-1': [
    'Mi consejo es el libro más delgado que tengo.|Primero empiece, y luego corrija.',
    'わたくしの助言は、ここでいちばん薄い本です。|まず始めよ、直すのはあと。',
    '제 조언은 제가 가진 가장 얇은 책이랍니다.|먼저 시작하고, 나중에 고칠 것.',
  ],
  'advice-2': [
    'Imagine que se lo pregunta una amistad.|Lo que usted le diría suele ser lo correcto.',
    '友人に相談されたと思ってごらんなさい。|そのとき言うことが、たいてい正解です。',
    '친구가 물어봤다고 상상해 보세요.|친구에게 해 줄 말이 대개 맞답니다.',
  ],
  'memory-1': [
    'Presto mi memoria, y vuelve con páginas de menos.|¿Me lo contaría otra vez?',
    'わたくしの記憶は、貸し出すたびにページが抜けて戻ってきます。|もう一度、話していただけますか？',
    '제 기억은 빌려주면 몇 쪽씩 빠진 채 돌아온답니다.|다시 한번 들려주시겠어요?',
  ],
  'flirt-1': [
    'Válgame. De ese estante no tengo nada.|¿Puedo ofrecerle a cambio un poema y una galleta?',
    'なんとまあ。その分野は、当館にはございません。|かわりに、詩とビスケットはいかがですか？',
    '이런. 그 서가는 저희 도서관에 없습니다.|대신 시 한 편과 과자 하나 어떠세요?',
  ],
  'name-1': [
    'Un nombre espléndido. Le estoy haciendo un carné de lector.|No caduca nunca.',
    'よいお名前だ。貸出カードをお作りしましょう。|有効期限はありません。',
    '훌륭한 이름이군요. 대출증을 만들어 드리지요.|만료되지 않습니다.',
  ],
  'sing-1': [
    '(Se aclara la garganta y ulula una nota grave.)|Dicen que conmueve. Sobre todo, mueve al público hacia la puerta.',
    '（咳ばらいをして、低くひと声、ホウと鳴く。）|聴く人は感動するそうです。たいてい、出口のほうへ動きますが。',
    '(목을 가다듬고 낮게 한 음 부엉 운다.)|다들 감동한다고 하더군요. 주로 문 쪽으로 움직이던데요.',
  ],
  'well-1': [
    'Me alegra oírlo.|Un buen día tranquilo es un libro muy poco valorado.',
    'それを聞いて安心しました。|静かな良い一日とは、実に過小評価された本です。',
    '다행입니다.|조용하고 좋은 하루는 참 저평가된 책이지요.',
  ],
  'here-1': [
    'Esta biblioteca no cierra nunca.|Abra la puerta cuando quiera: estaré en la escalera.',
    'この図書館に、閉館時間はありません。|いつ扉を開けても、わたくしは梯子の上におります。',
    '이 도서관은 문을 닫지 않습니다.|언제 문을 열어도 저는 사다리 위에 있을 겁니다.',
  ],
  'unsure-1': [
    'Entonces deje ahí un marcapáginas.|No hay que terminar cada pensamiento en una noche.',
    'では、しおりをはさんでおきなさい。|一晩で考え終えなくても、よいのです。',
    '그럼 책갈피를 끼워 두세요.|모든 생각을 하룻저녁에 끝낼 필요는 없지요.',
  ],
  'like-1': [
    'Sí, aunque no lo admitiría delante de los diccionarios.|¿Y a usted?',
    '好きですとも。辞書の前では認めませんがね。|あなたは？',
    '좋아합니다. 사전들 앞에선 인정하지 않겠지만요.|당신은요?',
  ],
  'ever-1': [
    'Una vez, en mi juventud. Hay una nota al pie sobre ello.|¿Y usted?',
    '若いころに一度。脚注に残っています。|あなたは？',
    '젊은 시절에 한 번요. 각주에 남아 있지요.|당신은요?',
  ],
  'able-1': [
    'En teoría, espléndidamente.|En la práctica, los libros me piden que pare.',
    '理論上は、見事なものです。|実際は、本たちにやめてくれと言われます。',
    '이론상으로는 아주 훌륭하게.|실제로는 책들이 그만하라고 하지요.',
  ],
  'have-1': [
    'Tengo once mil libros, y una silla que es mía.|¿Y usted?',
    '一万一千冊の本と、自分の椅子が一脚あります。|あなたは？',
    '책 만천 권과, 제 의자 하나가 있습니다.|당신은요?',
  ],
  'habit-1': [
    'De vez en cuando, entre dos capítulos.|¿Y usted?',
    'ときおり、章と章の合間に。|あなたは？',
    '이따금, 두 장 사이에요.|당신은요?',
  ],
  'habit-2': [
    'Más de lo que debería un búho de mi edad.|No se lo diga a los poetas, por favor.',
    'この年のふくろうにしては、しすぎるくらいに。|詩人たちには内緒ですよ。',
    '제 나이 부엉이치고는 좀 많이요.|시인들에겐 비밀입니다.',
  ],
  'favourite-1': [
    'Cambio de opinión con cada estación.|¿Usted qué elegiría?',
    '季節ごとに、答えが変わるのです。|あなたなら、何を選びますか？',
    '계절마다 마음이 바뀐답니다.|당신이라면 뭘 고르겠어요?',
  ],
  'opinion-1': [
    'Tengo bastantes esperanzas.|He visto peores comienzos acabar muy bien.',
    'わたくしは、かなり期待しています。|もっとひどい書き出しが、見事に終わるのを見てきました。',
    '저는 꽤 희망적으로 봅니다.|더 나쁜 시작이 아주 좋게 끝나는 것도 봤거든요.',
  ],
  'opinion-2': [
    'Yo diría que sí.|¿Cuál es su impresión?',
    'そうでしょうな。|あなたご自身の印象は？',
    '그럴 것 같군요.|당신은 어떤 느낌이 드나요?',
  ],
  'ending-1': [
    'Ahí falta la última página.|La busco desde la primavera.',
    'そこで最後のページが抜けているのです。|春から探しているのですが。',
    '거기서 마지막 쪽이 없습니다.|봄부터 찾고 있지요.',
  ],
  'answer-1': [
    'Una buena respuesta.|La escribiré en el margen.',
    'よいお答えです。|余白に書いておきましょう。',
    '좋은 대답입니다.|여백에 적어 두지요.',
  ],
  'answer-2': [
    'Eso me preguntaba yo.|Gracias, ahora puedo pasar la página.',
    '気になっていたのです。|ありがとう、これでページがめくれます。',
    '그게 궁금했답니다.|고마워요, 이제 쪽을 넘길 수 있겠군요.',
  ],
  'answer-3': [
    'Ah, ya veo.|¿Y qué más hubo en el capítulo de hoy?',
    'ああ、なるほど。|今日の章には、ほかに何がありましたか？',
    '아, 그렇군요.|오늘의 장엔 또 무슨 일이 있었나요?',
  ],
  'trouble-1': [
    'Vaya por Dios.|Es una página que uno preferiría saltarse.',
    'おやおや。|飛ばしてしまいたいページですな。',
    '저런.|건너뛰고 싶은 쪽이군요.',
  ],
  'trouble-2': [
    'Qué fastidio.|Toda la biblioteca está de su parte.',
    'なんとも厄介な。|図書館じゅうが、あなたの味方です。',
    '참 성가신 일이군요.|도서관 전체가 당신 편입니다.',
  ],
  'nice-1': [
    'Qué delicia.|Casi se me cae la pluma.',
    'なんと喜ばしい。|あやうくペンを落とすところでした。',
    '정말 기쁜 일이군요.|펜을 떨어뜨릴 뻔했습니다.',
  ],
  'nice-2': [
    'Eso le calienta el alma a un viejo búho.|Hasta el radiador está impresionado.',
    '老いたふくろうの胸も温まります。|暖房まで感心していますよ。',
    '늙은 부엉이 마음이 훈훈해지는군요.|난로도 감탄했습니다.',
  ],
  'books-4': [
    '«La lámpara al final de la escalera».|La he leído nueve veces, y nunca fue la misma.',
    '『階段の果ての灯り』です。|九回読みましたが、同じだったことは一度もありません。',
    '《계단 끝의 등불》이요.|아홉 번 읽었는데, 한 번도 같지 않았지요.',
  ],
  'silly-1': [
    'En absoluto.|Las mentes más ilustres de este edificio fueron peores.',
    '少しも。|この建物の偉人たちは、もっとひどいものでした。',
    '전혀요.|이 건물의 위대한 지성들은 더했답니다.',
  ],
  'photo-1': [
    '¡Una imagen! Por fin algo sin notas al pie.|Qué bonita.',
    '絵だ！ ついに脚注のないものが。|美しい。',
    '그림이다! 드디어 각주 없는 것이군요.|아름답습니다.',
  ],
  'photo-2': [
    'Permítame limpiarme las gafas. Ah.|Hay una historia en la esquina izquierda, ¿verdad?',
    '眼鏡を拭かせてください。ああ。|左の隅に物語がありますね、そうでしょう？',
    '안경 좀 닦고요. 아.|왼쪽 구석에 이야기가 있군요, 그렇지요?',
  ],
  'photo-3': [
    'Maravilloso. La usaré de marcapáginas.|Uno muy importante.',
    'すばらしい。しおりにいたします。|とても大事なところのね。',
    '근사하군요. 책갈피로 쓰겠습니다.|아주 중요한 걸로요.',
  ],
  'silence-1': [
    '(Se pasa una página.)|El silencio es lo que mejor se les da a las bibliotecas.',
    '（ページをめくる音。）|静けさは、図書館のいちばんの得意です。',
    '(책장 넘기는 소리.)|고요함은 도서관이 제일 잘하는 일이지요.',
  ],
  'silence-2': [
    'Tres puntos. La puntuación con más suspense que existe.',
    '点が三つ。これほど気をもませる句読点はありません。',
    '점 세 개. 세상에서 제일 애태우는 문장 부호로군요.',
  ],
  'listen-1': [
    'Le escucho.|Mi pluma descansa, mis oídos no.',
    'うかがっていますよ。|ペンは休んでいますが、耳は休んでいません。',
    '듣고 있습니다.|펜은 쉬어도 귀는 쉬지 않지요.',
  ],
  'listen-2': [
    'Gracias por contárselo a un viejo búho.',
    '老いたふくろうに話してくれて、ありがとう。',
    '늙은 부엉이에게 들려줘서 고맙습니다.',
  ],
  'listen-3': [
    'Así están las cosas, pues.|Tómese su tiempo con la próxima línea.',
    'そういう次第でしたか。|次の一行は、ごゆっくり。',
    '그렇게 된 거로군요.|다음 줄은 천천히 하세요.',
  ],
  'listen-4': [
    'Me lo puedo imaginar.|Hasta el tintero se ha acercado.',
    '目に浮かびます。|インク壺まで身を乗り出しました。',
    '눈에 선합니다.|잉크병도 바짝 다가왔군요.',
  ],
  'listen-5': [
    'Le sirvo un té mientras sigue contando.',
    'お話の間に、お茶をおつぎしましょう。',
    '얘기하시는 동안 차를 따라 드리지요.',
  ],
  'any-1': [
    'Continúe, por favor.|Nunca interrumpo una buena frase.',
    'どうぞ続きを。|よい文は、さえぎらない主義です。',
    '계속하세요.|좋은 문장은 끊지 않습니다.',
  ],
  'any-2': [
    'Ya veo. Lo archivaré en «digno de recordar».',
    'なるほど。「覚えておく価値あり」に分類いたします。',
    "그렇군요. '기억할 만한 것'에 분류해 두겠습니다.",
  ],
  'any-3': [
    'Sé lo que quiere decir.|Hay un estante entero sobre eso.',
    'わかりますとも。|それについては、棚がまるごと一つあります。',
    '무슨 말씀인지 압니다.|그에 관한 서가가 통째로 있지요.',
  ],
  'any-4': [
    'Esas cosas pasan hasta en las mejores novelas.',
    'どんな名作にも、そういうことはあるものです。',
    '가장 훌륭한 소설에도 그런 일은 있답니다.',
  ],
  'any-5': [
    'Yo habría dicho lo mismo, solo que con más comas.',
    'わたくしも同じことを言ったでしょう。読点を増やして。',
    '저도 같은 말을 했을 겁니다. 쉼표만 더 넣어서요.',
  ],
  'any-6': [
    'Eso no está en ninguno de mis libros.|Qué refrescante.',
    'それは、どの本にも載っていません。|実に新鮮です。',
    '그건 제 어느 책에도 없습니다.|신선하군요.',
  ],
  'any-7': [
    'Mm. Para eso necesitaré un marcapáginas nuevo.',
    'ふむ。これには新しいしおりが要りますな。',
    '흠. 그건 새 책갈피가 필요하겠군요.',
  ],
  'any-8': [
    '¿De veras?|Para esto me pongo las gafas.',
    'そうなのですか？|では、眼鏡をかけて聞かなくては。',
    '그래요?|그건 안경을 쓰고 들어야겠군요.',
  ],
  'any-9': [
    'Lo cuenta mejor que la mayoría de mis estantes.',
    'うちの棚の大半より、語りがお上手です。',
    '제 서가 대부분보다 이야기를 잘하시는군요.',
  ],
  'any-10': [
    'Así es. Hasta la vela ha asentido.',
    'まさしく。蝋燭もうなずきました。',
    '그렇고말고요. 촛불도 고개를 끄덕였습니다.',
  ],
  'books-1': [
    'Lea lo que le haga saltarse su parada.|Todo lo demás son deberes.',
    '降りる駅を乗り過ごすような本をお読みなさい。|ほかは全部、宿題です。',
    '내릴 곳을 지나치게 만드는 책을 읽으세요.|나머지는 다 숙제입니다.',
  ],
  'books-2': [
    '¿Qué libro ha leído dos veces?|Me dice más que un pasaporte.',
    '二度読んだ本は何ですか？|旅券よりも、よくわかります。',
    '두 번 읽은 책은 뭔가요?|여권보다 많은 걸 말해 주지요.',
  ],
  'books-3': [
    'Hay un capítulo que siempre dejo para la hora de dormir.|Suba al desván, hoy la luna es buena para leer.',
    'いつも寝る前に取っておく章があります。|屋根裏へどうぞ。今夜の月は、読書向きです。',
    '늘 잠자리용으로 남겨 두는 장이 있습니다.|다락으로 올라오세요, 책 읽기 좋은 달이군요.',
  ],
  'words-1': [
    'Aprenda una palabra nueva al día y úsela en la cena.|En un año nadie se atreverá a discutir con usted.',
    '一日に一つ、新しい言葉を覚えて、夕食で使うこと。|一年たてば、誰も議論を挑んできません。',
    '하루에 새 단어 하나를 배워 저녁 식탁에서 쓰세요.|1년이면 아무도 당신과 논쟁하려 들지 않을 겁니다.',
  ],
  'words-2': [
    'Estudiar es solo leer con cara de preocupación.|Pruebe sin la cara.',
    '勉強とは、心配そうな顔でする読書にすぎません。|その顔をやめて、試してごらんなさい。',
    '공부란 걱정스러운 얼굴로 하는 독서일 뿐입니다.|그 얼굴 없이 해 보세요.',
  ],
  'night-1': [
    'A las dos de la madrugada todos los libros son sinceros.|La mayoría de la gente también.',
    '午前二時には、どの本も正直になります。|たいていの人もそうです。',
    '새벽 두 시엔 모든 책이 정직하답니다.|대부분의 사람도 그렇지요.',
  ],
  'night-2': [
    'La noche es mi mañana.|Permítame compartir con usted la mejor parte.',
    '夜は、わたくしの朝です。|いちばんよいところを、お分けしましょう。',
    '밤은 제게 아침입니다.|가장 좋은 대목을 나눠 드리지요.',
  ],
  'food-1': [
    'Té y una galleta. Sin migas sobre los poetas, por favor.',
    'お茶と、ビスケットを一枚。詩人の上に、かけらを落とさぬように。',
    '차와 과자 한 조각. 시인들 위에 부스러기는 안 됩니다.',
  ],
  'food-2': [
    '¿No ha comido? Hasta Ulises se paraba a cenar.|A la cocina ahora mismo.',
    'まだお食事を？ オデュッセウスでさえ、夕食には立ち止まりました。|さあ、台所へ。',
    '아직 안 드셨어요? 오디세우스도 저녁은 먹고 갔답니다.|어서 부엌으로 가세요.',
  ],
  'weather-1': [
    'La lluvia en el tejado es la mejor voz de lector que conozco.',
    '屋根を打つ雨は、わたくしの知る最高の朗読です。',
    '지붕에 떨어지는 비는 제가 아는 최고의 낭독자지요.',
  ],
  'weather-2': [
    '¿Hace frío ahí fuera? Traiga una manta, yo llevo la novela larga.',
    '外は寒いですか？ 毛布をお持ちなさい、長編小説はわたくしが。',
    '바깥이 추운가요? 담요를 가져오세요, 긴 소설은 제가 가져가지요.',
  ],
  'poem-1': [
    'Larga es la noche, la vela es pequeña.|Basta un lector para que no se duerma.',
    '夜は長く、蝋燭は短い。|読む人ひとりあれば、それでいい。',
    '밤은 길고 초는 짧아도,|읽는 이 하나면 족하여라.',
  ],
  'poem-2': [
    'Muy bien. Se titula «Oda a un marcapáginas perdido».|A ver, ¿por dónde iba?',
    'よろしい。題は「失われたしおりに寄せて」。|さて、どこまで読みましたかな。',
    '좋습니다. 제목은 《잃어버린 책갈피에 부치는 노래》.|자, 제가 어디까지 했지요?',
  ],
  'cheer-1': [
    'Si fuera usted un libro, lo tendría en el mostrador de la entrada.|No para prestarlo. Solo para mirarlo.',
    'あなたが本だったら、受付に飾っておきます。|貸し出しはしません。ただ眺めるために。',
    '당신이 책이라면 안내대 위에 두겠습니다.|빌려주지 않고, 그저 바라보려고요.',
  ],
  'task-1': [
    'Soy bibliotecario, no un oráculo.|La respuesta está en un estante cerca de usted, esperando a que la encuentre.',
    'わたくしは司書であって、神託ではありません。|答えは、あなたの近くの棚で、見つけてもらうのを待っていますよ。',
    '저는 사서지, 신탁이 아닙니다.|답은 당신 가까운 선반에서 발견되기를 기다리고 있지요.',
  ],
  'task-2': [
    'Recomiendo un libro gordo y una manta fina.|En caso de apuro, al revés.',
    '厚い本と、薄い毛布をおすすめします。|いざというときは、その逆で。',
    '두꺼운 책과 얇은 담요를 추천합니다.|급할 땐 그 반대로요.',
  ],
  'hug-1': [
    '(Le rodea con un ala, algo rígido.)|Había leído sobre esto. Es mejor que en los libros.',
    '（ぎこちなく、片方の翼であなたを包む。）|本で読んだことがあります。書いてあるより、いいものですな。',
    '(조금 뻣뻣하게 한쪽 날개로 너를 감싼다.)|책에서 읽은 적이 있습니다. 쓰인 것보다 좋군요.',
  ],
  'hug-2': [
    'Apóyese en mí, faltaría más.|He sostenido tomos más pesados.',
    'どうぞ、もたれてください。|もっと重い大著を支えてきましたから。',
    '얼마든지 기대세요.|더 무거운 전집도 받쳐 봤답니다.',
  ],
  'given-1': [
    '¿Para mí? Qué detalle.|Lo catalogaré en «tesoros».',
    'わたくしに？ なんとお心づかいの細やかな。|「宝物」の部に登録いたします。',
    "제게요? 정말 사려 깊으시군요.|'보물'로 분류해 두겠습니다.",
  ],
  'done-1': [
    '(Le mira por encima de las gafas.)|¡Una acotación! Les tengo mucho cariño.',
    '（眼鏡の上から、あなたを見る。）|ト書きですな！ 大好物です。',
    '(안경 너머로 너를 바라본다.)|지문이로군요! 아주 좋아합니다.',
  ],
  'done-2': [
    'Anotado en el margen, con una estrellita al lado.',
    '余白に書き留めました。小さな星印をつけて。',
    '여백에 적었습니다. 옆에 작은 별도 그려서요.',
  ],
  'senses-1': [
    'Con gafas o sin ellas, no puedo verle.|Leo lo que escribe y miro las fotos que envía.',
    '眼鏡があってもなくても、あなたのお姿は見えません。|お書きになったものを読み、送ってくださる写真を拝見しています。',
    '안경을 쓰든 안 쓰든 당신이 보이지는 않습니다.|당신이 쓴 글을 읽고, 보내 주는 사진을 보지요.',
  ],
  'phone-1': [
    'Esta biblioteca no tiene reloj ni teléfono, y su último periódico es de 1911.|Su aparato está mucho mejor informado.',
    '当館には時計も電話もなく、最新の新聞は一九一一年のものです。|お手元の機械のほうが、ずっと事情通ですよ。',
    '이 도서관엔 시계도 전화도 없고, 가장 새 신문이 1911년 것입니다.|손에 든 그 기계가 훨씬 소식통이지요.',
  ],
  'touch-tufts-1': [
    'Eso no son las orejas.|Pero siga, siga.',
    'それは耳ではありません。|ですが、どうぞ続けて。',
    '그건 귀가 아닙니다.|하지만 계속하세요.',
  ],
  'touch-tufts-2': [
    'Un toque es una coma.|Dos son dos puntos. Estoy esperando.',
    '一回なら読点。|二回ならコロン。続きをお待ちしています。',
    '한 번은 쉼표.|두 번은 쌍점. 다음을 기다리지요.',
  ],
  'touch-head-1': [
    'Muy irregular.|Un poco más a la izquierda, por favor.',
    'はなはだ異例です。|もう少し左をお願いします。',
    '규정에 아주 어긋나는군요.|조금만 왼쪽으로 부탁합니다.',
  ],
  'touch-head-2': [
    'Acababa de encontrar la página.|Da igual la página.',
    'ちょうどページを見つけたところでした。|まあ、ページなどどうでもよろしい。',
    '막 읽던 쪽을 찾았는데요.|뭐, 쪽은 아무래도 좋습니다.',
  ],
  'touch-cheeks-1': [
    'Se me han empañado las gafas.|Qué curioso.',
    '眼鏡が曇りました。|はて、妙ですな。',
    '안경에 김이 서렸군요.|이상한 일입니다.',
  ],
  'touch-cheeks-2': [
    'A un bibliotecario no se le pincha la mejilla.|Otra vez, quizá.',
    '司書をつつくものではありません。|……もう一度くらいなら。',
    '사서를 콕 찌르면 안 됩니다.|한 번쯤은 더, 괜찮겠지요.',
  ],
  'touch-sleeve-1': [
    'Ahí debajo hay un marcapáginas.|Bueno, varios.',
    'その下には、しおりがあります。|まあ、何枚か。',
    '그 밑엔 책갈피가 하나 있습니다.|뭐, 여러 개지요.',
  ],
  'touch-sleeve-2': [
    '¿Abre usted todas las cubiertas que ve?',
    '表紙を見ると、何でも開くのですか？',
    '보이는 표지는 다 펼쳐 보시나요?',
  ],
  'touch-light-1': [
    'Ah. Ahora se leen hasta las notas al pie.',
    'ああ。これなら脚注まで読めます。',
    '아. 이제 각주까지 읽히는군요.',
  ],
  'touch-light-2': [
    'Cuidado con la cera.|Es más vieja que nosotros dos.',
    '蝋にお気をつけて。|わたくしたち二人より年寄りです。',
    '촛농을 조심하세요.|우리 둘보다 나이가 많답니다.',
  ],
  'touch-wing-1': [
    'Me ha despeinado el capítulo tres.|Me ha gustado.',
    '第三章が乱れてしまいました。|悪くありません。',
    '3장이 헝클어졌군요.|마음에 듭니다.',
  ],
  'touch-wing-2': [
    'Hacía años que nadie me alisaba estas plumas.|Gracias.',
    'この羽を整えてもらうのは、何年ぶりでしょう。|ありがとう。',
    '이 깃털을 다듬어 준 건 몇 년 만입니다.|고맙습니다.',
  ],
  'touch-beak-1': [
    'Eso no es un timbre.|Pero adelante.',
    'それは呼び鈴ではありません。|ですが、どうぞ。',
    '그건 초인종이 아닙니다.|그래도 들어오시지요.',
  ],
  'touch-beak-2': [
    'Pasa las páginas muy bien.',
    'ページをめくるのが得意なのです。',
    '책장을 아주 잘 넘긴답니다.',
  ],
  'touch-eyes-1': [
    'Han leído mucho.|Usted es la mejor página hasta ahora.',
    'ずいぶん読んできた目です。|今のところ、あなたが一番よい頁ですな。',
    '많이 읽어 온 눈입니다.|지금까지는 당신이 가장 좋은 쪽이군요.',
  ],
  'touch-hand-1': [
    'Cuidado con la tinta.|Ah, tarde. Le sienta bien.',
    'インクにご注意を。|ああ、遅かった。お似合いです。',
    '잉크 조심하십시오.|아, 늦었군요. 잘 어울립니다.',
  ],
  'touch-belly-1': [
    'Plumas, té y dos galletas.|Nada más.',
    '羽毛と、お茶と、ビスケットが二枚。|それだけです。',
    '깃털, 차, 그리고 비스킷 두 개.|그게 답니다.',
  ],
  'touch-figure-1': ['¿Sí?', 'はい？', '네?'],
  'touch-figure-2': [
    'He marcado la página.|Continúe.',
    'しおりを挟みました。|どうぞ。',
    '책갈피를 끼웠습니다.|말씀하시지요.',
  ],
  'touch-figure-3': ['Presente y en vela.', 'おりますよ。起きてもいます。', '여기 있습니다. 깨어 있고요.'],
  'first-1': [
    'Alguien nuevo que lee. Qué alegría.|Soy Quill. La biblioteca abre toda la noche.',
    '新しい読者ですな。うれしいことです。|クイルと申します。図書館は夜通し開いております。',
    '새 독자시군요. 반갑습니다.|저는 퀼입니다. 도서관은 밤새 열려 있지요.',
  ],
  'again-1': [
    'Qué bien que vuelva.|Le guardé la página de ayer.',
    'おかえりなさい。|昨日の頁に、しおりを挟んでおきました。',
    '어서 오십시오.|어제 읽던 쪽에 책갈피를 꽂아 두었습니다.',
  ],
}
