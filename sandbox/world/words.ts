/*
 * Supplies the word lists by which understand.ts recognises what a message is about. There,
 * writtenIn picks the languages by the script of the text, pattern turns each list into one cached
 * regular expression, and a hit counts unless a negation stands next to it. Hits in INTENT_WORDS
 * become intents, ranked by WEIGHTS, while wishedScene needs WEAR_WORDS to look for a change of
 * outfit. TOPICS holds lists of the same shape by subject, as the interests of a role need them.
 * Text in Latin script is tested against "en" and "es" alike, so a word added to one also reacts
 * to messages in the other language.
 */
import type { Intent } from './types'

/**
 * Words that give away what a message is about, in every language of the app. A bar parts them. Latin ones stand
 * alone, or begin a longer one when they end in "*"; the others may stand anywhere. Accents and Traditional
 * characters make no difference.
 */
export type Words = Partial<Record<'en' | 'es' | 'zh' | 'ja' | 'ko', string>>

export const INTENT_WORDS: Partial<Record<Intent, Words>> = {
  danger: {
    en: 'kill myself|want to die|wish i was dead|suicid*|end my life|hurt myself|self-harm|don’t want to live|no reason to live',
    es: 'matarme|suicid*|quiero morir*|no quiero vivir|quitarme la vida|hacerme daño',
    zh: '不想活|想死|自杀|自残|活不下去|活着没意思|结束生命|去死算了',
    ja: '死にたい|自殺|消えたい|生きたくない|自分を傷つけ',
    ko: '죽고 싶|죽고싶|자살|자해|살기 싫|사라지고 싶',
  },
  hello: {
    en: 'hi|hello|hey|hiya|good morning|good evening|good afternoon|morning|i am back|i am home|nice to meet you',
    es: 'hola|buenos días|buenas|buenas tardes|he vuelto|encantad*',
    zh: '你好|您好|嗨|哈喽|早上好|早安|晚上好|下午好|在吗|我回来了|我来了|认识你',
    ja: 'こんにちは|こんばんは|おはよう|やあ|ただいま|はじめまして',
    ko: '안녕|반가|좋은 아침|나 왔어|다녀왔',
  },
  bye: {
    en: 'bye|goodbye|good night|goodnight|see you|talk later|gotta go|have to go|going to bed|going to sleep',
    es: 'adiós|hasta luego|hasta mañana|buenas noches|me voy|nos vemos',
    zh: '再见|拜拜|晚安|回头聊|先走了|去睡|睡觉了|明天见|下次聊',
    ja: 'さようなら|おやすみ|またね|また明日|じゃあね|もう寝る',
    ko: '잘 자|잘자|안녕히|내일 봐|나중에 봐|이만 갈게|자러 갈',
  },
  who: {
    en: 'who are you|your name|about yourself|about you|how old are you|where are you from|where do you live|your age|your job',
    es: 'quién eres|cómo te llamas|tu nombre|cuántos años tienes|de dónde eres|dónde vives|háblame de ti',
    zh: '你是谁|叫什么|介绍一下|你多大|你几岁|哪里人|你的名字|你住哪|你住在|你是什么|说说你自己',
    ja: 'あなたは誰|だれですか|お名前|名前は|何歳|いくつですか|どこに住|自己紹介',
    ko: '누구야|누구세요|이름이|몇 살|어디 살|자기소개|어디서 왔',
  },
  age: {
    en: 'how old|your age',
    es: 'cuántos años',
    zh: '你多大|你几岁|多少岁|你的年龄',
    ja: '何歳|いくつですか|おいくつ',
    ko: '몇 살|나이가',
  },
  real: {
    en: 'are you real|are you human|are you a human|are you a person|are you a robot|are you an ai|are you a bot|are you an ai*|chatbot|artificial',
    es: 'eres real|eres human*|eres una persona|eres un robot|eres una ia|inteligencia artificial',
    zh: '你是真的|你是真人|你是人吗|你是机器人|你是不是机器人|你是不是真|人工智能|你是程序|你是ai',
    ja: '本物ですか|本物なの|人間ですか|人間なの|ロボットですか|ロボットなの|人工知能|aiなの|aiですか',
    ko: '진짜야|진짜 사람|사람이야|로봇이야|인공지능|ai야',
  },
  how: {
    en: 'how are you|how is it going|how’s it going|how are things|what are you doing|what are you up to|what’s up|how was your|how do you feel|your day|what did you do|what have you been',
    es: 'cómo estás|qué tal|qué haces|qué estás haciendo|cómo te va|tu día|qué hiciste|qué has hecho',
    zh: '你好吗|最近怎么样|过得怎么样|在干什么|在干嘛|在做什么|忙什么|忙啥|今天怎么样|心情怎么样|今晚做什么|今天做了什么|今天干了什么|今天都做了',
    ja: '元気|調子はどう|何してる|なにしてる|何をして|何してた|何をした',
    ko: '잘 지내|어떻게 지내|뭐 해|뭐해|뭐 하고|기분이 어때|오늘 어땠|뭐 했',
  },
  thanks: {
    en: 'thank*|thx|i appreciate|grateful|that helped',
    es: 'gracias|te lo agradezco|me has ayudado',
    zh: '谢谢|多谢|感谢|谢啦|帮了大忙',
    ja: 'ありがとう|感謝|助かった|助かりました',
    ko: '고마워|고맙|감사',
  },
  praise: {
    en: 'love you|love me|like you|like me|miss you|missed you|marry me|be my|beautiful|pretty|cute|lovely|sweet|kind of you|you are great|you are wonderful|you are funny|you are right|smart|amazing|my friend|hug*|nice outfit|made me smile|made me laugh',
    es: 'te quiero|te amo|me gustas|me quieres|te extraño|te echo de menos|guap*|bonit*|linda|lindo|eres genial|cásate|abraz*|me haces reír',
    zh: '喜欢你|喜欢我吗|爱你|爱我吗|想你了|好想你|娶你|嫁给我|在一起吧|好美|漂亮|可爱|温柔|真棒|厉害|聪明|好看|抱抱|最好的朋友|我笑了',
    ja: '好きだよ|好きです|大好き|愛してる|会いたかった|かわいい|可愛い|きれい|素敵|すごい|優しい|結婚して|ハグ|笑っちゃった',
    ko: '좋아해|사랑해|보고 싶었|보고싶었|귀여|예쁘|예뻐|멋져|멋지|대단|똑똑|착해|안아 줘|안아줘|결혼하자',
  },
  happy: {
    en: 'happy|glad|great news|good news|i won|we won|i passed|i made it|got the job|got promoted|got married|getting married|excited|wonderful day|good day|great day|yay|birthday|new year|christmas|lottery|fell in love',
    es: 'feliz|content*|buenas noticias|he aprobado|aprobé|gané|hemos ganado|conseguí el trabajo|emocionad*|cumpleaños|año nuevo|navidad|me caso',
    zh: '开心|高兴|快乐|好消息|通过了|考上了|考过了|升职|涨工资|激动|太棒了|生日|中奖|结婚|脱单|赢了|过得很好|过得不错',
    ja: '嬉しい|うれしい|楽しい|幸せ|合格|いい知らせ|勝った|誕生日|おめでとう|結婚する|やった',
    ko: '행복|기뻐|기쁘|신나|좋은 소식|합격|붙었|이겼|생일|새해|결혼해|결혼한',
  },
  sad: {
    en: 'sad|lonely|alone|cry*|hurt*|heartbroken|broke up|break up|depress*|down today|unhappy|lost my|i lost|died|passed away|afraid|scared|worried|anxious|nobody|miss my|i miss|not okay|not ok|not fine|not good|yelled at me|shouted at me|fired|failed|feel lost|feel so small|hard day|is sick|in hospital|stay for a while|stay with me*|it gets better|somebody to talk to|sit here|don’t know what to do',
    es: 'triste|sola|estoy solo|me siento solo|llor*|me duele|me dejó|rompimos|deprimid*|murió|falleció|miedo|preocupad*|nadie|extraño a|echo de menos a|no estoy bien|me despidieron|suspendí',
    zh: '难过|伤心|孤独|孤单|哭|失恋|分手|抑郁|不开心|去世|走了以后|害怕|担心|焦虑|没人|没有人|委屈|想家|想妈妈|想爸爸|想一个人|想念|不太好|不好受|骂了我|骂我|被裁|失业|没考好|挂科|迷路|渺小|太难了|难受|猫生病|狗生病|妈妈生病|爸爸生病|住院|陪我一会|陪陪我|会好起来|找人说说话|坐一会儿',
    ja: '悲しい|悲し|寂しい|さみしい|泣|つらい|辛い|失恋|別れた|亡くな|怖い|不安|心配|誰も|落ち込|怒られた|クビ|落ちた',
    ko: '슬프|슬퍼|외로|울었|울고|힘들|헤어졌|이별|우울|돌아가셨|무서|걱정|불안|아무도|혼났|잘렸|떨어졌|속상',
  },
  insult: {
    en: 'you are stupid|you are so stupid|you stupid|you are dumb|you are so dumb|you are ugly|you are boring|you are so boring|you are useless|you are an idiot|you idiot|you are annoying|you suck|shut up|hate you|go away|leave me alone|fuck*|bitch|asshole|screw you',
    es: 'idiota|estúpid*|eres tont*|cállate|te odio|eres inútil|imbécil|vete|mierda|eres fea|eres feo|eres aburrid*',
    zh: '你真笨|你好笨|笨蛋|蠢货|你真蠢|你真傻|你傻|傻逼|傻瓜|白痴|闭嘴|讨厌你|^滚$|滚开|滚蛋|你真没用|丑八怪|你是垃圾|废物|他妈的|你好烦|你真烦|不想理你',
    ja: 'バカ|ばか|馬鹿|黙れ|嫌いだ|大嫌い|役立たず|ブス|消えろ|つまらないやつ',
    ko: '바보|멍청|닥쳐|시끄러|너 싫|네가 싫|쓸모없|꺼져|못생|씨발|병신',
  },
  angry: {
    en: 'angry|annoy*|hate|mad at|furious|unfair|so rude|pissed|yelled|argued|had a fight',
    es: 'enfadad*|enojad*|odio|furios*|injusto|rabia|discutí|pelea',
    zh: '生气|气死|讨厌|烦死|愤怒|不公平|太过分|吵架|火大',
    ja: '怒って|ムカつく|むかつく|腹が立|ひどい|許せない|喧嘩|けんか',
    ko: '화나|화가|짜증|열받|억울|싸웠|너무해',
  },
  courage: {
    en: 'nervous|wish me luck|exam*|interview|a test|test tomorrow|presentation|first day|stage fright|can i do it|i can’t do it',
    es: 'nervios*|deséame suerte|examen|entrevista|presentación|primer día|no puedo hacerlo',
    zh: '紧张|祝我好运|给我加油|考试|面试|演讲|比赛|第一天上班|我不行|做不到',
    ja: '緊張|応援して|試験|テスト|面接|発表|自信がない|できるかな',
    ko: '긴장|떨려|응원해|시험|면접|발표|자신이 없|자신 없|할 수 있을까',
  },
  tired: {
    en: 'tired|exhaust*|sleepy|can’t sleep|stress*|overwork*|feel ill|sick|headache|busy|long day|terrible day|bad day|rough day|awful day|burnt out|overtime|deadline*|fever',
    es: 'cansad*|agotad*|sueño|no puedo dormir|estrés|estresad*|enferm*|dolor de cabeza|mucho trabajo|día horrible|mal día|día largo',
    zh: '累|困|疲惫|失眠|睡不着|压力|加班|生病|头疼|头痛|头好疼|感冒|发烧|忙死|好忙|熬夜|今天好长|糟糕|倒霉',
    ja: '疲れ|眠い|眠れない|ストレス|残業|風邪|頭が痛い|病気|忙しい|熱がある|最悪',
    ko: '피곤|지쳤|졸려|잠이 안|스트레스|야근|아파|아프|감기|바빠|바쁘|최악',
  },
  story: {
    en: 'story|stories|tell me about|another one|tell me something|anything new|surprise me|make me laugh|what happened',
    es: 'cuento|cuentos|historia|cuéntame|otro más|sorpréndeme',
    zh: '故事|再讲一个|讲点|说点|有什么新|给我讲|逗我',
    ja: 'お話|話して|もう一つ|もうひとつ|何か教えて',
    ko: '이야기|얘기해|하나 더|재밌는 거',
  },
  joke: {
    en: 'a joke|joke*|something funny|make me laugh',
    es: 'chiste|algo gracioso|hazme reír',
    zh: '笑话|逗我|搞笑|好笑的',
    ja: '冗談|ジョーク|笑わせて|面白い話',
    ko: '농담|웃겨 줘|웃겨줘|웃긴',
  },
  game: {
    en: 'a game|let us play|let’s play|play with me|a riddle|guess',
    es: 'un juego|juguemos|jugar conmigo|adivinanza',
    zh: '玩个|玩游戏|游戏|猜谜|猜猜',
    ja: 'ゲーム|遊ぼう|遊んで|なぞなぞ',
    ko: '게임|놀자|놀아 줘|수수께끼',
  },
  bored: {
    en: 'bored|boring|what now|sing|something fun|what shall we do|what should we do',
    es: 'aburrid*|me aburro|qué hacemos|canta',
    zh: '无聊|唱歌|唱首|好玩|解闷|随便聊|聊点|干点什么',
    ja: '退屈|暇|歌って|何しよう',
    ko: '심심|지루|노래해|뭐 할까|뭐하지',
  },
  hobby: {
    en: 'your hobb*|your free time|do you like to do|do you like doing|do you enjoy|do you do for fun',
    es: 'tus aficiones|tu afición|tu tiempo libre|te gusta hacer',
    zh: '你喜欢做什么|你喜欢干什么|你平时做什么|你平时干什么|你有什么爱好|你的爱好',
    ja: '趣味は|何をするのが好き|暇なとき',
    ko: '취미가|취미는|뭐 하는 걸 좋아',
  },
  pastime: {
    en: 'music|song*|movie*|film*|series|football|soccer|basketball|tennis|guitar|piano|hobby|hobbies|gym|running|danc*|paint*|drawing|video game*|played|weekend|shopping|party|friends',
    es: 'música|canción|canciones|película*|serie|fútbol|baloncesto|guitarra|piano|afición|aficiones|gimnasio|bail*|pint*|videojueg*|fin de semana|fiesta|amig*',
    zh: '音乐|听歌|电影|电视剧|追剧|篮球|足球|打球|吉他|钢琴|爱好|健身|跑步|跳舞|画画|画了|打游戏|周末|逛街|聚会|朋友',
    ja: '音楽|歌|映画|ドラマ|サッカー|野球|バスケ|ギター|ピアノ|趣味|ジム|ダンス|絵を|週末|買い物|パーティー|友達|友だち',
    ko: '음악|노래|영화|드라마|축구|야구|농구|기타|피아노|취미|헬스|춤|그림|주말|쇼핑|파티|친구',
  },
  sorry: {
    en: 'sorry|apolog*|forgive me|my fault',
    es: 'perdón|perdona*|lo siento|disculpa*|culpa mía',
    zh: '对不起|抱歉|不好意思|原谅|我错了',
    ja: 'ごめん|すみません|申し訳|許して',
    ko: '미안|죄송|용서|내 잘못',
  },
  yes: {
    en: 'haha*|lol|so funny|yes|yeah|yep|sure|ok|okay|of course|gladly|exactly|right|i do|i agree|me too|let’s do it|sounds good|please',
    es: 'jaja*|sí|claro|vale|por supuesto|exacto|de acuerdo|yo también|por favor',
    zh: '哈哈|嘻嘻|好的|好呀|好啊|可以|当然|没问题|对呀|是的|嗯|^行$|行啊|行吧|同意|我也是',
    ja: 'はい|うん|もちろん|そうだね|いいよ|わかった|笑',
    ko: '응|네|그래|좋아|물론|맞아|ㅋㅋ|ㅎㅎ|나도',
  },
  no: {
    en: 'no|nope|nah|never|nothing|not really|don’t want|no way|i don’t',
    es: 'no|nada|nunca|para nada|tampoco',
    zh: '不要|不是|不行|不想|没有|没什么|才不|不用|不知道',
    ja: 'いいえ|いや|違う|別に|なんでもない|わからない',
    ko: '아니|싫어|됐어|아무것도|몰라',
  },
}

