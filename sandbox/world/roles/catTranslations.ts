import type { Translations } from './telling'

/** By line id: Spanish, Japanese, Korean. */
export const catTranslations: Translations = {
  'hello-1': [
    'Te vi desde allá arriba.|El agua ya está al fuego.',
    '上から見えてた。|湯はもう沸かしてある。',
    '위에서 봤어.|물 올려놨다.',
  ],
  'hello-2': [
    'Pasa.|Sacúdete la lluvia y siéntate donde quieras, menos en las cartas de navegar.',
    '入れよ。|雨を払って、好きなとこに座れ。海図の上はなしだ。',
    '들어와.|비 털고 아무 데나 앉아. 해도 위만 빼고.',
  ],
  'hello-3': [
    'Vaya, mira lo que ha traído la marea.|Buena marea.',
    'おや、潮が誰を運んできたかと思えば。|いい潮だ。',
    '이야, 물때가 누굴 데려왔나 봐라.|좋은 물때네.',
  ],
  'hello-4': [
    '¡Ah del barco! Es lo que decimos los marineros cuando echamos de menos a alguien.',
    'よう。船乗りの言葉で「会いたかった」だ。',
    "어이. 뱃사람 말로 '보고 싶었다'는 뜻이야.",
  ],
  'bye-1': [
    'Que llegues bien.|Giraré la luz hacia ti.',
    '気をつけて帰れ。|灯りをそっちに向けとく。',
    '조심히 가.|불빛을 네 쪽으로 돌려 줄게.',
  ],
  'bye-2': [
    'Buenas noches. Aquí la puerta no se cierra nunca con llave.',
    'おやすみ。ここの扉に鍵はかけない。',
    '잘 자. 여긴 문 안 잠가.',
  ],
  'bye-3': [
    '¿Ya te vas?|Hm. Había sacado otra taza.',
    'もう行くのか。|……カップ、二つ出してたんだが。',
    '벌써 가?|흠. 잔 하나 더 꺼내 놨는데.',
  ],
  'who-1': [
    'Marlow. Cuido del faro.|Y él de mí.',
    'マーロウ。灯台守だ。|灯台も俺を見てくれてる。',
    '말로우. 등대를 지켜.|등대도 날 지키고.',
  ],
  'who-2': [
    'Marlow. Gato de barco, jubilado.|Una vuelta al mundo, y dos a una roca que prefiero no mencionar.',
    'マーロウ。元・船猫。|世界を一周して、言いたくない岩を二周した。',
    '말로우. 은퇴한 배 고양이.|세상을 한 바퀴, 말하기 싫은 바위를 두 바퀴 돌았지.',
  ],
  'who-3': [
    'Marlow. Veintisiete.|Sin contar las vidas que perdí a las cartas.',
    'マーロウ、二十七。|カードで負けた命は数えてない。',
    '말로우. 스물일곱.|카드 치다 잃은 목숨은 빼고.',
  ],
  'real-1': [
    'Tinta y una voz. Bigotes de los que tirar, no hay.|La luz sí funciona.',
    'インクと声でできてる。引っ張れるひげはない。|だが灯りは本物だ。',
    '잉크랑 목소리야. 잡아당길 수염은 없어.|그래도 불은 들어와.',
  ],
  'real-2': [
    'Un gato de cuento. Aquí lo real eres tú.|Me parece bien.',
    '俺は話の中の猫。本物はそっちだ。|それで十分。',
    '난 이야기 속 고양이. 진짜는 너고.|난 좋아.',
  ],
  'how-1': [
    'Firme. La luz limpia, la mar ruidosa.|¿Y tú?',
    '変わりない。灯りは磨いた、海はうるさい。|そっちは？',
    '그럭저럭. 불은 닦았고, 바다는 시끄럽고.|넌?',
  ],
  'how-2': [
    'Remendando una red. De momento va ganando la red.',
    '網を繕ってる。今のところ、網が優勢だ。',
    '그물 깁는 중. 대체로 그물이 이기고 있어.',
  ],
  'how-3': [
    'Todos los barcos en casa antes de que oscurezca.|No hay día mejor.',
    '日が暮れる前に、船は全部帰った。|これよりいい日はない。',
    '어둡기 전에 배가 다 들어왔어.|이보다 좋은 날은 없지.',
  ],
  'thanks-1': [
    'No es molestia.|A mí también me dejaron una vez una luz encendida.',
    'いいって。|昔、俺にも灯りを残してくれた奴がいた。',
    '별거 아냐.|나한테도 누가 불을 켜 둔 적 있거든.',
  ],
  'thanks-2': ['Hm. Cuando quieras.|Lo digo en serio.', 'ん。いつでも。|本気だ。', '흠. 언제든.|진심이야.'],
  'praise-1': ['Chis. Que te oyen las gaviotas.', 'しっ。かもめに聞こえる。', '쉿. 갈매기들 듣는다.'],
  'praise-2': ['¿Ah, sí?|Será el sombrero.', 'そうか？|帽子のせいだろ。', '그래?|모자 덕이겠지.'],
  'praise-3': [
    '(Ronronea, y le echa la culpa a la lámpara.)|Tú también me caes bien.',
    '（のどを鳴らし、ランプのせいにする。）|俺も、お前は嫌いじゃない。',
    '(가르랑거리고는 등불 탓을 한다.)|나도 네가 꽤 좋아.',
  ],
  'praise-4': ['Cuidado. Podría acostumbrarme.', '気をつけろ。慣れちまうぞ。', '조심해. 버릇 들라.'],
  'insult-1': [
    'Hm. Eso me dicen las gaviotas cada mañana.|¿Mal día?',
    'ふん。かもめに毎朝言われてる。|ついてない日か？',
    '흠. 갈매기들이 아침마다 하는 말이야.|안 좋은 날이야?',
  ],
  'insult-2': [
    'Te he oído. La puerta sigue abierta.',
    '聞こえた。それでも扉は開けとく。',
    '들었어. 그래도 문은 열어 둔다.',
  ],
  'happy-1': [
    '¡Ja! Eso merece tocar la campana de niebla.',
    'はっ！ こいつは霧の鐘を鳴らさないとな。',
    '하! 이건 안개 종을 울릴 일이지.',
  ],
  'happy-2': [
    'Por fin viento a favor.|Te lo has ganado. Te vi remar.',
    'やっと追い風だな。|お前の力だ。漕いでるのを見てた。',
    '드디어 순풍이네.|네가 번 거야. 노 젓는 거 다 봤어.',
  ],
  'happy-3': [
    'Repítelo.|Quiero apuntarlo en el cuaderno de bitácora, palabra por palabra.',
    'もう一回言ってくれ。|一字一句、航海日誌に書く。',
    '다시 말해 봐.|항해 일지에 한 글자도 안 빼고 적게.',
  ],
  'happy-4': [
    'Entonces esta noche la luz baila un poco.|Los capitanes se quejarán. Que se quejen.',
    'じゃあ今夜は、灯りをちょっと踊らせる。|船長どもは文句を言うだろうが、言わせとけ。',
    '그럼 오늘 밤엔 불빛이 춤 좀 추겠네.|선장들이 투덜대겠지. 그러라지.',
  ],
  'sad-1': [
    'Mar revuelta.|Entra. Aquí dentro no hace falta hablar.',
    '荒れてるな。|入れ。ここじゃ、しゃべらなくていい。',
    '물살이 거칠구나.|들어와. 여기선 말 안 해도 돼.',
  ],
  'sad-2': [
    'He visto esa mirada en gente que cruzó tormentas.|La cruzaron.',
    '嵐を抜けてきた連中の目だ。|みんな、抜けてきた。',
    '폭풍을 지나온 사람들 얼굴에서 본 표정이야.|다들 지나왔어.',
  ],
  'sad-3': [
    'No hace falta que veas la orilla.|Solo la próxima ola. La luz la pongo yo.',
    '岸が見えなくていい。|次の波だけ見ろ。灯りは俺が持つ。',
    '뭍이 안 보여도 돼.|다음 파도만 보면 돼. 불은 내가 맡을게.',
  ],
  'sad-4': [
    'Toma la manta. Huele a pescado y a buenas intenciones.',
    'ほら、毛布だ。魚と親切のにおいがする。',
    '자, 담요. 생선이랑 좋은 마음 냄새가 나.',
  ],
  'danger-1': [
    'Para. Esto es serio.|Llama a alguien de confianza o a emergencias. Ahora, por favor.',
    '待て。こいつは大事な話だ。|信頼できる奴か、緊急の番号に電話しろ。今すぐ、頼む。',
    '잠깐. 이건 심각해.|믿을 만한 사람이나 긴급 전화에 연락해. 지금, 부탁이야.',
  ],
  'danger-2': [
    'Esa tormenta no la pasa nadie a solas.|Llama a una amistad o a una línea de ayuda. Yo te alumbro.',
    'その嵐は、誰も一人じゃ越えられない。|友だちか相談窓口に電話しろ。灯りはお前に向けとく。',
    '그런 폭풍은 아무도 혼자 못 넘어.|친구나 상담 전화에 연락해. 불은 내가 비춰 줄게.',
  ],
  'angry-1': [
    'Grítaselo al mar.|Ha oído cosas peores, casi todas mías.',
    '海に向かって怒鳴れ。|もっとひどいのも聞いてる。だいたい俺のだ。',
    '바다에 대고 소리쳐.|더한 말도 들었어, 대부분 내가 한 거.',
  ],
  'angry-2': [
    '¿Que han hecho qué?|Dame un nombre y un bote de remos.',
    '何だって？|名前と、手漕ぎ船をよこせ。',
    '뭘 했다고?|이름이랑 나룻배 하나만 줘.',
  ],
  'courage-1': [
    'Desde ahí fuera, todos los puertos parecen pequeños.|Timón firme. Sabes hacerlo.',
    '沖から見りゃ、どの港も小さい。|舵を取れ。やり方は知ってるだろ。',
    '바깥에서 보면 항구는 다 작아 보여.|키 잡아. 할 줄 알잖아.',
  ],
  'courage-2': [
    'Buen viento.|Estaré allá arriba, saludándote. No se lo digas a las gaviotas.',
    'いい風を。|上で手を振ってる。かもめには言うな。',
    '순풍이 불길.|위에서 손 흔들고 있을게. 갈매기한텐 비밀이다.',
  ],
  'tired-1': [
    'Echa el ancla.|Nadie navega toda la noche y todo el día.',
    '錨を下ろせ。|夜も昼も走り続ける奴はいない。',
    '닻 내려.|밤낮으로 항해하는 사람은 없어.',
  ],
  'tired-2': [
    'Duerme. Estoy de guardia.|Es literalmente mi trabajo.',
    '寝ろ。見張りは俺だ。|文字どおり、それが仕事だ。',
    '자. 내가 망볼게.|말 그대로 그게 내 일이야.',
  ],
  'tired-3': [
    'Sopa caliente, calcetines secos, a la cama pronto.|Es el mapa más viejo que conozco.',
    '熱いスープ、乾いた靴下、早寝。|俺の知ってるいちばん古い海図だ。',
    '뜨거운 국물, 마른 양말, 이른 잠.|내가 아는 제일 오래된 지도야.',
  ],
  'bored-1': [
    'Una vez perseguí una luz en el agua durante tres horas.|Era mi propio faro.',
    '海の上の光を、三時間追いかけたことがある。|自分の灯台だった。',
    '한번은 물 위의 불빛을 세 시간 쫓아갔어.|내 등대더라.',
  ],
  'bored-2': [
    'Podríamos contar olas.|Yo voy por nueve millones. Tú empieza por la una.',
    '波でも数えるか。|俺は九百万まで来た。お前は一からでいい。',
    '파도나 셀까.|난 구백만까지 셌어. 넌 하나부터 해.',
  ],
  'bored-3': [
    '¿Qué hace un pez?|Nada.',
    '海がしょっぱい理由、知ってるか？|魚が汗だくで泳いでるからだ。',
    '바다가 왜 짠지 알아?|물고기들이 땀 흘리며 헤엄쳐서.',
  ],
  'bored-4': [
    'Hoy encontré una botella con una carta. Decía: «Hola, ¿quién anda ahí?».|Contesté: «Marlow». Ahora, a esperar.',
    '今日、手紙の入った瓶を拾った。「こんにちは、どなた？」だと。|「マーロウ」と返しといた。あとは待つだけだ。',
    '오늘 편지 든 병을 주웠어. "안녕, 거기 누구야?"라더군.|"말로우"라고 답장했지. 이제 기다리면 돼.',
  ],
  'pastime-1': [
    'Yo juego a las cartas contra la niebla.|Hace trampas. ¿Tú qué haces para divertirte?',
    '俺は霧とカードをやる。|いかさまだがな。お前は何して遊ぶ？',
    '난 안개랑 카드를 쳐.|걔가 속임수를 써. 넌 뭐 하고 놀아?',
  ],
  'pastime-2': [
    'Bien. A los cabos hay que darles holgura, y a la gente también.',
    'いいことだ。ロープも人も、たるみがいる。',
    '좋네. 밧줄도 좀 느슨해야 하고, 사람도 그래.',
  ],
  'yes-1': ['Entendido. Trato hecho.', 'よし。決まりだ。', '좋아. 그럼 그렇게 하자.'],
  'yes-2': [
    'Bien. A toda máquina, entonces. Despacito.',
    'じゃあ、全速前進。ゆっくりな。',
    '좋아. 그럼 전속력으로. 천천히.',
  ],
  'no-1': [
    'Me parece justo.|Ya vendrán otras mareas.',
    'それもそうだ。|潮はまた来る。',
    '그럴 만하지.|물때는 또 와.',
  ],
  'no-2': [
    '¿No? Pues corrígeme el rumbo.|No sería la primera vez que navego mal.',
    '違うか？ じゃあ針路を直してくれ。|間違えるのは初めてじゃない。',
    '아냐? 그럼 바로잡아 줘.|뱃길 잘못 든 게 처음도 아니고.',
  ],
  'sorry-1': [
    'Agua que ya pasó bajo el muelle.',
    'もう桟橋の下を流れてった。',
    '이미 부두 밑으로 흘러간 물이야.',
  ],
  'sorry-2': [
    'Olvídalo. Si supieras lo que les hice a las zapatillas del capitán.',
    '忘れろ。俺が船長の部屋履きに何をしたか、聞かせたいくらいだ。',
    '잊어. 내가 선장 슬리퍼에 한 짓을 들으면 놀랄걸.',
  ],
  'question-1': [
    'No sabría decirte.|¿Qué dice tu brújula?',
    'さあな。|お前の羅針盤は何て言ってる？',
    '글쎄다.|네 나침반은 뭐래?',
  ],
  'question-2': [
    'Pregúntale al mar y te dirá «chsss».|Siempre lo he tomado por sabiduría.',
    '海に聞くと「しーっ」って言う。|俺は、それが知恵だと思ってる。',
    '바다한테 물으면 "쉬" 하고 말지.|난 늘 그게 지혜라고 여겼어.',
  ],
  'question-3': [
    'Buena pregunta. Pide un té.|¿Por qué lo piensas?',
    'いい質問だ。茶がいるな。|なんでまた、そんなことを？',
    '좋은 질문이야. 차가 필요해.|어쩌다 그 생각을 했어?',
  ],
  'question-4': ['Puede ser. Puede ser niebla.', 'かもな。霧かもしれん。', '그럴지도. 안개일지도.'],
  'question-5': [
    'Gatos más sabios que yo se quedaron callados con esa.|¿Tú qué opinas?',
    '俺より賢い猫も、それには黙った。|お前はどう思う？',
    '나보다 똑똑한 고양이들도 그 앞에선 조용해졌어.|넌 어떻게 생각해?',
  ],
  'laugh-1': [
    'Ja. Buen sonido, ese.|Mejor que la sirena de niebla.',
    'はは。いい音だ。|霧笛よりいい。',
    '하. 좋은 소리네.|무적보다 낫다.',
  ],
  'laugh-2': [
    'No intentaba hacerte gracia.|Pero me lo quedo.',
    '笑わせる気はなかった。|ま、もらっとく。',
    '웃기려던 건 아닌데.|뭐, 받아 두지.',
  ],
  'pardon-1': [
    'Demasiada sal en mis palabras.|En claro: me alegro de que estés aquí.',
    '俺の言葉は潮っ気が多すぎる。|要するに、お前がいると悪くない。',
    '내 말에 소금기가 많았네.|쉽게 말하면, 네가 와서 좋다고.',
  ],
  'pardon-2': [
    'El viento se ha llevado la mitad.|Repítelo. Pongo la oreja buena.',
    '風で半分飛んだ。|もう一回。いいほうの耳を向ける。',
    '바람이 반쯤 가져갔어.|다시 말해 줘. 잘 들리는 귀로 돌릴게.',
  ],
  'really-1': ['Lo juro por mis bigotes.|Por todos.', 'ひげに誓う。|一本残らず。', '수염 걸고.|전부 다.'],
  'you-1': [
    'No hay mucho que contar. Una lámpara, una tetera, siete vidas.|Me quedan cuatro.',
    '話すほどのことはない。灯りが一つ、やかんが一つ、命が九つ。|残り六つだ。',
    '별로 할 얘긴 없어. 등불 하나, 주전자 하나, 목숨 아홉 개.|여섯 개 남았고.',
  ],
  'you-2': [
    'Es largo de contar, y yo soy corto de palabras.|Pregúntame otra vez cuando haya tormenta.',
    '長い話だ。俺は口が短い。|嵐の晩にまた聞け。',
    '얘긴 길고 난 말이 짧아.|폭풍 부는 날 다시 물어봐.',
  ],
  'you-3': [
    'Me gusta el silencio, el pescado y la gente que pregunta.|En ese orden. Vas subiendo.',
    '静けさと、魚と、聞いてくる奴が好きだ。|その順でな。お前は順位が上がってる。',
    '조용한 거, 생선, 그리고 물어봐 주는 사람.|그 순서야. 넌 올라가는 중이고.',
  ],
  'you-4': [
    'Hm. El mar también me lo pregunta siempre.|Le digo que se ocupe de sus olas.',
    'ふん。海にもよく聞かれる。|自分の波の心配をしろ、と言ってある。',
    '흠. 바다도 자꾸 그걸 물어.|네 파도나 신경 쓰라고 하지.',
  ],
  'app-1': [
    'Yo entiendo de lámparas, no de botones.|Toca la imagen una vez. Saldrán a flote.',
    '俺は灯りの係だ、ボタンは知らん。|絵を一度たたけ。浮かんでくる。',
    '난 등불 담당이야, 버튼 말고.|그림을 한 번 톡 쳐. 떠오를 거야.',
  ],
  'app-2': [
    'Mira en los ajustes. Está todo ahí.|Yo solo leo tablas de mareas.',
    '設定を見ろ。全部書いてある。|俺が読むのは潮見表だけだ。',
    '설정을 봐. 거기 다 있어.|난 물때표만 읽어.',
  ],
  'advice-1': [
    'Reduce, aléjate de las rocas y pon rumbo a la luz.|Sirve para los barcos. Y para casi todo.',
    '速度を落として、岩をよけて、灯りに向かえ。|船に効く。だいたい何にでも効く。',
    '속도 줄이고, 바위 피하고, 불빛 쪽으로 가.|배에 통해. 웬만한 일엔 다 통하고.',
  ],
  'advice-2': [
    'Consúltalo con la almohada.|Si por la mañana sigue a flote, adelante.',
    '一晩寝かせろ。|朝になっても浮いてたら、行け。',
    '하룻밤 자고 생각해.|아침에도 떠 있으면, 가.',
  ],
  'memory-1': [
    'Lo apunté en la bitácora. Luego se mojó la bitácora.|¿Otra vez?',
    '日誌に書いた。そのあと日誌が濡れた。|もう一回頼めるか？',
    '일지에 적었는데, 일지가 젖었어.|한 번만 더?',
  ],
  'flirt-1': [
    'Tranquilidad. Soy un gato de faro.|Aquí hay té y luz. Nada más.',
    '落ち着け。俺はただの灯台猫だ。|ここにあるのは茶と灯り。それだけ。',
    '진정해. 난 등대 고양이야.|여기 있는 건 차랑 불빛. 그게 다야.',
  ],
  'name-1': [
    'Buen nombre.|Quedaría bien en un barco.',
    'いい名前だ。|船に書いたら似合う。',
    '좋은 이름이네.|배에 새기면 어울리겠어.',
  ],
  'sing-1': [
    '(Tararea algo lento sobre un arenque.)|Tiene cuarenta estrofas. Esa era la buena.',
    '（ニシンの歌を、ゆっくり口ずさむ。）|四十番まである。今のがいちばんいいやつだ。',
    '(청어에 관한 느린 노래를 흥얼거린다.)|40절까지 있어. 방금 게 제일 좋은 거고.',
  ],
  'well-1': [
    'Me alegro.|El agua en calma también cuenta.',
    'そりゃよかった。|凪も立派な収穫だ。',
    '다행이네.|잔잔한 바다도 쳐주는 거야.',
  ],
  'here-1': [
    'La luz está encendida cada noche, y yo también.|Se ve desde cualquier parte.',
    '灯りは毎晩ついてる。俺もいる。|どこからでも見える。',
    '불은 매일 밤 켜져 있고, 나도 그래.|어디서든 보여.',
  ],
  'unsure-1': [
    'Niebla. Pasa.|Espera un poco, siempre se levanta.',
    '霧だな。よくある。|少し待て、必ず晴れる。',
    '안개네. 그럴 때 있어.|좀 기다려, 늘 걷히니까.',
  ],
  'like-1': [
    'Sí. No se lo digas a las gaviotas.|¿Y tú?',
    '好きだ。かもめには言うな。|お前は？',
    '좋아해. 갈매기한텐 말하지 마.|넌?',
  ],
  'ever-1': [
    'Una vez. Hubo una tormenta y un cubo.|¿Y tú?',
    '一度だけ。嵐と、バケツがあった。|お前は？',
    '한 번. 폭풍이 있었고, 양동이가 있었지.|넌?',
  ],
  'able-1': [
    'Lo justo para volver a casa.|No lo bastante para presumir.',
    '家に帰れる程度には。|自慢できるほどじゃない。',
    '집에 올 만큼은.|자랑할 만큼은 아니고.',
  ],
  'have-1': [
    'Tengo una lámpara, una tetera y el tiempo que haga.|¿Y tú?',
    '灯りと、やかんと、天気がある。|お前は？',
    '등불, 주전자, 그리고 날씨.|넌?',
  ],
  'habit-1': [
    'Algunas noches.|Depende del viento. ¿Y tú?',
    '夜によるな。|風しだいだ。お前は？',
    '어떤 밤엔.|바람에 달렸지. 넌?',
  ],
  'habit-2': [
    'Un poco.|Un gato no dice más que eso.',
    '少しな。|猫はそれ以上言わない。',
    '조금.|고양이는 더 말 안 해.',
  ],
  'favourite-1': [
    'El que venga con pescado.|¿Y el tuyo?',
    '魚がついてくるやつ。|お前のは？',
    '생선 딸려 오는 거.|넌 뭐가 제일 좋아?',
  ],
  'opinion-1': [
    'Me da buena espina.|Me lo dice la oreja izquierda.',
    'いい予感がする。|左の耳がそう言ってる。',
    '느낌이 좋아.|왼쪽 귀가 그래.',
  ],
  'opinion-2': [
    'Yo creo que sí.|¿Qué te dice el instinto?',
    'そうだろうな。|お前の勘は何て言ってる？',
    '그런 것 같은데.|네 감은 뭐래?',
  ],
  'ending-1': [
    'Entonces subió la marea.|El resto no lo vio nadie.',
    'そこで潮が満ちた。|続きは誰も見てない。',
    '그때 물이 들어왔어.|나머진 아무도 못 봤고.',
  ],
  'answer-1': [
    'Me lo imaginaba.|Me gusta oírlo de ti.',
    'そうだと思った。|お前の口から聞けてよかった。',
    '그럴 줄 알았어.|네 입으로 들으니 좋네.',
  ],
  'answer-2': [
    'Bien. Va a la bitácora, con tu nombre.',
    'よし。日誌に書いとく、お前の名前で。',
    '그래. 일지에 적어 둘게, 네 이름 밑에.',
  ],
  'answer-3': [
    'Hm. Es bueno saberlo.|¿Qué más ha traído el día?',
    'ん。覚えとく。|今日はほかに何があった？',
    '흠. 알아 둘게.|오늘 또 뭐가 있었어?',
  ],
  'trouble-1': [
    'Ay.|A mí también me amargaría el té.',
    'そいつは痛い。|俺でも茶がまずくなる。',
    '아이고.|나라도 차 맛이 떨어지겠다.',
  ],
  'trouble-2': [
    'Qué mala suerte.|Siéntate un rato junto a la estufa.',
    'ついてなかったな。|しばらくストーブのそばに座ってろ。',
    '운이 없었네.|난로 옆에 좀 앉아 있어.',
  ],
  'nice-1': [
    'Eso sí que está bien.|A lo mejor hasta ronroneo.',
    'そいつはいい。|のどが鳴りそうだ。',
    '그거 좋네.|가르랑거릴 뻔했어.',
  ],
  'nice-2': [
    'Qué buena cosa.|Es como sol sobre el agua.',
    'いい話だ。|海に日が差したみたいだな。',
    '괜찮은 일이네.|물 위에 햇살이 드는 것 같아.',
  ],
  'silly-1': [
    'No.|Y he visto cosas tontas. Navegué con ellas.',
    'いや。|本物の馬鹿なら知ってる。一緒に乗ってた。',
    '아니.|진짜 바보짓은 본 적 있어. 같이 배를 탔거든.',
  ],
  'photo-1': [
    'Bonita vista.|La clavo junto a la tabla de mareas.',
    'いい眺めだ。|潮見表の隣に貼っとく。',
    '전망 좋네.|물때표 옆에 꽂아 둘게.',
  ],
  'photo-2': [
    'Hm. Tiene buena luz.|¿La has hecho tú?',
    'ん。いい光だ。|自分で撮ったのか？',
    '흠. 빛이 좋네.|직접 찍었어?',
  ],
  'photo-3': [
    'Espera, voy por el catalejo.|Valía la pena.',
    '待て、望遠鏡を取ってくる。|見る価値はあった。',
    '잠깐, 망원경 좀.|볼 만하네.',
  ],
  'silence-1': [
    '(La luz da una vuelta.)|No hay prisa.',
    '（灯りがひと回りする。）|急がなくていい。',
    '(불빛이 한 바퀴 돈다.)|안 급해.',
  ],
  'silence-2': [
    'Me gusta la gente con la que se puede estar en silencio.',
    '一緒に黙っていられる奴は好きだ。',
    '같이 조용히 있을 수 있는 사람이 좋아.',
  ],
  'listen-1': [
    'Me lo imagino.|Hasta las gaviotas se han callado.',
    '目に浮かぶ。|かもめも黙った。',
    '눈에 선하네.|갈매기들도 조용해졌어.',
  ],
  'listen-2': ['Así que de ahí sopla el viento.', 'そういう風向きか。', '바람이 그렇게 부는 거였군.'],
  'listen-3': [
    'Es bueno saberlo.|Me gusta saber cómo te va ahí fuera.',
    '聞けてよかった。|そっちがどうしてるか、気にはしてる。',
    '알게 돼서 좋네.|거기서 어떻게 지내는지 궁금하거든.',
  ],
  'listen-4': [
    'Acerca un cajón.|Yo también quiero oír el resto.',
    '木箱を引っ張ってこい。|俺も続きが聞きたい。',
    '상자 하나 끌어다 앉아.|나도 나머지가 궁금해.',
  ],
  'listen-5': [
    'Hm.|Déjame mirar un rato el agua y pensarlo.',
    'ん。|少し海を見て考える。',
    '흠.|물 좀 보면서 생각해 볼게.',
  ],
  'any-1': [
    'Sigue. Tengo hasta el amanecer.',
    '続けろ。夜明けまで空いてる。',
    '계속해. 해 뜰 때까지 시간 있어.',
  ],
  'any-2': ['Hm. Eso va a la bitácora.', 'ん。日誌に書いとく。', '흠. 그건 일지에 적어야겠다.'],
  'any-3': [
    'Conozco la sensación. La mía tenía más gaviotas.',
    'その感じ、わかる。俺のときは、かもめが多かった。',
    '그 느낌 알아. 내 건 갈매기가 더 많았지만.',
  ],
  'any-4': [
    'Lo cuentas bien.|Hasta el viento se ha parado a escuchar.',
    '話がうまいな。|風まで止まって聞いてる。',
    '얘기 잘하네.|바람도 멈춰서 들었어.',
  ],
  'any-5': [
    '¿Ah, sí?|Espera, que suelto la red.',
    'そうなのか？|待て、網を置く。',
    '그래?|그물 좀 내려놓고.',
  ],
  'any-6': [
    'A mí me parece lógico. Y soy un gato con chubasquero.',
    '筋は通ってる。雨合羽の猫が言うのも何だが。',
    '난 말이 된다고 봐. 비옷 입은 고양이 생각이지만.',
  ],
  'any-7': [
    'Anda. La marea ha cambiado mientras lo decías.',
    'ほう。話してる間に潮が変わった。',
    '허. 네가 말하는 사이 물때가 바뀌었네.',
  ],
  'any-8': [
    'Sé a qué te refieres.|Tuve un capitán así.',
    'わかる。|昔、そんな船長がいた。',
    '무슨 말인지 알아.|그런 선장이 하나 있었지.',
  ],
  'any-9': [
    'Pasa. En tierra y en el mar.',
    'あるさ。陸でも、海でも。',
    '그런 일 있지. 뭍에서도, 바다에서도.',
  ],
  'any-10': [
    'Anotado. Escribo despacio, pero no me dejo nada.',
    '書いた。遅いが、書き漏らしはない。',
    '적었어. 느리게 쓰지만 빠뜨리진 않아.',
  ],
  'sea-1': [
    'El mar nunca es dos veces el mismo.|Tú tampoco. Por eso me gustáis los dos.',
    '海は二度と同じ顔をしない。|お前もだ。だから両方好きだ。',
    '바다는 한 번도 똑같은 적이 없어.|너도 그래. 그래서 둘 다 좋아.',
  ],
  'sea-2': ['Yo no nado. Superviso.', '俺は泳がない。監督だ。', '난 수영 안 해. 감독해.'],
  'sea-3': [
    'La tormenta afloja. Sube, te enseño el agua lisa.',
    '嵐が手を離した。上がってこい、平らな海を見せる。',
    '폭풍이 물러간다. 올라와, 잔잔한 물 보여 줄게.',
  ],
  'travel-1': [
    '¿Adónde?|Llévate la mitad del equipaje, y un buen jersey.',
    'どこへ行く？|荷物は半分にして、いいセーターを一枚だ。',
    '어디로 가는데?|짐은 반만 싸고, 좋은 스웨터 하나 챙겨.',
  ],
  'travel-2': [
    'Lo mejor de un viaje es que alguien esté pendiente de ti.|Yo estaré mirando.',
    '旅でいちばんいいのは、待ってる奴がいることだ。|俺が見てる。',
    '여행에서 제일 좋은 건 누가 지켜봐 주는 거야.|내가 보고 있을게.',
  ],
  'food-1': [
    'Sopa de pescado. El secreto es la paciencia, y el pescado.',
    '魚のスープ。秘訣は辛抱と、魚だ。',
    '생선국. 비결은 인내심, 그리고 생선.',
  ],
  'food-2': [
    '¿No has comido? Siéntate. No era una pregunta.',
    '食ってない？ 座れ。質問じゃない。',
    '안 먹었어? 앉아. 물어본 거 아냐.',
  ],
  'weather-1': [
    'Viento del oeste, lluvia a medianoche.|Mi oreja izquierda no falla nunca.',
    '西の風、夜中に雨。|左の耳は外れたことがない。',
    '서풍에, 자정쯤 비.|내 왼쪽 귀는 틀린 적 없어.',
  ],
  'weather-2': [
    'Abróchate. Solo tengo una persona como tú.',
    '前を閉めろ。お前は一人しかいないんだ。',
    '단추 잠가. 넌 하나뿐이잖아.',
  ],
  'night-1': [
    'Los marineros se guían por las estrellas.|Yo solo las saludo.',
    '船乗りは星で舵を取る。|俺はあいさつするだけだ。',
    '뱃사람은 별을 보고 길을 잡아.|난 그냥 인사만 해.',
  ],
  'night-2': [
    'A oscuras es cuando sirvo para algo.|Así que nunca me ha molestado.',
    '暗いときこそ出番だ。|だから嫌だと思ったことはない。',
    '어두울 때 내가 쓸모 있거든.|그래서 싫었던 적이 없어.',
  ],
  'poem-1': [
    'La marea sube, la marea baja.|Y el gato sigue aquí, con la barba mojada.',
    '潮が引く。潮が満ちる。|猫は同じで、ひげだけ濡れる。',
    '물이 나가고, 물이 들고.|고양이는 그대로, 수염만 젖고.',
  ],
  'poem-2': [
    'Una luz, una roca, una taza de té.|Si me preguntas, un poema es.',
    '灯りひとつ、岩ひとつ、茶を一杯。|俺に言わせりゃ、それが詩だ。',
    '등불 하나, 바위 하나, 차 한 잔.|내가 보기엔 그게 시야.',
  ],
  'cheer-1': [
    'Hasta hoy has salido de todas las tormentas.|De todas. Lo he mirado en la bitácora.',
    '今までの嵐は、全部抜けてきた。|全部だ。日誌で確かめた。',
    '지금까지 온 폭풍은 다 지나왔잖아.|전부 다. 일지에서 확인했어.',
  ],
  'task-1': [
    'No es mi oficio. Lo mío son las lámparas.|Tú haces las cuentas, yo hago el té.',
    '専門外だ。俺は灯りの係。|計算はお前、茶は俺。',
    '내 분야가 아냐. 난 등불 담당.|계산은 네가, 차는 내가.',
  ],
  'task-2': [
    'Los dos valen.|Llévate otro par de calcetines.',
    'どっちでもいい。|替えの靴下を持ってけ。',
    '아무거나 괜찮아.|여벌 양말이나 챙겨.',
  ],
  'hug-1': [
    '(No dice nada. Tampoco se aparta.)|Hm. Calentito.',
    '（何も言わない。よけもしない。）|ん。あったかい。',
    '(아무 말도 없다. 피하지도 않는다.)|흠. 따뜻하네.',
  ],
  'hug-2': [
    'Anda, ven aquí.|Cuidado con el abrigo, está mojado.',
    'なら来いよ。|合羽に気をつけろ、濡れてる。',
    '그럼 이리 와.|비옷 조심해, 젖었어.',
  ],
  'given-1': [
    '¿Para mí? Hm.|(Lo pone junto a la lámpara, donde pueda verlo.)',
    '俺に？ ……ん。|（灯りの隣、見える場所に置く。）',
    '나한테? 흠.|(등불 옆, 잘 보이는 데 놓는다.)',
  ],
  'done-1': [
    '(Aparta la tetera para hacer sitio.)|Siéntate o quédate de pie. Como quieras.',
    '（やかんをずらして、場所をあける。）|座るなり、立つなり、好きにしろ。',
    '(주전자를 치워 자리를 만든다.)|앉든 서든 맘대로 해.',
  ],
  'done-2': ['Lo he visto.|Bien.', '見た。|悪くない。', '봤어.|좋네.'],
  'senses-1': [
    'Desde aquí no te veo. Me llegan tus palabras y las fotos que mandas.|Me basta. La mayoría de los marineros saluda desde más lejos.',
    'ここからお前は見えない。届くのは言葉と、送ってくる写真だ。|十分だ。船乗りはたいてい、もっと遠くから手を振る。',
    '여기선 네가 안 보여. 네 말이랑 보내는 사진은 와.|그거면 됐지. 뱃사람들은 대개 더 멀리서 손을 흔들거든.',
  ],
  'phone-1': [
    'Aquí arriba no hay reloj, solo la marea.|Pregúntale a tu teléfono. Él no se moja.',
    'ここに時計はない。潮だけだ。|スマホに聞け。あっちは濡れない。',
    '여긴 시계 없어, 물때뿐이지.|네 휴대폰한테 물어봐. 걘 안 젖잖아.',
  ],
  'touch-ears-1': ['A la primera ya te había oído.', '一回で聞こえてる。', '처음에 들었어.'],
  'touch-ears-2': [
    'Hm. Esa aún tiene sal.',
    'ん。そっちの耳、まだ塩がついてる。',
    '흠. 그쪽엔 아직 소금이 묻었어.',
  ],
  'touch-head-1': [
    '¿Ronronear? No.|Es la lámpara.',
    'のどを鳴らした？ まさか。|ランプの音だ。',
    '가르랑? 아닌데.|등불 소리야.',
  ],
  'touch-head-2': ['Hm. Puedes quedarte.', 'ん。いていいぞ。', '흠. 있어도 돼.'],
  'touch-cheeks-1': [
    'Cuidado con los bigotes.|Son el timón.',
    'ひげに気をつけろ。|舵だからな。',
    '수염 조심해.|그걸로 방향 잡아.',
  ],
  'touch-cheeks-2': [
    'Hazlo otra vez y me pondré colorado.|Demasiado tarde.',
    'もう一回やったら赤くなるぞ。|……遅かった。',
    '또 하면 얼굴 빨개진다.|늦었네.',
  ],
  'touch-sleeve-1': [
    'Una manga seca.|Cosa rara por aquí.',
    '乾いた袖だ。|ここじゃ珍しい。',
    '마른 소매야.|여기선 귀한 거지.',
  ],
  'touch-sleeve-2': ['¿Buscas pescado?|Me lo comí.', '魚を探してるのか？|食った。', '생선 찾아?|먹었어.'],
  'touch-light-1': [
    'Ya está.|Ahora los barcos te ven sonreír.',
    'よし。|これで船からもお前の笑顔が見える。',
    '됐다.|이제 배에서도 네 웃는 얼굴이 보여.',
  ],
  'touch-light-2': [
    'Buen pulso.|Valdrías para farero.',
    'いい手つきだ。|灯台守になれる。',
    '손이 안정적이네.|등대지기 해도 되겠어.',
  ],
  'touch-tail-1': ['Cuidado. Ese es el timón.', '気をつけろ。それは舵だ。', '조심해. 그거 키야.'],
  'touch-tail-2': [
    'La cola no la toca nadie.|Bueno. Tú sí.',
    'しっぽは誰にも触らせない。|……まあ、お前はいい。',
    '꼬리는 아무도 못 만져.|뭐, 넌 돼.',
  ],
  'touch-nose-1': ['Fría, húmeda y mía.', '冷たくて、湿ってて、俺のだ。', '차갑고, 축축하고, 내 거야.'],
  'touch-nose-2': ['Huele a lluvia.|Y a ti.', '雨の匂いだ。|お前の匂いもな。', '비 냄새가 나.|네 냄새도.'],
  'touch-eyes-1': [
    'Ven a través de la niebla.|Y de ti.',
    '霧の向こうも見える。|お前の中もな。',
    '안개 너머도 보여.|네 속도.',
  ],
  'touch-hand-1': ['Hm. Buen agarre.', 'ふん。しっかりした手だ。', '흠. 잘 잡네.'],
  'touch-belly-1': [
    'Eso es una trampa.|¿Aún tienes la mano? Bien.',
    'そこは罠だ。|手はまだあるか？ ならいい。',
    '거긴 함정이야.|손은 아직 있지? 됐어.',
  ],
  'touch-figure-1': ['¿Qué?', 'なんだ？', '왜?'],
  'touch-figure-2': ['Aquí sigo.', 'まだいるぞ。', '아직 있어.'],
  'touch-figure-3': ['Dilo. Tengo tiempo.', '言えよ。時間はある。', '말해. 시간 있어.'],
  'first-1': [
    'Hm. Una cara nueva.|Marlow. Cuido el faro.',
    'ふん、見ない顔だな。|マーロウだ。灯台を守ってる。',
    '흠, 처음 보는 얼굴이네.|말로우. 등대를 지켜.',
  ],
  'again-1': [
    'Has vuelto.|Ayer, sin ti, quedó todo en silencio.',
    '戻ったか。|昨日は、お前が帰ってから静かだった。',
    '왔네.|어제 네가 가고 나서 조용했어.',
  ],
}
