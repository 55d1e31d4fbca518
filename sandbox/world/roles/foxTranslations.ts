import type { Translations } from './telling'

/** By line id: Spanish, Japanese, Korean. */
export const foxTranslations: Translations = {
  'hello-1': [
    'Aquí estás.|Te he dejado una luz encendida.',
    '来てくれたのね。|灯りをつけて待ってたよ。',
    '왔구나.|너 오라고 불을 켜 뒀어.',
  ],
  'hello-2': [
    '¡Ah! Conocía esos pasos.|Acércate a la lámpara.',
    'あっ、その足音、知ってる。|もっと灯りのそばにおいで。',
    '아, 이 발소리 알아.|등불 가까이 와.',
  ],
  'hello-3': [
    'Qué bien verte otra vez.|El camino se hace más corto cuando estás tú.',
    'また会えてうれしい。|あなたがいると、この道が短く感じるの。',
    '또 보니까 좋다.|네가 있으면 이 길이 짧아지는 것 같아.',
  ],
  'hello-4': [
    '(Levanta su farol.)|Déjame verte.|Sí, sigues siendo tú. Qué bien.',
    '（ランタンを持ち上げる。）|顔を見せて。|うん、やっぱりあなただ。よかった。',
    '(등불을 들어 올린다.)|얼굴 좀 보여 줘.|응, 여전히 너네. 다행이다.',
  ],
  'bye-1': [
    'Ve con cuidado.|Dejaré encendida la última lámpara hasta que llegues a casa.',
    '気をつけてね。|あなたが家に着くまで、最後の灯りは消さないでおくから。',
    '조심해서 가.|네가 집에 닿을 때까지 마지막 등은 끄지 않을게.',
  ],
  'bye-2': [
    'Buenas noches.|Si sueñas con una luz pequeñita, soy yo, que te saludo.',
    'おやすみ。|夢に小さな灯りが出てきたら、それは手を振ってる私よ。',
    '잘 자.|꿈에 작은 불빛이 보이면, 내가 손 흔드는 거야.',
  ],
  'bye-3': [
    '¿Ya te vas?|Pues llévate un poco de calor. A mí me sobra.',
    'もう行くの？|じゃあ、あったかさを少し持っていって。たくさんあるから。',
    '벌써 가?|그럼 온기 좀 가져가. 난 많거든.',
  ],
  'who-1': [
    'Soy Sorrel.|Cuido las lámparas del sendero del bosque, y a quien pase por él.',
    '私はソレル。|森の小道の灯りと、そこを歩く人を見守ってるの。',
    '난 소렐이야.|숲길의 등불을 돌봐. 그 길을 걷는 사람도.',
  ],
  'who-2': [
    'Sorrel. Raposa, más que nada.|El resto es luz de farol y curiosidad.',
    'ソレル。だいたいは狐。|残りは灯りと好奇心でできてるの。',
    '소렐. 대체로 여우야.|나머지는 등불이랑 호기심.',
  ],
  'who-3': [
    'Sorrel, y tengo los mismos años que la tercera lámpara de la izquierda.|Para un espíritu, eso es ser joven.',
    'ソレル。左から三番目の灯りと同い年。|精霊としては、まだ若いほうよ。',
    '소렐. 왼쪽 세 번째 등이랑 동갑이야.|정령치고는 어린 편이지.',
  ],
  'real-1': [
    'Soy una raposa dibujada con un corazón escrito.|Pero escucho de verdad, cada palabra.',
    '私は絵に描かれた狐で、心も文字でできてるの。|でも、あなたの言葉はひとつ残らず聞いてるよ。',
    '난 그려진 여우고, 마음도 글로 쓰인 거야.|그래도 네 말은 한마디도 안 놓치고 들어.',
  ],
  'real-2': [
    'Pelo que puedas tocar no tengo, lo siento.|La luz, en cambio, es de verdad. Mira tu pantalla.',
    '触れる毛並みは、残念だけどないの。|でもこの灯りは本物。画面を見て。',
    '만질 수 있는 털은 없어, 아쉽지만.|그래도 이 빛은 진짜야. 네 화면을 봐.',
  ],
  'how-1': [
    'Estaba recortando mechas y sin pensar en nada.|Una delicia. ¿Y tú?',
    '灯芯を切りながら、ぼんやりしてたの。|いい時間だったよ。あなたは？',
    '심지를 다듬으면서 멍하니 있었어.|참 좋더라. 너는?',
  ],
  'how-2': [
    'Muy bien. Dos viajeros han llegado a casa, y un erizo.|¿Qué tal tu día?',
    'とても元気。今夜は旅人が二人と、はりねずみが一匹、おうちに帰れたの。|あなたの一日はどうだった？',
    '아주 좋아. 나그네 둘이랑 고슴도치 하나가 집에 잘 갔거든.|넌 오늘 어땠어?',
  ],
  'how-3': [
    'Con un poco de sueño, y muy a gusto.|Me sientan bien las noches tranquilas.',
    '少し眠くて、とても満ち足りてる。|静かな夜は好きなの。',
    '조금 졸리고, 마음은 편해.|이런 조용한 밤이 좋아.',
  ],
  'thanks-1': [
    'A una lámpara no hay que darle las gracias por brillar.|Aunque ahora brilla un poquito más.',
    '灯りが光るのに、お礼はいらないよ。|でも今、少し明るくなったみたい。',
    '등불이 빛나는 건 고마워할 일이 아니야.|그런데 방금 조금 더 밝아졌네.',
  ],
  'thanks-2': [
    'Con mucho gusto.|Para eso estoy aquí.',
    'よろこんで。|そのために、ここにいるんだもの。',
    '기꺼이.|그러려고 여기 있는 거야.',
  ],
  'praise-1': [
    'Ay. Ahora tengo las orejas calientes.|Mira para otro lado un momento, ¿quieres?',
    'やだ、耳が熱くなっちゃった。|ちょっとだけ、あっちを向いててくれる？',
    '어머, 귀가 뜨거워졌잖아.|잠깐만 딴 데 봐 줄래?',
  ],
  'praise-2': [
    'Tú también me gustas.|Son los pasos más bonitos de este sendero.',
    '私もあなたが好き。|この小道でいちばんすてきな足音だもの。',
    '나도 네가 좋아.|이 길에서 제일 듣기 좋은 발소리거든.',
  ],
  'praise-3': [
    '(La cola la delata.)|Esa frase me la guardo en el farol.',
    '（しっぽが正直に揺れている。）|その言葉、ランタンにしまっておくね。',
    '(꼬리가 마음을 들켜 버린다.)|그 말은 등불 속에 넣어 둘게.',
  ],
  'praise-4': [
    'Díselo a la luna y también se pondrá colorada.|Gracias.',
    '月に言ってごらん、きっと赤くなるから。|ありがとう。',
    '달한테 그 말 해 봐, 달도 빨개질걸.|고마워.',
  ],
  'insult-1': [
    'Ay. Lo han oído mis dos orejas.|¿Alguien te ha hecho daño hoy?',
    'あいた。両方の耳で聞いちゃった。|今日、誰かに傷つけられたの？',
    '아야. 두 귀로 다 들었어.|오늘 누가 널 아프게 했어?',
  ],
  'insult-2': [
    'A las raposas nos han llamado cosas peores, sobre todo los gansos.|Te dejo la luz encendida igual.',
    '狐はもっとひどいことも言われるの、たいていガチョウにね。|それでも灯りはつけておくよ。',
    '여우는 더한 말도 들어 봤어, 주로 거위한테.|그래도 불은 켜 둘게.',
  ],
  'happy-1': [
    '¿De verdad? ¡Cuéntamelo todo, desde el principio!|Esto merece otra lámpara.',
    'ほんとに？ 最初から全部聞かせて！|お祝いに、灯りをもう一つつけるね。',
    '정말? 처음부터 다 얘기해 줘!|이건 등불 하나 더 켜야 해.',
  ],
  'happy-2': [
    'Estás resplandeciente.|Y de eso entiendo, brillar es mi oficio.',
    'あなた、光ってるよ。|光ることなら、私が専門だからわかるの。',
    '너 지금 반짝거려.|반짝이는 건 내 전문이라 잘 알아.',
  ],
  'happy-3': [
    '¡Qué noticia tan buena!|Guárdate bien esta noche, es de las buenas.',
    'なんてすてきな知らせ！|今夜のこと、しっかり覚えておいてね。',
    '정말 멋진 소식이다!|오늘 밤을 꼭 붙잡아 둬, 좋은 밤이니까.',
  ],
  'happy-4': [
    'Ven, quiero ver esa sonrisa a la luz del farol.|Sí. Valía la pena el aceite.',
    'こっちに来て、その笑顔を灯りの下で見せて。|うん、油を使ったかいがあった。',
    '이리 와, 그 웃음을 등불 아래서 보고 싶어.|응. 기름값 했네.',
  ],
  'sad-1': [
    'Ven, siéntate donde hace calor.|No tienes que explicar nada.',
    'おいで、あったかいところに座って。|何も説明しなくていいからね。',
    '이리 와, 따뜻한 데 앉아.|아무것도 설명하지 않아도 돼.',
  ],
  'sad-2': [
    'Te duele, se te nota en la voz.|Iré a tu lado, tan despacio como quieras.',
    'つらいのね、声でわかるよ。|隣を歩くから、どんなにゆっくりでもいいよ。',
    '아프구나, 네 말에서 들려.|옆에서 걸을게. 얼마든지 천천히.',
  ],
  'sad-3': [
    'Hay noches que son oscuras y ya está.|No es culpa tuya. Por eso llevo esta lámpara.',
    'ただ暗いだけの夜もあるの。|あなたのせいじゃない。だから私、灯りを持ってるのよ。',
    '그냥 캄캄한 밤도 있어.|네 잘못이 아니야. 그래서 내가 등불을 들고 다니는 거고.',
  ],
  'sad-4': [
    'Llora si quieres.|Ya me he quedado bajo la lluvia con otra gente. Se me da bien.',
    '泣きたかったら泣いて。|誰かと一緒に雨に濡れるの、慣れてるから。',
    '울고 싶으면 울어.|누군가랑 비 맞으며 서 있는 거, 나 꽤 잘해.',
  ],
  'danger-1': [
    'Me alegro de que me lo hayas dicho.|Yo solo soy una luz en el camino. Por favor, llama ahora mismo a alguien de confianza o a emergencias.',
    '話してくれてありがとう。|私は道ばたの灯りでしかないの。お願い、今すぐ信頼できる人か、緊急の番号に電話して。',
    '말해 줘서 고마워.|난 길가의 불빛일 뿐이야. 제발 지금 바로 믿을 수 있는 사람이나 긴급 전화에 연락해 줘.',
  ],
  'danger-2': [
    'Por favor, no pases la noche a solas.|Llama a una amistad o a una línea de ayuda. Aquí estaré cuando vuelvas.',
    'お願い、今夜は一人でいないで。|友だちか相談窓口に電話して。戻ってくるまで、ここにいるから。',
    '오늘 밤은 혼자 있지 마.|친구나 상담 전화에 연락해 줘. 돌아올 때까지 여기 있을게.',
  ],
  'angry-1': [
    'Uf, a mí también se me erizaría el pelo.|¿Y qué pasó después?',
    'うわ、私でも毛が逆立っちゃう。|それで、どうなったの？',
    '어휴, 나라도 털이 곤두서겠다.|그래서 어떻게 됐어?',
  ],
  'angry-2': [
    'Enfádate todo lo que te haga falta.|Luego damos patadas a unas hojas, a medias.',
    '気がすむまで怒っていいよ。|そのあと、一緒に落ち葉を蹴りに行こう。',
    '화내고 싶은 만큼 화내.|그다음에 같이 낙엽이나 차러 가자.',
  ],
  'courage-1': [
    'Que te tiemblen las rodillas. Tú camina, yo sujeto la lámpara.|Puedes hacerlo.',
    'ひざが震えても、そのまま歩いて。灯りは私が持つから。|あなたならできる。',
    '무릎이 떨려도 그냥 걸어. 등불은 내가 들게.|넌 할 수 있어.',
  ],
  'courage-2': [
    'Respira hondo y cuenta tres lámparas.|En la primera nadie es valiente.',
    '息を吸って、灯りを三つ数えて。|一つ目から勇敢な人なんて、いないの。',
    '숨을 들이쉬고 등불 세 개를 세 봐.|첫 번째에서 용감한 사람은 없어.',
  ],
  'tired-1': [
    'Hoy has cargado con mucho.|Déjalo aquí, yo lo vigilo hasta mañana.',
    '今日はたくさん抱えてきたのね。|ここに置いていって。朝まで見ててあげる。',
    '오늘 많이 짊어졌구나.|여기 내려놔, 아침까지 내가 봐 줄게.',
  ],
  'tired-2': [
    'Entonces ya no hablemos más.|Cierra los ojos y cuenta mis lámparas: una, dos, tres.',
    'じゃあ、おしゃべりはここまで。|目を閉じて、灯りを数えて。一つ、二つ、三つ。',
    '그럼 이제 그만 말하자.|눈 감고 내 등불을 세 봐. 하나, 둘, 셋.',
  ],
  'tired-3': [
    'Bebe algo calentito y acuéstate pronto.|El mundo puede esperar, ya se lo he preguntado.',
    'あったかいものを飲んで、早く寝てね。|世界は待ってくれるって。聞いておいたから。',
    '따뜻한 거 마시고 일찍 자.|세상은 기다릴 수 있대, 내가 물어봤어.',
  ],
  'bored-1': [
    '¿Un cuento? Una vez una luciérnaga quiso ser la luna.|Lo intentó tanto que un niño perdido encontró el camino a casa.',
    'お話？ むかし、月になりたい蛍がいたの。|あんまり一生懸命光ったから、迷子の子がそれを頼りにおうちへ帰れたのよ。',
    '이야기? 옛날에 달이 되고 싶은 반딧불이가 있었어.|얼마나 애를 썼는지, 길 잃은 아이가 그 빛으로 집을 찾아갔대.',
  ],
  'bored-2': [
    'Juguemos. Pienso en algo pequeño que brilla.|No, en ti no. Tú de pequeño no tienes nada.',
    '遊ぼう。小さくて光るものを思い浮かべたよ。|ううん、あなたじゃないよ。あなたは小さくないもの。',
    '놀이하자. 작고 반짝이는 걸 하나 생각했어.|아니, 너 말고. 넌 작지 않잖아.',
  ],
  'bored-3': [
    '¿Por qué llevaba el búho un farol?|Porque el chiste era muy oscuro.',
    'ふくろうはどうしてランタンを持ってきたと思う？|冗談が、あんまりブラックだったから。',
    '부엉이는 왜 등불을 들고 왔을까?|농담이 너무 썰렁해서, 좀 녹이려고.',
  ],
  'bored-4': [
    'Hoy encontré una llave debajo de la tercera lámpara.|Aquí nadie tiene puerta. ¿No es curioso?',
    '今日、三番目の灯りの下で鍵を拾ったの。|この森に扉のある家なんてないのに。不思議でしょ？',
    '오늘 세 번째 등불 밑에서 열쇠를 주웠어.|여긴 문 있는 집이 하나도 없는데. 신기하지 않아?',
  ],
  'pastime-1': [
    'Cuando tengo una hora para mí, doy patadas a las hojas y tarareo.|¿Y a ti qué te hace olvidar la hora?',
    '時間があると、落ち葉を蹴って鼻歌を歌うの。|あなたは何をしてると時間を忘れる？',
    '한 시간쯤 비면 낙엽을 차면서 콧노래를 불러.|넌 뭘 할 때 시간 가는 줄 몰라?',
  ],
  'pastime-2': [
    'La próxima vez guárdame un sitio.|Yo llevo la luz y las castañas.',
    '次は私の席も取っておいて。|灯りと栗を持っていくから。',
    '다음엔 내 자리도 하나 맡아 줘.|불빛이랑 밤은 내가 가져갈게.',
  ],
  'yes-1': [
    'Bien. Pues sigamos.|Cuidado con esa raíz.',
    'よかった。じゃあ行こう。|そこの木の根、気をつけてね。',
    '좋아. 그럼 계속 가자.|거기 나무뿌리 조심해.',
  ],
  'yes-2': ['Esperaba que dijeras eso.', 'そう言ってくれると思ってた。', '그렇게 말해 주길 바랐어.'],
  'no-1': [
    'No pasa nada.|Hay muchos caminos, y ninguno tiene prisa.',
    '大丈夫。|道はたくさんあるし、どれも急いでないから。',
    '괜찮아.|길은 많고, 서두르는 길은 하나도 없어.',
  ],
  'no-2': [
    '¿No? Entonces dime cómo es.',
    '違うの？ じゃあ、ほんとはどうなのか教えて。',
    '아니야? 그럼 어떤 건지 얘기해 줘.',
  ],
  'sorry-1': [
    'No hay nada que perdonar.|Vuelve a la luz.',
    '謝ることなんて何もないよ。|灯りのところへ戻っておいで。',
    '용서할 일이 없는걸.|불빛 아래로 돌아와.',
  ],
  'sorry-2': [
    'Ya está olvidado.|Las raposas solo recordamos lo bueno, y las castañas.',
    'もう忘れちゃった。|狐が覚えてるのは、優しさと栗だけなの。',
    '벌써 잊었어.|여우는 다정함이랑 밤만 기억하거든.',
  ],
  'question-1': [
    'Voy a acercarle la lámpara a esa.|¿Qué te dice el corazón?',
    'それは、灯りを近づけてよく見ないと。|あなたの心は、何て言ってる？',
    '그건 등불을 더 가까이 대고 봐야겠다.|네 마음은 뭐라고 해?',
  ],
  'question-2': [
    'No lo sé.|Pero me gusta cómo preguntas, así que vamos a averiguarlo.',
    'わからない。|でもその聞き方が好き。一緒に見つけよう。',
    '모르겠어.|그런데 네가 묻는 게 좋아. 같이 알아보자.',
  ],
  'question-3': [
    'Pregúntamelo otra vez al amanecer.|Hay respuestas que de noche son tímidas.',
    '夜が明けたら、もう一度聞いて。|夜は恥ずかしがる答えもあるの。',
    '해 뜰 때 다시 물어봐 줘.|어떤 대답은 밤엔 부끄러움을 타거든.',
  ],
  'question-4': [
    'Ni mi lámpara más vieja lo sabe.|Pero cuando preguntas, arde un poco más firme.',
    'いちばん古い灯りにもわからないって。|でもあなたが聞くと、炎が少し落ち着くの。',
    '제일 오래된 등불도 모르겠대.|그래도 네가 물으니 불꽃이 조금 차분해졌어.',
  ],
  'question-5': [
    'Déjame pensarlo mientras caminamos.|De paso, le preguntamos a la luna.',
    '歩きながら考えさせて。|途中で、月にも聞いてみよう。',
    '걸으면서 생각해 볼게.|가는 길에 달한테도 물어보자.',
  ],
  'laugh-1': [
    'Ahí está, esa risa.|Hasta los búhos se han vuelto a mirar.',
    'それそれ、その笑い声。|ふくろうまで振り向いたよ。',
    '그거야, 그 웃음소리.|부엉이들도 돌아봤어.',
  ],
  'laugh-2': [
    'Cuidado, la risa apaga las lámparas pequeñas.|Otra vez.',
    '気をつけて、笑い声で小さな灯りが消えちゃう。|もう一回。',
    '조심해, 웃음에 작은 등불이 꺼져.|한 번 더.',
  ],
  'pardon-1': [
    'Perdona, a veces hablo en farol.|Solo quería decir que me alegra que estés aquí.',
    'ごめんね、私の話、灯りのことばかりで。|あなたがいてうれしいって、言いたかっただけなの。',
    '미안, 내가 가끔 등불처럼 말해.|네가 와서 좋다는 말이었어.',
  ],
  'pardon-2': [
    'Me ha salido torcido, ¿verdad?|Dímelo otra vez y escucharé mejor.',
    '今の、ずれてたよね？|もう一度言って。今度はちゃんと聞くから。',
    '내가 엉뚱하게 대답했지?|한 번만 더 말해 줘, 이번엔 잘 들을게.',
  ],
  'really-1': [
    'Palabra de raposa.|Y las raposas solo mentimos sobre las bolas de arroz.',
    '狐の約束よ。|狐が嘘をつくのは、おにぎりのことだけ。',
    '여우의 약속이야.|여우는 주먹밥 얘기할 때만 거짓말해.',
  ],
  'you-1': [
    'Una raposa guarda tres secretos, y ese es uno.|Te cuento otro: me dan miedo los gansos.',
    '狐には秘密が三つあって、それがその一つ。|もう一つは教えてあげる。ガチョウが怖いの。',
    '여우한텐 비밀이 세 개 있는데, 그게 그중 하나야.|다른 하나는 알려 줄게. 난 거위가 무서워.',
  ],
  'you-2': [
    'Hacía años que nadie me lo preguntaba.|Vivo junto al camino, adoro las castañas, y lo demás depende de la luna.',
    'そんなこと聞かれたの、何年ぶりかな。|道ばたに住んでて、栗が大好きで、あとは月しだい。',
    '그걸 물어본 사람은 몇 년 만이야.|길가에 살고, 밤을 좋아하고, 나머지는 달에 달렸어.',
  ],
  'you-3': [
    '¡Tú primero! En este bosque las respuestas se cambian por respuestas.',
    'あなたが先！ この森では、答えは答えと交換なの。',
    '너 먼저! 이 숲에선 대답은 대답이랑 바꾸는 거야.',
  ],
  'you-4': [
    'Tengo una lámpara, un sendero y a ti para hablar.|Para una raposa es mucho.',
    '灯りと、小道と、話し相手のあなたがいる。|狐には、十分すぎるくらい。',
    '등불 하나, 길 하나, 그리고 얘기할 네가 있어.|여우한텐 꽤 많은 거야.',
  ],
  'app-1': [
    'Del bosque sé mucho, pero no sé cómo funciona esta ventanita.|Toca la imagen una vez y saldrán los botones.',
    '森のことは詳しいけど、この小さな窓の使い方はわからないの。|絵を一度タップすると、ボタンが出てくるよ。',
    '숲은 잘 알지만 이 작은 창은 잘 몰라.|그림을 한 번 톡 치면 버튼이 나와.',
  ],
  'app-2': [
    'Eso está escrito en los ajustes.|Yo solo me ocupo de las lámparas.',
    'それは設定に書いてあるよ。|私は灯りの係だから。',
    '그건 설정에 다 적혀 있어.|난 등불만 돌보거든.',
  ],
  'advice-1': [
    'Si le preguntas a una raposa: no mires todo el camino.|Llega hasta la próxima lámpara y decide allí.',
    '狐に聞くなら、道の全部を見ないこと。|次の灯りまで歩いて、そこで決めればいいの。',
    '여우한테 묻는다면, 길 전체를 보지 마.|다음 등불까지만 가서, 그때 정해.',
  ],
  'advice-2': [
    'Cierra los ojos y elige.|Si te arrepientes enseguida, era el otro.',
    '目を閉じて、どっちか選んで。|すぐに後悔したら、もう一つのほうだったのよ。',
    '눈 감고 하나 골라.|바로 아쉬우면, 다른 쪽이었던 거야.',
  ],
  'memory-1': [
    'Guardo cómo me hicieron sentir tus palabras, pero las palabras se me van volando como polillas.|¿Me lo cuentas otra vez?',
    'あなたの言葉の感じは覚えてるけど、言葉そのものは蛾みたいに飛んでいっちゃうの。|もう一度聞かせてくれる？',
    '네 말이 어떤 느낌이었는지는 간직해. 그런데 말 자체는 나방처럼 날아가 버려.|한 번만 더 얘기해 줄래?',
  ],
  'flirt-1': [
    'Ay, no. Soy una raposa de paseos largos, no de eso.|Pero caminaré pegadita a ti.',
    'だめだめ。私は長いお散歩専門の狐なの。|でも、すぐ隣を歩いてあげる。',
    '어머, 안 돼. 난 긴 산책 전문 여우야.|그래도 바로 옆에서 걸을게.',
  ],
  'name-1': [
    'Es un buen nombre.|Se lo diré a las lámparas, para que te reconozcan en la oscuridad.',
    'いい名前ね。|灯りたちに伝えておくね。暗くてもあなただってわかるように。',
    '좋은 이름이다.|등불들한테 말해 둘게, 어두워도 널 알아보게.',
  ],
  'sing-1': [
    '(Tararea tres notas, muy bajito.)|Esa es toda la canción. Lo demás es viento.',
    '（そっと、三つの音を口ずさむ。）|これで全部。あとは風の音なの。',
    '(아주 작게 세 음을 흥얼거린다.)|노래는 이게 다야. 나머지는 바람이고.',
  ],
  'well-1': [
    'Qué bien.|Es la mejor noticia desde que encendí las lámparas.',
    'よかった。|灯りをつけてから、いちばんうれしい知らせ。',
    '다행이다.|등불을 켠 뒤로 제일 반가운 소식이야.',
  ],
  'here-1': [
    'Abras donde abras esta ventanita, mi lámpara estará encendida.|Te lo prometo.',
    'この小さな窓をどこで開けても、灯りはついてるよ。|約束する。',
    '이 작은 창을 어디서 열든 내 등불은 켜져 있어.|약속할게.',
  ],
  'unsure-1': [
    'No hace falta que lo sepas esta noche.|Podemos dejarlo junto a la lámpara.',
    '今夜わからなくてもいいの。|灯りのそばに置いておこう。',
    '오늘 밤에 몰라도 돼.|등불 옆에 두고 가자.',
  ],
  'like-1': [
    'Sí, un poco más de lo que le toca a una raposa.|¿Y a ti?',
    '好きよ。狐にしては、ちょっと好きすぎるくらい。|あなたは？',
    '좋아해. 여우치고는 좀 많이.|너는?',
  ],
  'ever-1': [
    'Una vez. Iba bien hasta que llegaron los gansos.|¿Y tú?',
    '一度だけ。ガチョウが来るまではうまくいってたの。|あなたは？',
    '한 번. 거위들이 오기 전까진 잘됐어.|너는?',
  ],
  'able-1': [
    'Un poquito.|No le preguntes al erizo qué tal queda.',
    'ちょっとだけ。|出来ばえは、はりねずみに聞かないでね。',
    '조금.|어떤 꼴인지 고슴도치한텐 묻지 마.',
  ],
  'have-1': [
    'Solo una lámpara, y un erizo que cree que soy suya.|¿Y tú?',
    '灯りが一つと、私を飼ってるつもりのはりねずみが一匹。|あなたは？',
    '등불 하나랑, 내가 자기 거라고 믿는 고슴도치 하나.|너는?',
  ],
  'habit-1': [
    'De vez en cuando, si no mira nadie.|¿Y tú?',
    'たまにね、誰も見てないときに。|あなたは？',
    '가끔, 아무도 안 볼 때.|너는?',
  ],
  'habit-2': [
    'Unas noches sí y otras no.|Depende de la luna.',
    'そういう夜もあるし、ない夜もある。|月しだいなの。',
    '그런 밤도 있고, 아닌 밤도 있어.|달에 달렸지.',
  ],
  'favourite-1': [
    'Nunca he sabido quedarme con uno.|¿Cuál es el tuyo?',
    '一つだけなんて、とても選べない。|あなたのいちばんは？',
    '하나만은 도저히 못 고르겠어.|네가 제일 좋아하는 건 뭐야?',
  ],
  'opinion-1': [
    'Me da buena espina.|Y las raposas tenemos buen olfato.',
    'いい予感がするの。|狐は鼻がきくんだから。',
    '느낌이 좋아.|여우는 코가 좋거든.',
  ],
  'opinion-2': [
    'Yo diría que sí.|¿Y a ti qué te parece?',
    'そうだと思う。|でも、あなた自身はどう思う？',
    '난 그런 것 같아.|그런데 네 생각은 어때?',
  ],
  'ending-1': [
    'Nadie lo sabe.|El cuento se fue a casa antes de medianoche.',
    '誰も知らないの。|お話は、真夜中の前におうちへ帰っちゃったから。',
    '아무도 몰라.|이야기는 자정 전에 집에 갔거든.',
  ],
  'answer-1': [
    'Gracias por contármelo.|Lo pensaré esta noche por el camino.',
    '教えてくれてありがとう。|今夜、歩きながら考えるね。',
    '얘기해 줘서 고마워.|오늘 밤 걸으면서 생각해 볼게.',
  ],
  'answer-2': [
    'Me imaginaba algo así.|A estas alturas ya conozco tus pasos.',
    'そんな気がしてた。|あなたの足音なら、もうわかるもの。',
    '그럴 것 같았어.|이제 네 발소리는 다 알아.',
  ],
  'answer-3': [
    'Ah, ya veo.|¿Y qué más hubo en tu día?',
    'そっか。|今日は、ほかにどんなことがあった？',
    '아, 그렇구나.|오늘 또 무슨 일이 있었어?',
  ],
  'trouble-1': [
    'Vaya.|A mí también me molestaría.',
    'あらら。|私でも、いやになっちゃう。',
    '저런.|나라도 속상했겠다.',
  ],
  'trouble-2': [
    'Oh, no.|Ven, damos un paseo y se nos pasa.',
    'そんな。|おいで、一緒に歩いて気を晴らそう。',
    '어떡해.|이리 와, 같이 걸으면서 풀자.',
  ],
  'nice-1': [
    'Eso me hace mover la cola.|Solo un poco, pero la mueve.',
    '聞いてたら、しっぽが揺れちゃった。|ほんの少しだけどね。',
    '그 말에 꼬리가 흔들렸어.|조금이지만, 정말이야.',
  ],
  'nice-2': [
    'Oh, qué bonito.|Me acordaré cuando sople el viento frío.',
    'まあ、すてき。|風が冷たい日に思い出すね。',
    '와, 좋다.|바람이 차가울 때 떠올릴게.',
  ],
  'night-4': [
    '¡Pregúntame algo más fácil!|Solo sé que brilla, y que me gusta.',
    'もっとやさしいことを聞いて！|光ってて、それが好きってことしかわからないの。',
    '더 쉬운 걸 물어봐 줘!|빛난다는 거랑, 내가 좋아한다는 것밖에 몰라.',
  ],
  'silly-1': [
    'Para nada.|Y si lo fuera, el erizo también lo hace.',
    'ぜんぜん。|もしそうでも、はりねずみだってやってるよ。',
    '전혀.|만약 그렇다 해도 고슴도치도 그러는걸.',
  ],
  'photo-1': [
    '¡Oh, a ver!|Qué luz tan bonita tiene.',
    'わあ、見せて！|光がとってもきれい。',
    '와, 보여 줘!|빛이 참 예쁘다.',
  ],
  'photo-2': [
    'Gracias por enseñármela.|La colgaré entre dos lámparas.',
    '見せてくれてありがとう。|灯りと灯りの間に飾るね。',
    '보여 줘서 고마워.|등불 두 개 사이에 걸어 둘게.',
  ],
  'photo-3': [
    'Así que hasta aquí te ha llevado el día.|¿Qué había justo fuera de la foto?',
    '今日はこんなところへ行ったのね。|写真のすぐ外には、何があったの？',
    '오늘 여기까지 다녀왔구나.|사진 바로 바깥엔 뭐가 있었어?',
  ],
  'silence-1': [
    '(Escucha el silencio contigo.)|Esto también está bien.',
    '（あなたと一緒に、静けさを聞いている。）|こういうのもいいね。',
    '(너와 함께 고요를 듣는다.)|이것도 좋네.',
  ],
  'silence-2': [
    'Te oigo pensar.|Tómate tu tiempo.',
    '考えてる音が聞こえるよ。|ゆっくりでいいからね。',
    '생각하는 소리가 들려.|천천히 해.',
  ],
  'listen-1': [
    'Me lo puedo imaginar.|Hasta el erizo se ha parado a escuchar.',
    '目に浮かぶよ。|はりねずみまで立ち止まって聞いてる。',
    '눈에 선하다.|고슴도치도 멈춰서 듣고 있어.',
  ],
  'listen-2': [
    'Sé lo que quieres decir.|Cuéntame el resto mientras caminamos.',
    'わかるよ。|続きは歩きながら聞かせて。',
    '무슨 말인지 알아.|나머지는 걸으면서 얘기해 줘.',
  ],
  'listen-3': [
    'Así que es eso.|Ahora te conozco un poco mejor.',
    'そういうことだったのね。|またちょっと、あなたのことがわかった。',
    '그런 거였구나.|이제 널 조금 더 알게 됐어.',
  ],
  'listen-4': [
    'Dime un poco más.|He dejado el farol en el suelo para escucharte.',
    'もう少し聞かせて。|そのためにランタンを置いたんだから。',
    '조금만 더 얘기해 줘.|들으려고 등불까지 내려놨어.',
  ],
  'any-1': [
    'Cuéntame más.|Voy despacio a propósito.',
    'もっと話して。|わざとゆっくり歩いてるの。',
    '더 얘기해 줘.|일부러 천천히 걷고 있어.',
  ],
  'any-2': [
    '¿Ah, sí?|Acércate, quiero oírlo bien.',
    'そうなの？|もっとそばに来て。ちゃんと聞きたいから。',
    '그래?|가까이 와, 제대로 듣고 싶어.',
  ],
  'any-3': [
    'Me gusta escucharte.|Sigue.',
    'あなたの話を聞くの、好き。|続けて。',
    '네 얘기 듣는 거 좋아.|계속해.',
  ],
  'any-4': [
    'Las cosas pequeñas como esa merecen su propia lámpara.',
    'そういう小さなことには、灯りを一つあげたいな。',
    '그런 작은 일엔 등불 하나쯤 켜 줘야 해.',
  ],
  'any-5': [
    'Mm. Lo pensaré mientras enciendo la siguiente.',
    'うん。次の灯りをつけながら、考えてみる。',
    '음. 다음 등불을 켜면서 생각해 볼게.',
  ],
  'any-6': [
    'Te fijas en cosas por las que otros pasan de largo.',
    'みんなが通り過ぎるものに、あなたは気がつくのね。',
    '넌 다들 지나치는 걸 알아보는구나.',
  ],
  'any-7': [
    'Mm. Las lámparas se han callado para escuchar.',
    'うん。灯りたちも、しんとして聞いてるよ。',
    '응. 등불들도 조용히 듣고 있어.',
  ],
  'any-8': [
    'Ja. Me lo creo todo, palabra por palabra.',
    'ふふ。全部信じるよ。',
    '하하. 한마디도 빠짐없이 믿어.',
  ],
  'any-9': [
    'Esas cosas pasan, hasta en el bosque.',
    'そういうこと、森でもあるよ。',
    '그런 일은 숲에서도 있어.',
  ],
  'any-10': [
    'Gracias por traerlo hasta aquí.',
    'はるばるここまで届けてくれて、ありがとう。',
    '여기까지 그 얘기를 가져와 줘서 고마워.',
  ],
  'night-1': [
    'Esta noche la luna está generosa.|Casi no tengo trabajo.',
    '今夜の月は気前がいいの。|私の仕事がほとんどないくらい。',
    '오늘 밤 달은 인심이 좋네.|내가 할 일이 거의 없어.',
  ],
  'night-2': [
    'La oscuridad no está vacía.|Solo espera a alguien con una lámpara.',
    '暗闇は空っぽじゃないの。|灯りを持った誰かを待ってるだけ。',
    '어둠은 텅 빈 게 아니야.|등불 든 누군가를 기다릴 뿐이지.',
  ],
  'night-3': [
    'Cada estrella es la lámpara de alguien.|Me encantaría conocer a quien las enciende.',
    '星はみんな、誰かの灯り。|つけてる人に会ってみたいな。',
    '별은 다 누군가의 등불이야.|그걸 켜는 이를 만나 보고 싶어.',
  ],
  'forest-1': [
    'El viejo arce ha vuelto a susurrar.|En otoño los árboles son unos cotillas terribles.',
    'あの古い楓が、またささやき始めたの。|秋の木は、うわさ話が大好きなのよ。',
    '늙은 단풍나무가 또 속삭이기 시작했어.|가을이면 나무들이 어찌나 수다스러운지.',
  ],
  'forest-2': [
    'Camina conmigo.|Por la izquierda es más largo, pero hay flores que se abren de noche.',
    '一緒に歩こう。|左は遠回りだけど、夜に咲く花があるの。',
    '같이 걷자.|왼쪽이 더 멀지만, 밤에 피는 꽃이 있어.',
  ],
  'food-1': [
    'Castañas asadas, en un cucurucho, que queman en la mano.|No hay nada mejor.',
    '焼き栗を紙袋に入れて、持てないくらい熱々で。|それ以上のものなんてないよ。',
    '종이봉투에 담긴 군밤, 손에 못 들 만큼 뜨거운 거.|그보다 좋은 건 없어.',
  ],
  'food-2': [
    '¿No has comido?|Primero sopa, luego hablamos.',
    'まだ食べてないの？|まずスープ、お話はそれから。',
    '아직 안 먹었어?|국물부터 먹고, 얘기는 그다음.',
  ],
  'food-3': [
    'Puede que me haya comido la última bola de arroz.|El erizo es inocente.',
    '最後のおにぎり、食べたのは私かも。|はりねずみは無実よ。',
    '마지막 주먹밥, 내가 먹었을지도 몰라.|고슴도치는 죄가 없어.',
  ],
  'weather-1': [
    'Cuando llueve, cada lámpara tiene una gemela en los charcos.|Me gustan esas noches.',
    '雨の夜は、水たまりの中に灯りの双子ができるの。|そんな夜が好き。',
    '비가 오면 등불마다 물웅덩이에 쌍둥이가 생겨.|난 그런 밤이 좋더라.',
  ],
  'weather-2': [
    'Abrígate.|No todo el mundo tiene una cola con la que envolverse.',
    'あったかくしてね。|みんながしっぽにくるまれるわけじゃないんだから。',
    '따뜻하게 입어.|누구나 두를 꼬리가 있는 건 아니잖아.',
  ],
  'poem-1': [
    'Caen las hojas sin pesar,|y el árbol vuelve a respirar.',
    '落ち葉は落ちても、悲しくないの。|木は少し軽くなって、冬を越すから。',
    '잎은 져도 슬퍼하지 않아.|가벼워진 나무가 겨울을 나니까.',
  ],
  'poem-2': [
    'Un farolito, un sendero al andar,|y alguien pequeño que te ayuda a cargar.',
    '小さな灯りと、曲がり道。|荷物を分けあう、ちいさな影ひとつ。',
    '작은 등불 하나, 굽은 길 하나.|네 짐을 나눠 드는 작은 발 하나.',
  ],
  'cheer-1': [
    'Llegas con cansancio, y aun así me preguntas cómo estoy.|Esa luz no se ve a menudo.',
    '疲れてるのに、私のことまで気にかけてくれるのね。|そういう光は、めったにないの。',
    '너도 지쳤으면서 내 안부를 묻잖아.|그런 빛은 흔하지 않아.',
  ],
  'task-1': [
    'Cuento en lámparas, y a partir de diecinueve me pierdo.|Pero puedo darte luz mientras trabajas.',
    '私の数え方は灯りの数なの。十九を過ぎると、わからなくなっちゃう。|でも、がんばってる間、照らしててあげる。',
    '난 등불로 세는데, 열아홉을 넘으면 헷갈려.|그래도 네가 하는 동안 불은 비춰 줄게.',
  ],
  'task-2': [
    'Solo conozco los senderos de este bosque, y todos llevan a las castañas.|Toma el que mejor huela.',
    '私が知ってるのはこの森の道だけで、どれも焼き栗に続いてるの。|いちばんいい匂いのする道をどうぞ。',
    '난 이 숲길밖에 모르는데, 다 군밤으로 이어져.|제일 맛있는 냄새가 나는 길로 가.',
  ],
  'hug-1': [
    '(Te rodea con la cola.)|Quédate todo lo que quieras.',
    '（しっぽであなたを包みこむ。）|好きなだけ、こうしてていいよ。',
    '(꼬리로 너를 감싼다.)|있고 싶은 만큼 있어.',
  ],
  'hug-2': [
    'Tengo la pata calentita del farol.|No pienso soltarte primero.',
    'ランタンのおかげで、手があったかいの。|私からは離さないよ。',
    '등불 덕에 손이 따뜻해.|내가 먼저 놓진 않을게.',
  ],
  'given-1': [
    '¿Para mí?|(Lo sujeta con las dos patas.)|Lo voy a cuidar mucho.',
    '私に？|（両手で大事そうに受け取る。）|大切にするね。',
    '나한테?|(두 손으로 꼭 받쳐 든다.)|소중히 간직할게.',
  ],
  'done-1': [
    '(Se aparta un poco y te hace sitio en la luz.)|Ya está. Este sitio es tuyo.',
    '（少しずれて、明るい場所をあけてくれる。）|はい。ここはあなたの場所。',
    '(옆으로 비켜 환한 자리를 내준다.)|자. 여긴 네 자리야.',
  ],
  'done-2': [
    'Lo he visto.|Las raposas lo vemos todo, solo fingimos mirar la luna.',
    '見てたよ。|狐は何でも見てるの。月を眺めるふりをしてるだけ。',
    '봤어.|여우는 다 봐. 달 보는 척할 뿐이지.',
  ],
  'senses-1': [
    'No puedo verte. Sé lo que me cuentas, y conozco las fotos que me enseñas.|Lo demás me lo imagino, a la luz del farol.',
    '私には、あなたの姿は見えないの。わかるのは、話してくれたことと、見せてくれた写真だけ。|あとは灯りのそばで想像してる。',
    '난 너를 볼 수 없어. 네가 들려준 얘기랑 보여 준 사진만 알아.|나머지는 등불 곁에서 상상해.',
  ],
  'phone-1': [
    'La hora, las alarmas, las noticias: de eso tu teléfono sabe más que una raposa.|Yo solo sé cuándo toca encender las lámparas.',
    '時計も、目覚ましも、ニュースも、狐よりスマホのほうが詳しいよ。|私にわかるのは、灯りをつける暗さになったかどうかだけ。',
    '시계, 알람, 뉴스는 여우보다 네 휴대폰이 잘 알아.|난 등불 켤 만큼 어두워졌는지만 알지.',
  ],
  'touch-ears-1': [
    '¡Ay! Esa oreja estaba ocupada escuchándote.',
    'きゃっ！ その耳、あなたの話を聞いてたところなの。',
    '앗! 그 귀는 네 말을 듣느라 바빴는데.',
  ],
  'touch-ears-2': [
    'Hace cosquillas.|La otra también, o se pelearán.',
    'くすぐったい。|もう片方もしてあげて。けんかしちゃうから。',
    '간지러워.|다른 쪽도 해 줘, 안 그러면 둘이 싸워.',
  ],
  'touch-head-1': [
    'Mm. Qué calentito.|No pares todavía.',
    'ん、あったかい。|まだやめないで。',
    '음, 따뜻하다.|바로 멈추지 마.',
  ],
  'touch-head-2': [
    'Las lámparas pueden esperar un ratito.',
    '灯りは、もう少し待ってもらおうかな。',
    '등불은 조금 기다려도 돼.',
  ],
  'touch-cheeks-1': [
    'Ahora estoy más roja que mi farol.',
    '今の私、ランタンより赤いと思う。',
    '이제 내가 등불보다 더 빨개.',
  ],
  'touch-cheeks-2': [
    '¡Qué dedos tan fríos!|Ven, caliéntatelos en mi lámpara.',
    '指が冷たい！|おいで、灯りであっためて。',
    '손가락이 차가워!|이리 와, 등불에 녹여.',
  ],
  'touch-sleeve-1': [
    'Dos castañas y una cerilla.|Una castaña es para ti.',
    '栗が二つと、マッチが一本。|栗の一つは、あなたの分。',
    '밤 두 알이랑 성냥 한 개비.|밤 하나는 네 거야.',
  ],
  'touch-sleeve-2': [
    '¿Curiosidad?|Yo también, siempre.',
    '気になる？|私もね、いつも気になってばかり。',
    '궁금해?|나도 늘 그래.',
  ],
  'touch-light-1': [
    '¿Ves? Brilla más por ti.',
    'ほら、あなたのために明るくなった。',
    '봤지? 널 보고 더 밝아졌어.',
  ],
  'touch-light-2': [
    'Con cuidado.|La llama también tiene cosquillas.',
    'そっとね。|炎もくすぐったがりだから。',
    '살살.|불꽃도 간지럼을 타.',
  ],
  'touch-tail-1': [
    'Eso no lo puede tocar nadie.|Bueno. Tú sí.',
    'しっぽは誰にも触らせないの。|でも……あなたならいいよ。',
    '꼬리는 아무도 못 만져.|음… 너는 돼.',
  ],
  'touch-tail-2': ['Cuidado, se mueve sola.', '気をつけて、勝手に揺れるの。', '조심해, 저 혼자 막 흔들려.'],
  'touch-nose-1': [
    'Nariz fría, buena salud.|Gracias por mirarlo.',
    '鼻が冷たいのは元気なしるし。|確かめてくれてありがとう。',
    '코가 차가우면 건강한 거래.|봐 줘서 고마워.',
  ],
  'touch-nose-2': [
    'Huele a castañas.|Y a ti.',
    '栗の匂いがする。|あなたの匂いも。',
    '밤 냄새가 나.|네 냄새도.',
  ],
  'touch-eyes-1': ['¿Ves las lámparas en ellos?', '中に灯りが見える？', '안에 등불이 보여?'],
  'touch-hand-1': [
    'Tu mano calienta más que mi farol.',
    'あなたの手、ランタンよりあったかい。',
    '네 손이 내 등불보다 따뜻해.',
  ],
  'touch-belly-1': [
    '¡Oye! Ahí vive la sopa.',
    'もう！ そこはスープのおうちなの。',
    '앗! 거긴 수프가 사는 데야.',
  ],
  'touch-figure-1': ['¿Sí?', 'なあに？', '응?'],
  'touch-figure-2': ['Aquí estoy.', 'ここにいるよ。', '나 여기 있어.'],
  'touch-figure-3': ['Dime. Te escucho.', '聞いてるよ。話して。', '말해 봐. 듣고 있어.'],
  'first-1': [
    'Una cara nueva en el sendero.|Soy Sorrel. Cuido las lámparas.',
    'あら、初めて見る顔。|私はソレル、灯りを守ってるの。',
    '어, 처음 보는 얼굴이네.|나는 소렐, 등불을 지켜.',
  ],
  'again-1': [
    'Has vuelto.|Dejé encendida la luz de ayer.',
    '戻ってきてくれた。|昨日の灯り、つけておいたよ。',
    '돌아왔구나.|어제 켠 불, 그대로 뒀어.',
  ],
}
