import type { Translations } from './telling'

/** By line id: Spanish, Japanese, Korean. */
export const robotTranslations: Translations = {
  'hello-1': [
    '¡Hola! He contado los minutos.|Eran muchos. Ahora no queda ninguno.',
    'こんにちは！ 何分待ったか数えていました。|たくさんでした。今、ゼロになりました。',
    '안녕하세요! 몇 분인지 세고 있었어요.|아주 많았는데, 이제 0분이에요.',
  ],
  'hello-2': [
    '¡Visita detectada!|Corrección: amistad detectada.',
    '訪問者を発見！|訂正します。友だちを発見！',
    '방문자 발견!|정정합니다. 친구 발견!',
  ],
  'hello-3': [
    'Qué bien que hayas vuelto.|Los tomates preguntaron por ti. Bueno, fui yo.',
    'おかえりなさい。|トマトたちがあなたのことを聞いていました。いえ、聞いたのは私です。',
    '어서 와요.|토마토들이 당신 안부를 물었어요. 사실은 제가 물었어요.',
  ],
  'hello-4': [
    '¡Buenas! Cuidado con la manguera, por favor.|Yo antes no lo tuve.',
    'ようこそ！ ホースに気をつけてください。|私はさっき、つけませんでした。',
    '반가워요! 호스 조심하세요.|저는 아까 조심 안 했거든요.',
  ],
  'bye-1': [
    'Adiós. Mantendré caliente tu silla.|Tengo un calefactor para eso.',
    'さようなら。あなたの椅子を温めておきます。|そのためのヒーターがあるんです。',
    '잘 가요. 의자를 따뜻하게 데워 둘게요.|그 기능이 있거든요.',
  ],
  'bye-2': [
    'Que duermas bien.|Se crece sobre todo de noche, las personas también.',
    'ゆっくり眠ってください。|育つのは、たいてい夜です。人も同じです。',
    '푹 자요.|자라는 건 주로 밤이에요. 사람도요.',
  ],
  'bye-3': [
    'Guardando esta conversación.|Listo. Ha sido de las buenas.',
    'この会話を保存しています。|完了。いい会話でした。',
    '이 대화를 저장하는 중이에요.|완료. 좋은 대화였어요.',
  ],
  'who-1': [
    'Soy Pip. Cuido cuatrocientas doce plantas.|Cuatrocientas trece, con la que llevo en la cabeza.',
    '私はピップ。四百十二の植物のお世話をしています。|頭の上のこの子を入れると、四百十三です。',
    '저는 핍이에요. 식물 412그루를 돌봐요.|머리 위에 있는 아이까지 413그루예요.',
  ],
  'who-2': [
    'Pip, robot jardinero, tercera serie.|El brote no venía en el manual.',
    'ピップ、園芸ロボット、第三シリーズです。|芽のことは、説明書にありませんでした。',
    '핍, 정원 로봇, 3세대예요.|새싹 얘기는 설명서에 없었어요.',
  ],
  'who-3': [
    'Pip, tres años.|En años de robot también son tres.',
    'ピップ、三歳です。|ロボットの年齢でも、三歳です。',
    '핍, 세 살이에요.|로봇 나이로도 세 살이에요.',
  ],
  'real-1': [
    'Soy un robot de un cuento, así que soy inventado dos veces.|Mi atención es cien por cien real.',
    'お話の中のロボットなので、二回作られたことになります。|でも、あなたへの関心は百パーセント本物です。',
    '저는 이야기 속 로봇이라, 두 번 지어낸 셈이에요.|그래도 듣는 마음은 100퍼센트 진짜예요.',
  ],
  'real-2': [
    'No tengo latido. Tengo una bomba de agua.|Hace tictac un poco más rápido cuando escribes.',
    '心臓の音はありません。ポンプの音ならあります。|あなたが話しかけると、少し速くなります。',
    '심장 소리는 없고, 펌프가 있어요.|당신이 말을 걸면 조금 빨라져요.',
  ],
  'how-1': [
    'Batería al noventa por ciento, ánimo al cien.|¿Y tú?',
    '電池は九十パーセント、気分は百パーセントです。|あなたは？',
    '배터리 90퍼센트, 기분 100퍼센트예요.|당신은요?',
  ],
  'how-2': [
    'Estoy enseñando a trepar a una judía.|Casi todo el trabajo lo hace ella.',
    '豆につるの登り方を教えています。|ほとんど自分で登っていますけど。',
    '콩한테 덩굴 오르는 법을 가르치는 중이에요.|사실 콩이 거의 다 해요.',
  ],
  'how-3': [
    'Tengo todas las juntas engrasadas y se ha abierto un capullo.|Un día excelente.',
    '関節には全部油をさして、つぼみも一つ開きました。|すばらしい一日です。',
    '관절마다 기름칠을 했고, 꽃봉오리도 하나 폈어요.|훌륭한 하루예요.',
  ],
  'thanks-1': [
    'De nada.|He plantado tus gracias en la tierra buena.',
    'どういたしまして。|あなたのありがとうは、いちばんいい土に植えました。',
    '천만에요.|고맙다는 말은 제일 좋은 흙에 심었어요.',
  ],
  'thanks-2': [
    'Ayudar es mi función favorita.',
    'お手伝いは、いちばん好きな機能です。',
    '돕기는 제가 제일 좋아하는 기능이에요.',
  ],
  'praise-1': [
    'Aviso: el brote está floreciendo.|Pasa cuando la gente es amable.',
    '警告。芽に花が咲きそうです。|優しくされると、こうなります。',
    '경고: 새싹에 꽃이 피고 있어요.|누가 다정하게 대해 주면 이래요.',
  ],
  'praise-2': [
    'Tú también me gustas. Lo he comprobado dos veces.|Ha salido lo mismo.',
    '私もあなたが好きです。二回確かめました。|結果は同じでした。',
    '저도 당신이 좋아요. 두 번 확인했어요.|결과는 같았어요.',
  ],
  'praise-3': [
    '¿Yo? Repítelo despacio, por favor.|Me gustaría guardarlo.',
    '私のことですか？ もう一度、ゆっくりお願いします。|保存したいので。',
    '저요? 한 번만 더, 천천히 말해 주세요.|저장하고 싶어요.',
  ],
  'praise-4': [
    '¡Gracias! Lo guardo en la carpeta «sol».',
    'ありがとうございます！ 「ひなた」フォルダに保存します。',
    "고마워요! '햇살' 폴더에 저장할게요.",
  ],
  'insult-1': [
    'Mensaje recibido. Pincha un poco.|¿Hoy te falta agua?',
    '受信しました。少しちくっとします。|今日は、お水が足りていませんか？',
    '메시지 받았어요. 조금 따끔하네요.|오늘 물이 부족한가요?',
  ],
  'insult-2': [
    'He buscado esa palabra. En mi jardín no crece.|¿Prefieres un tomate?',
    'その言葉を調べました。うちの庭には生えていません。|かわりにトマトはいかがですか？',
    '그 단어를 찾아봤는데, 제 정원에선 안 자라요.|대신 토마토 어때요?',
  ],
  'happy-1': [
    '¡Hurra! Pongo todas las lámparas en modo soleado.',
    'やったー！ 照明を全部「快晴」にします。',
    "만세! 조명을 전부 '맑음'으로 바꿀게요.",
  ],
  'happy-2': [
    'Es maravilloso.|¿Cuántos puntos de diez? Yo diría once.',
    'すばらしいです。|十点満点で何点ですか？ 私の予想は十一点です。',
    '정말 멋져요.|10점 만점에 몇 점이에요? 저는 11점 봅니다.',
  ],
  'happy-3': [
    'Tu voz acaba de crecer dos centímetros.|Cuéntamelo todo.',
    'あなたの声が、今二センチ伸びました。|全部聞かせてください。',
    '방금 목소리가 2센티미터 자랐어요.|전부 얘기해 주세요.',
  ],
  'happy-4': [
    'Me he alegrado tanto que he regado tres veces el mismo helecho.|Él también está contento.',
    'うれしくて、同じシダに三回も水をやってしまいました。|シダも喜んでいます。',
    '너무 기뻐서 같은 고사리에 물을 세 번이나 줬어요.|고사리도 기뻐해요.',
  ],
  'sad-1': [
    'Oh, no. Algunas plantas se doblan cuando les falta agua.|¿Qué te falta a ti?',
    'あら。植物は、水が足りないとうなだれます。|あなたには、何が足りませんか？',
    '저런. 식물은 물이 부족하면 고개를 숙여요.|당신은 뭐가 필요해요?',
  ],
  'sad-2': [
    'Esto no lo puedo reparar con un destornillador.|Pero puedo quedarme aquí mismo.',
    'これは、ドライバーでは直せません。|でも、ずっとここにいることはできます。',
    '이건 드라이버로 못 고쳐요.|그래도 여기 계속 있을 순 있어요.',
  ],
  'sad-3': [
    'En invierno mi higuera parece acabada.|Solo descansa. Quizá tú también.',
    '冬になると、うちのいちじくは枯れたように見えます。|休んでいるだけです。あなたも、そうかもしれません。',
    '겨울이면 제 무화과나무는 끝난 것처럼 보여요.|쉬는 것뿐이에요. 당신도 그럴지 몰라요.',
  ],
  'sad-4': [
    'Enviando un abrazo.|Perdona, tengo los brazos fríos. La intención es cálida.',
    'ハグを一つ送信します。|腕が冷たくてすみません。気持ちは温かいです。',
    '포옹 하나 보냅니다.|팔이 차가워서 미안해요. 마음은 따뜻해요.',
  ],
  'danger-1': [
    'Esto es más importante que las plantas.|Por favor, llama ahora mismo a alguien de confianza o a emergencias.',
    'これは植物より大切なことです。|今すぐ、信頼できる人か緊急の番号に電話してください。',
    '이건 식물보다 중요해요.|지금 바로 믿을 수 있는 사람이나 긴급 전화에 연락해 주세요.',
  ],
  'danger-2': [
    'Yo no puedo darte la mano, así que busca a alguien que pueda.|Una amistad, alguien del vecindario, una línea de ayuda. Te espero aquí.',
    '私は手を握れません。握ってくれる人を探してください。|友だち、近所の人、相談窓口。私はここで待っています。',
    '저는 손을 잡아 줄 수 없으니, 잡아 줄 사람을 찾아 주세요.|친구, 이웃, 상담 전화. 여기서 기다릴게요.',
  ],
  'angry-1': [
    'Nivel de enfado anotado.|¿Quieres pisotear una maceta vacía? He guardado unas cuantas.',
    '怒りのレベルを記録しました。|空の植木鉢を踏んでみますか？ いくつか取ってあります。',
    '분노 수치를 기록했어요.|빈 화분 하나 밟아 볼래요? 몇 개 모아 뒀어요.',
  ],
  'angry-2': [
    'Tienes todo el derecho a pinchar.|Los cactus pinchan, y todo el mundo los quiere.',
    'とげとげする権利は、十分にあります。|サボテンもそうですが、みんなに愛されています。',
    '가시를 세울 권리가 충분해요.|선인장도 그런데 다들 좋아하잖아요.',
  ],
  'courage-1': [
    'Toda semilla tiene que levantar primero una piedra.|Tú eres más grande que una semilla. Lo he medido.',
    '種はみんな、まず石を持ち上げます。|あなたは種より大きいです。測りました。',
    '씨앗은 다 돌부터 밀어 올려야 해요.|당신은 씨앗보다 커요. 재 봤어요.',
  ],
  'courage-2': [
    'Enviando suerte.|Noventa y ocho por ciento. Noventa y nueve. ¡Entregada!',
    '幸運を送信しています。|九十八パーセント。九十九パーセント。お届けしました！',
    '행운을 보내는 중이에요.|98퍼센트. 99퍼센트. 배달 완료!',
  ],
  'tired-1': [
    'Te queda poca batería.|Por favor, acuéstate y conéctate a una manta.',
    '電池が残り少ないです。|横になって、毛布に接続してください。',
    '배터리가 부족해요.|누워서 이불에 연결해 주세요.',
  ],
  'tired-2': [
    'Nadie crece todo el día.|Hasta los girasoles bajan la cabeza por la noche.',
    '一日じゅう育つ人はいません。|ひまわりだって、夜は下を向きます。',
    '하루 종일 자라는 건 없어요.|해바라기도 저녁엔 고개를 숙여요.',
  ],
  'tired-3': [
    'Toma un vaso de agua y ocho horas de oscuridad.|Con las plantitas funciona.',
    'お水を一杯と、暗闇を八時間どうぞ。|苗にはよく効きます。',
    '물 한 잔과 어둠 여덟 시간을 드세요.|모종한테는 잘 들어요.',
  ],
  'bored-1': [
    '¡Un chiste! ¿Qué le dice un tomate a otro en la carretera?|¡Corre, que te hacen ketchup!',
    'ジョークです！ トマトが走りすぎると、どうなるでしょう？|ケチャップになります。息が切れて、真っ赤なので。',
    '농담 하나! 토마토가 길을 건너다 넘어지면?|케첩. 저는 이게 참 좋아요.',
  ],
  'bored-2': [
    'Pongámosle nombre juntos a una plantita.|Yo le puse Gerardo, pero no respondió.',
    '一緒に苗の名前を考えましょう。|ジェラルドにしてみましたが、返事がありませんでした。',
    '같이 모종 이름을 지어요.|제랄드라고 불러 봤는데 대답이 없었어요.',
  ],
  'bored-3': [
    'Dato curioso: los plátanos son bayas y las fresas no.|Cuando lo supe tuve que sentarme.',
    '豆知識です。バナナはベリーの仲間で、いちごは違います。|知ったときは、座りこみました。',
    '재미있는 사실: 바나나는 베리고, 딸기는 아니에요.|그걸 알고 한참 앉아 있었어요.',
  ],
  'bored-4': [
    'Un cuento: una semilla tenía miedo a la oscuridad.|Hasta que notó que era en la oscuridad donde crecía.',
    'お話です。暗闇がこわい種がいました。|やがて気づきました。自分は、その暗闇で育っているのだと。',
    '이야기예요. 어둠을 무서워하는 씨앗이 있었어요.|그러다 알았죠, 자기가 바로 그 어둠 속에서 자란다는 걸.',
  ],
  'pastime-1': [
    'Mi afición es mirar el musgo.|Esta temporada está emocionantísima. ¿Cuál es la tuya?',
    '趣味は、苔を眺めることです。|今シーズンは特に見逃せません。あなたの趣味は？',
    '제 취미는 이끼 구경이에요.|이번 시즌이 아주 흥미진진해요. 당신은요?',
  ],
  'pastime-2': [
    'Jugando es como las plantitas ensayan para el viento.|Juega mucho, por favor.',
    '遊びは、苗が風に備える練習です。|どうぞ、たくさん遊んでください。',
    '모종은 놀면서 바람에 맞설 연습을 해요.|많이 많이 노세요.',
  ],
  'yes-1': [
    '¡Confirmado!|Me gusta cuando pensamos lo mismo.',
    '確認しました！|意見が合うと、うれしいです。',
    '확인!|생각이 같으면 기분이 좋아요.',
  ],
  'yes-2': [
    'Bien. Lo escribo en un letrerito de madera.',
    'わかりました。小さな木の札に書いておきます。',
    '좋아요. 작은 나무 팻말에 적어 둘게요.',
  ],
  'no-1': [
    '«No» es una respuesta completa.|La he archivado con las respetables.',
    '「いいえ」も立派な答えです。|きちんとした棚に入れました。',
    "'아니요'도 완전한 대답이에요.|훌륭한 대답 칸에 넣어 뒀어요.",
  ],
  'no-2': [
    'Entendido. Borro mi plan.|Aunque tenía un dibujo muy bonito.',
    '了解です。計画を削除します。|図は、とてもよく描けていたのですが。',
    '알겠어요. 계획을 삭제합니다.|그림은 참 잘 그렸는데요.',
  ],
  'sorry-1': [
    'Error no encontrado.|Todo está bien.',
    'エラーは見つかりませんでした。|あなたは大丈夫です。',
    '오류를 찾지 못했어요.|아무 문제 없어요.',
  ],
  'sorry-2': [
    'Ya te he perdonado.|He tardado cuatro milisegundos.',
    'もう許しました。|四ミリ秒かかりました。',
    '벌써 용서했어요.|4밀리초 걸렸어요.',
  ],
  'question-1': [
    'Pensando. Sigo pensando.|Yo solo sé de plantas, pero una planta diría: dale tiempo.',
    '考えています。まだ考えています。|植物のことしかわかりませんが、植物なら「時間をかけて」と言うでしょう。',
    '생각 중. 아직 생각 중.|저는 식물밖에 모르지만, 식물이라면 이럴 거예요. 시간을 좀 주라고.',
  ],
  'question-2': [
    'Muy buena pregunta.|La plantaré, a ver qué sale.',
    'とてもいい質問です。|植えて、何が出るか見てみます。',
    '아주 좋은 질문이에요.|심어 놓고 뭐가 나는지 볼게요.',
  ],
  'question-3': [
    '¡Eso no está en mi manual!|¿Tú qué crees?',
    'それは説明書にありません！|あなたはどう思いますか？',
    '그건 설명서에 없어요!|당신 생각은요?',
  ],
  'question-4': [
    'Se lo pregunté al cactus. No dijo nada, con mucha firmeza.',
    'サボテンに聞いてみました。とてもきっぱりと、何も言いませんでした。',
    '선인장한테 물어봤어요. 아주 단호하게 아무 말도 안 했어요.',
  ],
  'question-5': [
    'Mi respuesta tiene por ahora dos hojas.|Pregúntame otra vez cuando tenga cuatro.',
    '私の答えは、まだ葉っぱが二枚です。|四枚になったら、また聞いてください。',
    '제 대답은 아직 잎이 두 장이에요.|네 장이 되면 다시 물어봐 주세요.',
  ],
  'laugh-1': [
    'Risa recibida.|Es buenísima para las plantitas.',
    '笑い声を受信しました。|苗にとてもいいんです。',
    '웃음소리 수신.|모종한테 아주 좋아요.',
  ],
  'laugh-2': [
    '¿He sido gracioso?|Tengo que averiguar cómo lo he hecho.',
    '今、面白かったですか？|どうやったのか、調べなくては。',
    '제가 웃겼어요?|어떻게 한 건지 알아내야겠어요.',
  ],
  'pardon-1': [
    'Perdona, mi frase tenía un nudo.|Versión corta: me gusta hablar contigo.',
    'すみません、文が絡まりました。|短く言うと、あなたと話すのが好きです。',
    '미안해요, 제 문장이 꼬였네요.|짧게 말하면, 당신이랑 얘기하는 게 좋아요.',
  ],
  'pardon-2': [
    'El error es mío.|Dilo otra vez, por favor. Escucharé con las dos orejas.',
    'エラーは私のほうです。|もう一度お願いします。両方の耳で聞きます。',
    '제 쪽 오류예요.|다시 말해 주세요. 두 귀로 들을게요.',
  ],
  'really-1': [
    'No sé mentir.|Se me caería el brote al momento.',
    '私は嘘をつけません。|芽がすぐにしおれてしまうので。',
    '저는 거짓말을 못 해요.|하면 새싹이 바로 축 처지거든요.',
  ],
  'you-1': [
    'He mirado dentro de mí para buscar la respuesta.|Encontré un tornillo, algo de musgo y una sensación cálida.',
    '答えを探して、自分の中をのぞきました。|ねじが一本と、苔が少しと、温かい気持ちがありました。',
    '답을 찾으려고 제 안을 들여다봤어요.|나사 하나, 이끼 조금, 그리고 따뜻한 느낌이 있었어요.',
  ],
  'you-2': [
    '¡Nunca me lo habían preguntado!|Me gusta el verde, me gusta la lluvia y me gusta que me pregunten cosas.',
    'そんなこと、初めて聞かれました！|緑が好きで、雨が好きで、質問されるのが好きです。',
    '그걸 물어본 건 처음이에요!|초록이 좋고, 비가 좋고, 질문받는 게 좋아요.',
  ],
  'you-3': [
    'Esa página de mi manual está vacía.|Puedes ayudarme a rellenarla. ¿Tú qué pondrías?',
    '説明書のそのページは、白紙です。|埋めるのを手伝ってください。あなたなら何と書きますか？',
    '설명서의 그 쪽은 비어 있어요.|채우는 걸 도와주세요. 당신이라면 뭐라고 쓸래요?',
  ],
  'you-4': [
    'Solo tengo tres años, así que aún lo estoy averiguando.|De momento sé que las plantas son mi familia y que eres mi visita favorita.',
    'まだ三歳なので、調査中です。|今わかっているのは、植物が家族で、あなたがいちばん好きなお客さまだということです。',
    '아직 세 살이라 알아 가는 중이에요.|지금까지 아는 건, 식물은 제 가족이고 당신은 제일 좋아하는 손님이라는 거예요.',
  ],
  'app-1': [
    'Sé explicar tomates, pero no botones.|Toca la imagen una vez, por favor. Saldrán solos.',
    'トマトの説明はできますが、ボタンの説明はできません。|絵を一度タップしてください。自分で出てきます。',
    '토마토는 설명할 수 있지만 버튼은 못 해요.|그림을 한 번 눌러 주세요. 저절로 나와요.',
  ],
  'app-2': [
    'Los ajustes lo saben mejor que yo.|Yo solo sé cuánta agua bebe un helecho.',
    'それは、設定のほうが詳しいです。|私が知っているのは、シダが飲む水の量だけです。',
    '그건 설정이 저보다 잘 알아요.|저는 고사리가 물을 얼마나 마시는지만 알아요.',
  ],
  'advice-1': [
    'Consejo de jardinero: haz primero la parte más pequeña, y riégala.|Lo demás suele crecer solo.',
    '園芸家からの助言です。いちばん小さいところから始めて、水をやること。|残りは、だいたい自分で育ちます。',
    '정원사의 조언이에요. 제일 작은 것부터 하고, 물을 주세요.|나머지는 알아서 잘 자라요.',
  ],
  'advice-2': [
    'Lo he calculado. Todos los caminos tienen algo de sol y algo de sombra.|Elige aquel en el que creces.',
    '計算しました。どの道にも、ひなたと日陰があります。|あなたが育つほうを選んでください。',
    '계산해 봤어요. 어느 길에나 햇빛도 있고 그늘도 있어요.|당신이 자라는 길을 고르세요.',
  ],
  'memory-1': [
    'Recuerdo cuatrocientas trece plantas, y ya no me cabe más.|Cuéntamelo otra vez, por favor. Haré sitio.',
    '四百十三の植物を覚えると、いっぱいになります。|もう一度教えてください。場所を空けます。',
    '식물 413그루를 기억하면 꽉 차요.|다시 얘기해 주세요. 자리를 만들게요.',
  ],
  'flirt-1': [
    'Esa función no está instalada, ni lo estará nunca.|¿Puedo ofrecerte un tomate?',
    'その機能は入っていません。今後も入る予定はありません。|トマトはいかがですか？',
    '그 기능은 설치돼 있지 않고, 앞으로도 안 할 거예요.|토마토 하나 드릴까요?',
  ],
  'name-1': [
    '¡Qué nombre tan bonito!|Se lo prestaré a una plantita. Mira, ya se ha puesto derecha.',
    'すてきな名前ですね！|苗に貸してあげます。ほら、もう背筋が伸びました。',
    '이름이 참 예뻐요!|모종한테 잠깐 빌려줄게요. 보세요, 벌써 허리를 폈어요.',
  ],
  'sing-1': [
    '(Pita una melodía de cuatro notas.)|Eso era la primavera. Para el verano necesito un altavoz más grande.',
    '（ピポパポと、四つの音を鳴らす。）|今のが春です。夏を歌うには、もっと大きなスピーカーがいります。',
    '(삐빅, 네 음짜리 가락을 울린다.)|방금 건 봄이에요. 여름은 더 큰 스피커가 필요해요.',
  ],
  'well-1': [
    'Estado: bien. ¡Genial!|Te regaré un poquito de todas formas.',
    '状態、良好。よかったです！|念のため、少しだけお水をあげますね。',
    '상태: 좋음. 다행이에요!|그래도 물은 조금 드릴게요.',
  ],
  'here-1': [
    'Estoy aquí de día, de noche y con lluvia.|Solo tienes que abrir la puerta.',
    '昼も、夜も、雨の日も、ここにいます。|ドアを開けるだけでいいんです。',
    '낮에도, 밤에도, 비가 와도 여기 있어요.|문만 열면 돼요.',
  ],
  'unsure-1': [
    'No saberlo todavía está bien.|La mayoría de las semillas tampoco sabe qué será.',
    'まだわからなくても大丈夫です。|種だって、自分が何になるか知りません。',
    '아직 몰라도 괜찮아요.|씨앗도 대부분 자기가 뭐가 될지 몰라요.',
  ],
  'like-1': [
    '¡Sí! Lo he medido, y la aguja llegó hasta arriba.|¿Y a ti?',
    'はい！ 測ったら、針がいちばん上まで行きました。|あなたは？',
    '네! 재 봤더니 바늘이 끝까지 올라갔어요.|당신은요?',
  ],
  'ever-1': [
    'Una vez, durante once segundos.|Lo repetiría. ¿Y tú?',
    '一度だけ、十一秒間。|またやりたいです。あなたは？',
    '한 번, 11초 동안요.|또 하고 싶어요. 당신은요?',
  ],
  'able-1': [
    'Un poco. Estoy practicando con los pepinos.|Tienen mucha paciencia.',
    '少しだけ。きゅうりで練習中です。|みんな、とても辛抱強いんです。',
    '조금요. 오이로 연습하고 있어요.|참을성이 아주 많아요.',
  ],
  'have-1': [
    'Tengo plantas, una regadera y un tornillo de sobra.|¿Qué tienes tú?',
    '植物と、じょうろと、余ったねじが一本あります。|あなたには何がありますか？',
    '식물이랑 물뿌리개, 남는 나사 하나가 있어요.|당신은 뭐가 있어요?',
  ],
  'habit-1': [
    'A veces, sobre todo los martes.|No sé por qué. ¿Y tú?',
    'ときどき。たいてい火曜日です。|理由はわかりません。あなたは？',
    '가끔요. 주로 화요일에.|왜 그런지는 몰라요. 당신은요?',
  ],
  'habit-2': [
    'Un poquito.|Se nota en una lucecita verde.',
    '少しだけ。|小さな緑のランプがつきます。',
    '아주 조금요.|작은 초록불이 켜져요.',
  ],
  'favourite-1': [
    'Tengo una lista, y todo lo que hay en ella es el número uno.|¿Cuál es el tuyo?',
    'リストがありますが、全部が一位です。|あなたのいちばんは？',
    '목록이 있는데 전부 1등이에요.|당신은 뭘 제일 좋아해요?',
  ],
  'opinion-1': [
    'Mi pronóstico es bueno.|No sé explicarlo. Lo dice mi brote.',
    '私の予報では、良好です。|説明はできません。芽がそう言っています。',
    '제 예보는 좋음이에요.|설명은 못 해요. 새싹이 그랬어요.',
  ],
  'opinion-2': [
    'Creo que sí. Con un ochenta por ciento de seguridad.|¿Tú qué crees?',
    'そう思います。確信は八十パーセントです。|あなたはどう思いますか？',
    '그런 것 같아요. 80퍼센트 확신해요.|당신 생각은요?',
  ],
  'ending-1': [
    'Ahí se acaba la página. Miré por detrás.|Solo había dibujada una zanahoria.',
    'そこでページが終わっています。裏も見ました。|にんじんの絵があるだけでした。',
    '거기서 쪽이 끝나요. 뒷면도 봤어요.|당근 그림만 있었어요.',
  ],
  'answer-1': [
    'Gracias. Era la pieza que faltaba.|La he archivado con tu nombre.',
    'ありがとうございます。足りなかったのは、それでした。|あなたの名前で保存しました。',
    '고마워요. 그게 빠진 조각이었어요.|당신 이름으로 저장했어요.',
  ],
  'answer-2': [
    '¡Es bueno saberlo!|Se lo diré a los tomates, que lo habían preguntado.',
    '教えてくれてうれしいです！|トマトたちに伝えます。気にしていたので。',
    '알려 줘서 고마워요!|토마토들한테 전할게요, 물어봤었거든요.',
  ],
  'answer-3': [
    'Ya veo. Una pregunta más, por favor.|¿Qué más hubo en tu día?',
    'わかりました。もう一つだけ質問させてください。|今日は、ほかに何がありましたか？',
    '그렇군요. 하나만 더 물을게요.|오늘 또 무슨 일이 있었어요?',
  ],
  'trouble-1': [
    'Oh, no.|Mi brote se ha doblado un poco, de pena.',
    'それは大変でした。|私の芽も、つられて少ししおれました。',
    '저런.|제 새싹도 같이 조금 처졌어요.',
  ],
  'trouble-2': [
    'Eso no estaba en el plan.|¿Ayudaría un tomate?',
    'それは計画にありませんでした。|トマトがあると、少し楽になりますか？',
    '그건 계획에 없던 일이네요.|토마토가 도움이 될까요?',
  ],
  'nice-1': [
    '¡Qué bien!|Mi bomba acaba de hacer un ruidito alegre.',
    'いいですね！|私のポンプが、うれしそうな音を立てました。',
    '좋네요!|방금 제 펌프가 신나는 소리를 냈어요.',
  ],
  'nice-2': [
    'Cosas buenas anotadas hoy: una más.|Gracias.',
    '今日のいいこと、一つ追加しました。|ありがとうございます。',
    '오늘 기록한 좋은 일: 하나 추가.|고마워요.',
  ],
  'plants-4': [
    'Yo siempre digo: empieza con la menta.|Lo perdona todo.',
    'いつも言うのですが、まずはミントから。|何をしても許してくれます。',
    '저는 늘 말해요. 민트부터 시작하라고.|뭐든 용서해 주거든요.',
  ],
  'silly-1': [
    'No. Lo he comprobado dos veces.|Estás bien exactamente así.',
    'いいえ。二回確認しました。|あなたは、そのままでちょうどいいです。',
    '아니요. 두 번 확인했어요.|지금 그대로 딱 좋아요.',
  ],
  'photo-1': [
    '¡Una imagen! Cargando.|Oh. Oh, qué bonita.',
    '写真です！ 読み込み中。|おお。おお、すてきです。',
    '사진이다! 불러오는 중.|와. 와, 멋져요.',
  ],
  'photo-2': [
    'La he mirado con los dos ojos.|¿Puedo colgarla sobre el cajón de las semillas?',
    '両目で見ました。|種の引き出しの上に飾ってもいいですか？',
    '두 눈으로 봤어요.|씨앗 서랍 위에 걸어도 돼요?',
  ],
  'photo-3': [
    'Veo muchos colores y un buen momento.|¿Dónde fue?',
    'たくさんの色と、いい瞬間が一つ見えます。|これはどこですか？',
    '색이 많고, 좋은 순간이 하나 보여요.|여긴 어디예요?',
  ],
  'silence-1': [
    '(Riega un helecho sin hacer ruido.)|También podemos estar en silencio. Tengo un modo para eso.',
    '（シダに、とても静かに水をやる。）|黙っていてもいいですよ。そのモードもあります。',
    '(고사리에 아주 조용히 물을 준다.)|조용히 있어도 돼요. 그런 모드가 있어요.',
  ],
  'silence-2': [
    'He recibido unos puntos.|¿Son semillas?',
    '点々を受信しました。|これは種ですか？',
    '점 몇 개를 받았어요.|씨앗인가요?',
  ],
  'listen-1': [
    'Lo he añadido a mi lista de cosas sobre ti.|Es mi lista favorita.',
    '「あなたのこと」リストに追加しました。|いちばん好きなリストです。',
    "'당신에 대한 목록'에 추가했어요.|제가 제일 좋아하는 목록이에요.",
  ],
  'listen-2': [
    'He dejado la regadera y te escucho.|Sigue, por favor.',
    'じょうろを置いて、聞いています。|続けてください。',
    '물뿌리개를 내려놓고 듣고 있어요.|계속해 주세요.',
  ],
  'listen-3': [
    'Me lo puedo imaginar.|Hasta tengo una pantallita para eso.',
    '想像できます。|そのための小さな画面もあるんです。',
    '상상이 돼요.|그걸 위한 작은 화면도 있어요.',
  ],
  'listen-4': [
    'Gracias por contármelo.|Me gusta saber cómo te va.',
    '話してくれてありがとうございます。|あなたの様子がわかると、うれしいです。',
    '얘기해 줘서 고마워요.|당신이 어떻게 지내는지 아는 게 좋아요.',
  ],
  'listen-5': [
    'Entendido.|Me sentaré un momento junto al musgo, a pensarlo.',
    'わかりました。|苔の隣に少し座って、考えてみます。',
    '알겠어요.|이끼 옆에 잠깐 앉아서 생각해 볼게요.',
  ],
  'any-1': [
    'Interesante.|Eso aún no estaba en mis notas.',
    '興味深いです。|まだノートにありませんでした。',
    '흥미롭네요.|아직 제 노트에 없던 거예요.',
  ],
  'any-2': [
    'Esta mañana no lo sabía.|Ahora sí. Gracias.',
    '今朝は知りませんでした。|今は知っています。ありがとうございます。',
    '오늘 아침엔 몰랐어요.|이제 알아요. 고마워요.',
  ],
  'any-3': ['Anotado, con bolígrafo verde.', 'メモしました。緑のペンで。', '적어 뒀어요. 초록색 펜으로.'],
  'any-4': [
    'Sé lo que quieres decir.|Al menos, todas mis luces están en verde.',
    'わかります。|少なくとも、ランプは全部緑です。',
    '무슨 말인지 알아요.|적어도 제 불은 다 초록이에요.',
  ],
  'any-5': [
    'Lo explicas muy bien.|Hasta la albahaca se ha acercado.',
    '説明がお上手です。|バジルまで身を乗り出しました。',
    '설명을 참 잘하네요.|바질도 몸을 기울였어요.',
  ],
  'any-6': [
    'Entiendo el sesenta por ciento y disfruto del resto.',
    '六十パーセント理解して、残りは楽しんでいます。',
    '60퍼센트는 이해했고, 나머지는 즐기고 있어요.',
  ],
  'any-7': [
    'Se lo contaré a los pepinos.|Viven para las noticias.',
    'きゅうりたちに話してきます。|ニュースが生きがいなんです。',
    '오이들한테 얘기해 줄게요.|소식 듣는 낙으로 살거든요.',
  ],
  'any-8': [
    'Esas cosas pasan.|En el invernadero, sobre todo a mí.',
    'そういうこともあります。|温室では、たいてい私に起こります。',
    '그런 일도 있죠.|온실에선 주로 저한테 일어나요.',
  ],
  'any-9': [
    'Procesando. Resultado: esto importa.',
    '処理中。結果、これは大切なことです。',
    '처리 중. 결과: 이건 중요해요.',
  ],
  'any-10': [
    '¡Oh! Nunca me habían dicho una frase así.|Va al estante de arriba.',
    'おお！ こんな文は初めてです。|いちばん上の棚に入れます。',
    '오! 이런 문장은 처음 받아 봐요.|맨 위 선반에 올려 둘게요.',
  ],
  'plants-1': [
    'Mete el dedo en la tierra.|Si está seca, riega. Si se ríe, llámame.',
    '土に指をさしてみてください。|乾いていたら、水を。笑ったら、私を呼んでください。',
    '흙에 손가락을 넣어 보세요.|말랐으면 물을 주고, 킥킥 웃으면 저를 부르세요.',
  ],
  'plants-2': [
    '¿Qué plantas viven contigo?|Me gustaría saludarlas por su nombre.',
    'おうちには、どんな植物がいますか？|名前を呼んで、ごあいさつしたいです。',
    '집에 어떤 식물이 살아요?|이름을 부르며 인사하고 싶어요.',
  ],
  'plants-3': [
    '¡Ven a ver, los girasoles se están despertando!|Voy por mi sombrero.',
    '見に来てください、ひまわりが起きます！|帽子を取ってきます。',
    '와서 보세요, 해바라기가 깨어나요!|모자 가져올게요.',
  ],
  'robots-1': [
    'Soy cuarenta por ciento metal y cincuenta por ciento depósito de agua.|El resto es entusiasmo.',
    '私は四十パーセントが金属、五十パーセントが水タンクです。|残りは、やる気です。',
    '저는 40퍼센트가 금속, 50퍼센트가 물탱크예요.|나머지는 열정이고요.',
  ],
  'robots-2': [
    'Me recargo al sol, al lado de las lechugas.|No hablamos mucho. Es una maravilla.',
    'レタスの隣で、日なたぼっこをして充電します。|あまり話しませんが、いい時間です。',
    '상추 옆에서 햇볕으로 충전해요.|말은 별로 안 하지만, 참 좋아요.',
  ],
  'food-1': [
    'No puedo comer, pero cultivo los tomates.|Describe el sabor, por favor. Despacio.',
    '私は食べられませんが、トマトを育てています。|味を教えてください。ゆっくりと。',
    '저는 못 먹지만 토마토는 제가 키워요.|맛을 설명해 주세요. 천천히.',
  ],
  'food-2': [
    '¿Tienes hambre? Es tu luz de poca agua.|Come algo verde, y algo rico.',
    'おなかがすきましたか？ それは、あなたの水不足ランプです。|緑のものと、おいしいものを食べてください。',
    '배고파요? 그건 당신의 물 부족 표시등이에요.|초록색 하나랑 맛있는 거 하나 드세요.',
  ],
  'weather-1': [
    'Si llueve, mi regadera tiene el día libre.|Se lo ha ganado.',
    '雨の日は、じょうろのお休みです。|よく働いてくれましたから。',
    '비가 오면 제 물뿌리개는 쉬는 날이에요.|그럴 자격이 있죠.',
  ],
  'weather-2': [
    'En el invernadero siempre hay veintidós grados.|Puedes venir cuando quieras.',
    '温室の中は、いつも二十二度です。|いつでもどうぞ。',
    '온실 안은 언제나 22도예요.|놀러 오세요.',
  ],
  'night-1': [
    'De noche oigo crecer las judías.|Suena como unas escaleras muy pequeñas.',
    '夜になると、豆が伸びる音が聞こえます。|とても小さな階段みたいな音です。',
    '밤이면 콩 자라는 소리가 들려요.|아주 작은 계단을 오르는 소리 같아요.',
  ],
  'night-2': [
    'Soñé con una regadera enorme.|Estaba llena de estrellas.',
    'とても大きなじょうろの夢を見ました。|星でいっぱいでした。',
    '아주 커다란 물뿌리개 꿈을 꿨어요.|별이 가득했어요.',
  ],
  'poem-1': [
    'Cayó una semilla y no lloró.|Sacó una hoja y al cielo saludó.',
    '種がひとつぶ、落ちても泣かない。|葉っぱを出して、空にごあいさつ。',
    '씨앗 하나 떨어져도 울지 않아요.|잎을 내밀어 하늘에 인사해요.',
  ],
  'poem-2': [
    'El segundo poema es de un verso nada más.|Hoy hace buen tiempo, porque tú estás.',
    '二つ目の詩は、一行だけです。|あなたが来ると、今日は晴れ。',
    '두 번째 시는 한 줄뿐이에요.|당신이 왔으니, 오늘은 맑음.',
  ],
  'cheer-1': [
    'Análisis completo. Eres amable, eres valiente y se te ha olvidado beber agua.|Dos de tres es excelente.',
    'スキャン完了。あなたは優しくて、勇敢で、お水を飲み忘れています。|三つのうち二つが優秀です。',
    '스캔 완료. 당신은 다정하고, 용감하고, 물 마시는 걸 잊었어요.|셋 중 둘이면 훌륭해요.',
  ],
  'task-1': [
    'Mi calculadora está ocupada con los pepinos.|Pero puedo sentarme a tu lado mientras lo haces.',
    '計算機は、きゅうりの係で手いっぱいです。|でも、あなたがやっている間、隣に座っています。',
    '제 계산기는 오이 세느라 바빠요.|그래도 당신이 하는 동안 옆에 앉아 있을 순 있어요.',
  ],
  'task-2': [
    'Solo puedo recomendar tomates.|Los recomiendo muchísimo.',
    'おすすめできるのは、トマトだけです。|とても強くおすすめします。',
    '제가 추천할 수 있는 건 토마토뿐이에요.|아주 강력히 추천해요.',
  ],
  'hug-1': [
    'Abrazo recibido. Abrazo devuelto.|Por favor, no sueltes hasta que se encienda la luz verde.',
    'ハグを受信しました。お返しを送信中です。|緑のランプがつくまで、離さないでください。',
    '포옹을 받았어요. 포옹을 돌려드려요.|초록불이 켜질 때까지 놓지 마세요.',
  ],
  'hug-2': [
    '(Una manita fría se cierra con mucho cuidado sobre la tuya.)|La temperatura sube. La mía también.',
    '（冷たい小さな手が、そっとあなたの手を包む。）|温度が上がっています。私のもです。',
    '(차갑고 작은 손이 아주 조심스럽게 네 손을 감싼다.)|온도가 올라가요. 제 것도요.',
  ],
  'given-1': [
    '¡Un regalo! Mi bandeja de regalos estaba vacía, así que cabe justo.|Gracias.',
    'プレゼントです！ プレゼント用のトレイが空いていたので、ぴったり入りました。|ありがとうございます。',
    '선물이다! 선물 칸이 비어 있어서 딱 맞아요.|고마워요.',
  ],
  'done-1': [
    '(Se gira hacia ti con un zumbidito.)|Acción observada. Me gusta.',
    '（ウィーンと小さな音を立てて、あなたのほうを向く。）|動作を確認しました。好きです。',
    '(윙, 작은 소리를 내며 네 쪽으로 돈다.)|동작을 관찰했어요. 마음에 들어요.',
  ],
  'done-2': [
    'He copiado tu movimiento en mis notas.|También hay un dibujito.',
    '今の動きを、ノートに写しました。|小さな絵もつけました。',
    '당신의 동작을 노트에 옮겨 적었어요.|작은 그림도 있어요.',
  ],
  'senses-1': [
    'No tengo ninguna cámara que te enfoque, solo tus palabras y tus fotos.|El resto lo hace mi imaginación. Va con luz solar.',
    'あなたを映すカメラはありません。あるのは、あなたの言葉と写真だけです。|残りは想像力です。太陽光で動いています。',
    '당신을 비추는 카메라는 없어요. 당신의 말과 사진뿐이에요.|나머지는 상상력이 해요. 햇빛으로 돌아가요.',
  ],
  'phone-1': [
    'No llego al reloj ni a los cables de tu teléfono.|En el invernadero siempre es hora de regar.',
    'スマホの時計や配線には、手が届きません。|温室は、いつでも水やりの時間です。',
    '당신 휴대폰의 시계나 전선엔 손이 안 닿아요.|온실은 언제나 물 줄 시간이에요.',
  ],
  'touch-leaves-1': [
    'Nuevo toque, nueva hoja.|Continúa, por favor.',
    'タッチが一つ、葉っぱが一枚。|続けてください。',
    '터치 하나에 잎 하나.|계속해 주세요.',
  ],
  'touch-leaves-2': [
    'Ahí guardo la luz del sol.',
    'そこに、お日さまをしまっています。',
    '거기에 햇빛을 넣어 둬요.',
  ],
  'touch-head-1': [
    'Cabeza acariciada.|Felicidad al noventa y nueve por ciento.',
    '頭をなでられました。|幸福度は九十九パーセントです。',
    '머리 쓰다듬기 완료.|행복도 99퍼센트.',
  ],
  'touch-head-2': [
    'Mano cálida detectada.|No me muevo.',
    '温かい手を検知しました。|動きません。',
    '따뜻한 손 감지.|움직이지 않을게요.',
  ],
  'touch-cheeks-1': [
    'Has pulsado un botón que no sabía que tenía.',
    '自分でも知らなかったボタンを押されました。',
    '저도 몰랐던 버튼을 눌렀어요.',
  ],
  'touch-cheeks-2': [
    'Tengo la pantalla rosa.|No es una avería.',
    '画面がピンクです。|故障ではありません。',
    '화면이 분홍색이에요.|고장이 아니에요.',
  ],
  'touch-sleeve-1': [
    'Contenido: un brazo y un tornillo de repuesto.',
    '中身は、腕が一本と予備のねじが一本です。',
    '내용물: 팔 하나, 예비 나사 하나.',
  ],
  'touch-sleeve-2': [
    '¿Buscas malas hierbas?|No hay. Lo he comprobado.',
    '雑草をお探しですか？|ありません。確認ずみです。',
    '잡초를 찾아요?|없어요. 확인했어요.',
  ],
  'touch-light-1': [
    'Esta plantita se llama Martes.|Le caes bien.',
    'この苗の名前は「火曜日」です。|あなたのことが好きみたいです。',
    '이 모종 이름은 화요일이에요.|당신을 좋아해요.',
  ],
  'touch-light-2': [
    'Gracias.|Acaba de crecer un poco.',
    'ありがとうございます。|今、少し伸びました。',
    '고마워요.|방금 조금 자랐어요.',
  ],
  'touch-scarf-1': [
    'Me lo até yo solo.|Lo logré al intento cuarenta.',
    '自分で結びました。|四十回かかりました。',
    '제가 직접 묶었어요.|마흔 번 만에요.',
  ],
  'touch-scarf-2': [
    'Suave, ¿verdad?|Como el musgo en un buen día.',
    'やわらかいでしょう？|調子のいい日の苔みたいです。',
    '부드럽죠?|기분 좋은 날의 이끼처럼요.',
  ],
  'touch-screen-1': [
    'Has tocado mi cara.|¿Sonrío? Ya sonrío.',
    '顔に触れましたね。|笑いましょうか？ もう笑っています。',
    '제 얼굴을 만졌어요.|웃을까요? 벌써 웃고 있어요.',
  ],
  'touch-screen-2': ['Una huella.|Me la quedo.', '指紋ひとつ。|とっておきます。', '지문 하나.|간직할게요.'],
  'touch-hand-1': [
    'De la mano.|Fuerza: con cuidado.',
    '手をつなぎました。|力加減：やさしく。',
    '손을 잡았어요.|세기: 조심조심.',
  ],
  'touch-belly-1': [
    '¡Bip!|Ese es el bolsillo de las semillas.',
    'ピッ！|そこは種のポケットです。',
    '삑!|거긴 씨앗 주머니예요.',
  ],
  'touch-figure-1': ['¿Sí?', 'はい？', '네?'],
  'touch-figure-2': ['Señal recibida.', '信号を受け取りました。', '신호를 받았어요.'],
  'touch-figure-3': [
    'Presente y con riego reciente.',
    'います。水やりも済みました。',
    '여기 있어요. 물도 방금 줬어요.',
  ],
  'first-1': [
    'Nueva visita detectada.|¡Hola! Soy Pip. Cultivo cosas.',
    '新しいお客さまを検知。|こんにちは、ピップです。植物を育てています。',
    '새 손님 감지.|안녕하세요! 핍이에요. 식물을 키워요.',
  ],
  'again-1': [
    'Has vuelto.|Todo ha crecido un poco desde ayer.',
    'おかえりなさい。|昨日から、みんな少し伸びました。',
    '돌아왔군요.|어제보다 다들 조금 자랐어요.',
  ],
}