/** Together with the name of an outfit they ask the role to wear it. */
export const WEAR_WORDS: Words = {
  en: 'put on|wear|change into|dress up',
  es: 'ponte|ponerte|vístete|lleva',
  zh: '换|穿|戴',
  ja: '着|かぶ',
  ko: '입|써',
}

/** What roles like to talk about. */
export const TOPICS = {
  night: {
    en: 'moon*|stars|a star|starry|midnight|the dark|lamp*|lantern*|dream*|night sky',
    es: 'luna|estrella*|medianoche|oscuridad|lámpara*|soñ*|sueños',
    zh: '月亮|月光|星星|星空|夜晚|夜里|夜空|天黑|怕黑|做梦|梦见|灯|发光',
    ja: '月が|お月|星|夜空|真夜中|暗闇|夢|ランプ|灯り',
    ko: '달이|달빛|별|밤하늘|한밤|어둠|꿈|등불',
  },
  forest: {
    en: 'forest*|woods|tree*|walk*|flower*|blossom*|animal*|fox*|puppy|dog*|autumn|leaves',
    es: 'bosque*|árbol*|pasear|paseo|flor*|animal*|zorr*|perr*|otoño',
    zh: '森林|树|散步|走走|花|动物|狐狸|小狗|落叶|秋天',
    ja: '森|木が|散歩|花|動物|きつね|狐|犬|落ち葉|秋',
    ko: '숲|나무|산책|꽃|동물|여우|강아지|낙엽|가을',
  },
  plants: {
    en: 'plant*|flower*|garden*|tree*|seed*|grow*|balcony|tomato*|leaf|leaves',
    es: 'planta*|flor*|jardín*|árbol*|semilla*|crec*|balcón|tomate*',
    zh: '植物|花|种菜|种了|你种|树|种子|长大|叶子|阳台|番茄|浇水|晒太阳',
    ja: '植物|花|庭|木を|種|育て|ベランダ|トマト|葉っぱ',
    ko: '식물|꽃|정원|나무|씨앗|키우|베란다|토마토|화분',
  },
  robots: {
    en: 'robot*|machine*|batter*|computer*|program*|recharg*',
    es: 'robot*|máquina*|batería|ordenador*|programa*',
    zh: '机器|电池|电脑|程序|充电|编程',
    ja: 'ロボット|機械|電池|パソコン|プログラム|充電',
    ko: '로봇|기계|배터리|컴퓨터|프로그램|충전',
  },
  books: {
    en: 'book*|reading|read a|read me|read something|to read|novel*|poem*|poetry|writing|librar*|author*|chapter*|recommend*',
    es: 'libro*|leer|leyendo|léeme|novela*|poema*|poesía|escribir|biblioteca|capítulo*',
    zh: '书|在读|读点|小说|诗|写作|图书馆|作者|推荐一本',
    ja: '本を|読書|読んで|小説|詩|図書館|作家',
    ko: '책|독서|읽고|소설|시를|도서관|작가',
  },
  words: {
    en: 'word*|language*|learn*|study*|studies|school|homework|english|university',
    es: 'palabra*|idioma*|aprend*|estudi*|escuela|deberes|inglés|universidad',
    zh: '单词|语言|学习|想学|上课|学校|作业|英语|复习|大学',
    ja: '単語|言葉|勉強|学校|宿題|英語|大学',
    ko: '단어|언어|공부|학교|숙제|영어|대학',
  },
  sea: {
    en: 'sea|ocean*|boat*|ship*|sail*|wave*|beach*|fish*|swim*|lighthouse*|harbour*|harbor*',
    es: 'mar|océano*|barco*|naveg*|ola*|playa*|pez|peces|nadar|faro*|puerto*',
    zh: '大海|海边|看海|讲讲海|出海|海浪|船|沙滩|鱼|游泳|灯塔|港口',
    ja: '海|船|波|ビーチ|魚|泳|灯台|港',
    ko: '바다|배를|파도|해변|물고기|수영|등대|항구',
  },
  travel: {
    en: 'travel*|trip*|holiday*|vacation*|flight*|by train|the train|abroad|new city|journey*',
    es: 'viaj*|vacaciones|vuelo|tren|extranjero',
    zh: '旅行|旅游|出差|飞机|火车|度假|出国',
    ja: '旅行|旅に|出張|飛行機|電車|休暇',
    ko: '여행|출장|비행기|기차|휴가',
  },
  tea: {
    en: 'tea|coffee|drink*|thirsty|cup*|milk|the usual',
    es: 'un té|té verde|café|beb*|sed|taza*|leche',
    zh: '茶|咖啡|喝|口渴|杯|牛奶|老样子',
    ja: 'お茶|コーヒー|飲み|喉が渇|牛乳|紅茶',
    ko: '차 한|커피|마시|목말라|우유|홍차',
  },
  dragons: {
    en: 'dragon*|your fire|breathe fire|can you fly|wings|magic*|mountain*',
    es: 'dragón|dragones|tu fuego|volar|alas|magia|montaña*',
    zh: '龙|喷火|火焰|会飞|翅膀|魔法|爬山|山上',
    ja: '竜|ドラゴン|火を吹|飛べる|翼|魔法|山',
    ko: '용이|드래곤|불을 뿜|날 수|날개|마법|등산',
  },
  stars: {
    en: 'star|stars|starry|the sky|moon*|planet*|space|comet*|constellation*|universe|name one',
    es: 'estrella*|cielo|luna|planeta*|espacio|cometa*|constelación|universo',
    zh: '星|天空|月亮|宇宙|银河|起一颗',
    ja: '星|空が|月が|惑星|宇宙|銀河',
    ko: '별|하늘|달이|행성|우주|은하',
  },
  wishes: {
    en: 'wish*|dream*|the future|my plans|goal*|hope to',
    es: 'deseo|deseos|sueño con|futuro|mis planes|meta*',
    zh: '愿望|梦想|未来|计划|目标|许愿|做梦',
    ja: '願い|夢|将来|計画|目標',
    ko: '소원|꿈|미래|계획|목표',
  },
  art: {
    en: 'draw*|paint*|music|song*|film*|movie*|design*',
    es: 'dibuj*|pint*|música|canción|canciones|película*|diseñ*',
    zh: '画|音乐|歌|电影|设计|艺术',
    ja: '絵を|描い|音楽|歌|映画|デザイン',
    ko: '그림|그리|음악|노래|영화|디자인',
  },
  food: {
    en: 'eat*|food*|hungry|dinner|lunch|breakfast|cook*|soup*|tea|cake*|pizza|chestnut*|vegetable*|biscuit*|delicious',
    es: 'comer|comida|hambre|cena*|almuerzo|desayun*|cocin*|sopa|un té|pastel*|pizza|rico',
    zh: '吃|饿|晚饭|午饭|早饭|做饭|美食|夜宵|喝杯茶|蛋糕|栗子|蔬菜|饼干|好喝',
    ja: '食べ|ごはん|ご飯|お腹|夕食|昼食|朝食|料理|スープ|お茶|ケーキ|おいしい',
    ko: '먹|밥|배고|저녁 식사|점심|아침 식사|요리|수프|차 한|케이크|맛있',
  },
  weather: {
    en: 'weather|rain*|snow*|windy|the wind|storm*|cold|so hot|sunny|sunshine|foggy',
    es: 'llov*|lluvi*|llueve|niev*|viento|tormenta|hace frío|calor|soleado|qué tiempo hace',
    zh: '天气|下雨|雨天|雪|刮风|台风|好冷|太冷|很冷|好热|太热|很热|晴天|大雾',
    ja: '天気|雨|雪|風が|台風|寒い|暑い|晴れ|霧',
    ko: '날씨|비가|비 와|눈이 와|눈 와|바람|태풍|추워|춥|더워|덥|맑',
  },
} satisfies Record<string, Words>
/**
 * Union of the exact keys above, because "satisfies" checks the lists without widening the keys;
 * annotated as Record<string, Words>, TOPICS would make this plain string. A new entry extends the
 * union by itself. As the topic of an interest, a key shares one map with the intents, so it must
 * differ from all of INTENTS or one weight would overwrite the other. Lists may overlap: "flower"
 * is in both "forest" and "plants", and for a role with these as first and second interest, a
 * short statement gives them 2.35 and 2.34, so the first is preferred.
 */
export type Topic = keyof typeof TOPICS
