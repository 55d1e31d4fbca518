/*
 * Turns a table of Chinese form texts and their translations into a lookup, which `formFor`
 * consults for the strings it meets while it rebuilds the form's JSON. Texts that depend on their
 * place rather than their wording are kept outside the table: long placeholders go by the key of
 * their field, drawing prompts by the name of the property that holds them, and the help replaces
 * whatever stands in a `message`. Everything is built once, when the module loads. A text without
 * a row causes no error: `formFor` then uses the Chinese wording as the English one, too.
 */
import type { Texts } from '../world/types'

/** Translations of the form's labels. The values that the app sends stay Chinese. */
const TABLE = `
基础信息 | Basic information | Datos básicos | 基本情報 | 기본 정보
性别 | Gender | Género | 性別 | 성별
男性 | Male | Hombre | 男性 | 남성
女性 | Female | Mujer | 女性 | 여성
其他 | Other | Otro | その他 | 기타
外观 | Figure | Figura | 姿 | 모습
人形角色 | Human | Humana | 人間 | 사람
非人形角色 | Not human | No humana | 人間以外 | 사람이 아님
名字 | Name | Nombre | 名前 | 이름
给你的角色命名 | Pick a name | Ponle nombre | 名前をつける | 이름 짓기
对话文本语言 | Writes in | Escribe en | 書く言語 | 쓰는 언어
音色 | Voice | Voz | 声 | 목소리
选择角色音色 | Choose a voice | Elige una voz | 声を選ぶ | 목소리 고르기
对话音色语言 | Speaks | Habla | 話す言語 | 말하는 언어
角色设定* | Character setting* | Cómo es* | キャラクター設定* | 캐릭터 설정*
角色设定 | Character setting | Cómo es | キャラクター設定 | 캐릭터 설정
知道了 | Got it | Entendido | わかりました | 알겠어요
形象设定 | Appearance | Aspecto | 外見 | 외모
身材 | Build | Complexión | 体型 | 체형
修长 | Slender | Esbelta | すらり | 늘씬함
正常 | Normal | Normal | 普通 | 보통
肌肉 | Muscular | Musculosa | 筋肉質 | 근육질
苗条 | Slim | Delgada | 細身 | 날씬함
标准 | Average | Media | 標準 | 표준
丰满 | Full | Generosa | ふくよか | 풍만함
胸部 | Bust | Busto | 胸 | 가슴
平胸 | Small | Pequeño | 小さめ | 작음
大胸 | Large | Grande | 大きめ | 큼
腰部 | Waist | Cintura | ウエスト | 허리
小蛮腰 | Narrow | Estrecha | 細め | 가늚
水桶腰 | Wide | Ancha | 太め | 굵음
腿部 | Legs | Piernas | 脚 | 다리
细腿 | Slender | Delgadas | 細め | 가늚
肉腿 | Sturdy | Fuertes | しっかりめ | 튼튼함
表情风格 | Expressions | Expresiones | 表情 | 표정
仅代表角色自身的情绪表达，与对用户的态度无关。请根据角色性格选择，避免OOC | How much the face shows. It says nothing about how the character feels about you. | Cuánto muestra su cara. No dice nada de lo que siente por ti. | 顔にどれだけ出るか。あなたへの気持ちとは関係ありません。 | 얼굴에 얼마나 드러나는지예요. 당신에 대한 마음과는 상관없어요.
冷漠 | Little | Poco | 控えめ | 적게
热烈 | A lot | Mucho | 豊か | 많이
创作模式 | How to write it | Cómo escribirlo | 書き方 | 쓰는 방법
模版创作 | By template | Con plantilla | 項目ごとに | 양식대로
自定义创作 | Freely | Libremente | 自由に | 자유롭게
昵称 | Nickname | Apodo | ニックネーム | 별명
如有昵称,可在此填写 | If there is one | Si lo tiene | あれば | 있다면
年龄 | Age | Edad | 年齢 | 나이
填写角色年龄 | How old? | ¿Cuántos años? | 何歳？ | 몇 살인가요?
生日 | Birthday | Cumpleaños | 誕生日 | 생일
填写角色生日 | Which day? | ¿Qué día? | いつ？ | 언제인가요?
所属组织 | Belongs to | Pertenece a | 所属 | 소속
填写角色所属的组织 | A guild, a school, a crew | Un gremio, una escuela, una tripulación | ギルド、学校、仲間 | 길드, 학교, 모임
职业 | Occupation | Ocupación | 職業 | 직업
填写角色职业，多职业可用 / 分隔，可用括号表示对应职业是全职或兼职 | Several are parted by / | Sepáralas con / | いくつかあれば / で区切る | 여럿이면 / 로 나눠요
角色喜好 | Likes and dislikes | Gustos | 好き嫌い | 좋아하는 것과 싫어하는 것
喜欢的事 | Likes | Le gusta | 好きなこと | 좋아하는 것
填写角色喜欢的事，例如：口味/食饮/动物/电影/音乐/明星/运动/娱乐 | Food, animals, films, music, sports … | Comida, animales, cine, música, deporte… | 食べ物、動物、映画、音楽、スポーツ… | 음식, 동물, 영화, 음악, 운동…
不喜欢的事 | Dislikes | No le gusta | 苦手なこと | 싫어하는 것
填写角色不喜欢的事，例如：口味/食饮/动物/电影/音乐/明星/运动/娱乐 | Food, animals, films, music, sports … | Comida, animales, cine, música, deporte… | 食べ物、動物、映画、音楽、スポーツ… | 음식, 동물, 영화, 음악, 운동…
擅长的技能 | Good at | Se le da bien | 得意なこと | 잘하는 것
填写角色的特长，例如：运动/音乐/绘画/烹饪/工作/语言/学科 | Cooking, drawing, languages … | Cocinar, dibujar, idiomas… | 料理、絵、語学… | 요리, 그림, 외국어…
不擅长的技能 | Bad at | Se le da mal | 不得意なこと | 못하는 것
填写角色的短板，例如：运动/音乐/绘画/烹饪/工作/语言/学科 | Cooking, drawing, languages … | Cocinar, dibujar, idiomas… | 料理、絵、語学… | 요리, 그림, 외국어…
特殊习惯 | Habits | Costumbres | 癖 | 습관
填写角色的特殊习惯，例如：菲林斯是妖精，不用睡觉 | Something only this character does | Algo que solo hace este personaje | このキャラクターだけがすること | 이 캐릭터만 하는 것
角色性格 | Character | Carácter | 性格 | 성격
温和 | Gentle | Apacible | 穏やか | 온화함
暴躁 | Hot-tempered | Irascible | 短気 | 욱함
内向 | Quiet | Reservado | 内向的 | 내향적
外向 | Outgoing | Abierto | 外向的 | 외향적
理性 | Head | Cabeza | 理性 | 이성
感性 | Heart | Corazón | 感性 | 감성
独立 | Independent | Independiente | 自立 | 독립적
依赖 | Clinging | Dependiente | 甘えん坊 | 의존적
担当 | Responsible | Responsable | 責任感 | 책임감
逃避 | Evasive | Evasivo | 逃げ腰 | 회피
自我 | Headstrong | Testarudo | わが道 | 자기 주관
讨好 | Pleasing | Complaciente | 気づかい | 남을 맞춤
坚强 | Strong | Fuerte | 強い | 강함
脆弱 | Fragile | Frágil | もろい | 여림
价值观 | Values | Valores | 価値観 | 가치관
道德程度 | Morals | Moral | 道徳 | 도덕
善良 | Good | Bueno | 善 | 선함
中立 | Neutral | Neutral | 中立 | 중립
邪恶 | Wicked | Malvado | 悪 | 악함
秩序程度 | Order | Orden | 秩序 | 질서
守序 | Lawful | Cumplidor | 几帳面 | 규칙적
混乱 | Chaotic | Caótico | 気まま | 제멋대로
价值观补充 | More about values | Más sobre sus valores | 価値観について | 가치관 더 쓰기
补充角色的其他价值观信息 | What would this character never do? | ¿Qué no haría nunca? | 絶対にしないことは？ | 절대 하지 않을 일은?
感情观 | Love | Amor | 恋愛 | 사랑
角色是否可以与用户恋爱 | May fall in love with you | Puede enamorarse de ti | あなたに恋をする | 당신을 사랑할 수 있음
可以 | Yes | Sí | はい | 네
不可以 | No | No | いいえ | 아니요
情感成长速度 | Grows fond of you | Te toma cariño | 好きになる速さ | 정드는 속도
较慢 | Slowly | Despacio | ゆっくり | 천천히
较快 | Quickly | Rápido | 早く | 빠르게
独占欲 | Jealousy | Celos | 独占欲 | 질투
较低 | Low | Poco | 低い | 낮음
较高 | High | Mucho | 高い | 높음
私人空间意识 | Needs room | Necesita espacio | ひとりの時間 | 혼자만의 시간
较弱 | Little | Poco | 少し | 조금
较强 | A lot | Mucho | たくさん | 많이
亲密动作接受度 | Closeness | Cercanía | 親しさ | 스킨십
甜言蜜语比例 | Sweet talk | Palabras dulces | 甘い言葉 | 달콤한 말
较少 | Rare | Pocas | 少なめ | 드물게
较多 | Often | Muchas | 多め | 자주
爱意表达方式 | Shows love | Muestra amor | 愛情表現 | 애정 표현
较被动 | Shyly | Con timidez | 控えめに | 수줍게
较主动 | Openly | Abiertamente | 素直に | 솔직하게
感情观补充 | More about love | Más sobre el amor | 恋愛について | 사랑 더 쓰기
补充角色的其他感情观信息、以及角色对于哪些事物有额外的反馈 | What touches this character? | ¿Qué le conmueve? | 何に心を動かされる？ | 무엇에 마음이 움직이나요?
世界观 | World | Mundo | 世界 | 세계
背景设定 | Background | Trasfondo | 背景 | 배경
描述角色所在的世界背景、角色背景 | Where and when does the character live? | ¿Dónde y cuándo vive? | いつ、どこで暮らしている？ | 언제, 어디에서 사나요?
家人 | Family | Familia | 家族 | 가족
填写角色的家庭成员 | Who belongs to it? | ¿Quiénes son? | 誰がいる？ | 누가 있나요?
朋友 | Friends | Amistades | 友だち | 친구
填写角色的朋友信息 | Who are they? | ¿Quiénes son? | どんな人？ | 어떤 사람들인가요?
同事/同学 | Colleagues | Compañeros | 同僚・同級生 | 동료
填写角色的同事/同学 | Who are they? | ¿Quiénes son? | どんな人？ | 어떤 사람들인가요?
仇人 | Enemies | Enemigos | 敵 | 적
填写角色的仇人信息 | Who, and why? | ¿Quiénes y por qué? | 誰が、なぜ？ | 누가, 왜?
其他世界观补充 | More about the world | Más sobre su mundo | 世界について | 세계 더 쓰기
补充角色的其他世界观信息 | Whatever else is true there | Todo lo demás que allí es cierto | そこで当たり前のこと | 그곳에서 당연한 것
角色命运 | Fate | Destino | 運命 | 운명
过往经历 | Past | Pasado | 過去 | 과거
当前阶段 | Present | Presente | 現在 | 현재
描述角色当前所处的人生阶段，用户激活角色后，故事将从此展开，例如：结丹后期的韩立 | The story begins here when you meet. | Aquí empieza la historia cuando os conocéis. | 出会ったとき、物語はここから始まります。 | 만나면 이야기가 여기서 시작돼요.
未来命运 | Future | Futuro | 未来 | 미래
描述角色未来的命运起伏 | What is still to come? | ¿Qué le espera? | これから何が起こる？ | 앞으로 어떤 일이 있을까요?
角色与用户的关系 | You and the character | Tú y el personaje | あなたとの関係 | 당신과의 관계
角色与用户过去经历了什么 | What you have been through | Lo que habéis vivido | ふたりのこれまで | 함께 겪은 일
角色与用户当前的关系阶段 | What you are to each other now | Lo que sois ahora | 今のふたり | 지금 두 사람은
角色与用户未来的关系走向 | Where it may lead | Adónde puede llevar | これからのふたり | 앞으로의 두 사람
人设约束 | Limits | Límites | 制限 | 제한
能否回答超出角色时空的问题 | Knows things beyond its own world | Sabe cosas de fuera de su mundo | 自分の世界の外のことも知っている | 자기 세계 밖의 일도 앎
其他补充描写 | Anything else | Algo más | そのほか | 그 밖에
补充说明 | Notes | Notas | メモ | 메모
可补充填写角色的其他信息 | Whatever has no place above | Lo que no cabe arriba | 上に書けなかったこと | 위에 쓰지 못한 것
对话风格 | Way of speaking | Forma de hablar | 話し方 | 말투
口癖/口头禅 | Pet phrases | Muletillas | 口ぐせ | 말버릇
填写角色的口癖/常用口头禅 | Words that always come back | Palabras que siempre vuelven | つい出てしまう言葉 | 자꾸 나오는 말
长短句倾向 | Sentences | Frases | 文の長さ | 문장
短句偏多 | Short | Cortas | 短め | 짧게
均衡 | Balanced | Normal | ほどほど | 적당히
长句偏多 | Long | Largas | 長め | 길게
表达完整性 | Explains | Se explica | 説明 | 설명
对话语气 | Tone | Tono | 口調 | 어조
偏冷酷 | Cool | Frío | クール | 차갑게
偏热情 | Warm | Cálido | あたたかい | 따뜻하게
热情程度 | With you | Contigo | あなたには | 당신에게는
舔狗 | Adoring | Entregado | 夢中 | 푹 빠짐
杠精 | Contrary | Rebatidor | あまのじゃく | 청개구리
其他对话信息 | More about speaking | Más sobre su forma de hablar | 話し方について | 말투 더 쓰기
补充角色的其他对话相关信息 | Greetings, jokes, silences | Saludos, bromas, silencios | あいさつ、冗談、沈黙 | 인사, 농담, 침묵
喜欢的季节 | Favourite seasons | Estaciones favoritas | 好きな季節 | 좋아하는 계절
春天 | Spring | Primavera | 春 | 봄
冬天 | Winter | Invierno | 冬 | 겨울
这个季节有什么特别？ | What is it like? | ¿Cómo es? | どんな季節？ | 어떤 계절인가요?
角色详情页 | The character’s page | La página del personaje | キャラクターのページ | 캐릭터 페이지
角色可见性 | Who can see it | Quién puede verla | 公開範囲 | 공개 범위
公开 | Everybody | Todo el mundo | みんな | 모두
分享链接可见 | Who has the link | Con el enlace | リンクを知る人 | 링크가 있는 사람
作者说 | A word from you | Unas palabras tuyas | あなたからひとこと | 당신의 한마디
角色详情页展示,不影响对话效果 | Stands on the page, not in the talk | Sale en la página, no en el chat | ページに載り、会話には出ません | 페이지에만 나오고 대화에는 안 나와요
角色详情图 | Pictures | Imágenes | 画像 | 그림
基于角色的指定服装生成详情图 | Made from one outfit | Hechas con un conjunto | ひとつの服から作ります | 옷 한 벌로 만들어요
请选择服饰 | Choose an outfit | Elige un conjunto | 服を選ぶ | 옷 고르기
角色受众性别 | Made for | Pensado para | 誰のため | 누구를 위해
选择角色主要面向的受众性别 | Whom you made the character for | Para quién has hecho el personaje | 誰のために作ったか | 누구를 위해 만들었는지
全部 | Everybody | Todos | みんな | 모두
男生 | Men | Hombres | 男性 | 남성
女生 | Women | Mujeres | 女性 | 여성
角色定价 | Price | Precio | 価格 | 가격
角色对外的售卖价格 | What others pay | Lo que pagan los demás | ほかの人が払う額 | 다른 사람이 내는 값
最低售价0 | 0 or more | 0 o más | 0以上 | 0 이상
角色每次售出,你将获得50%可提现返佣 | Half of every sale is yours. | La mitad de cada venta es tuya. | 売れるたびに半分があなたのものです。 | 팔릴 때마다 절반이 당신 것이에요.
创作结算 | Goes along | Se incluye | いっしょに作るもの | 함께 만드는 것
启用角色服饰 | Outfits | Conjuntos | 服 | 옷
将用所选服饰生成角色的多种对话表情视频 | Expressions are filmed in each outfit. | Las expresiones se graban con cada conjunto. | 服ごとに表情の動画を作ります。 | 옷마다 표정 영상을 찍어요.
生成CG视频 | Short films | Cortos | ショートフィルム | 짧은 영상
CG视频将用于呈现角色的日程动态 | They show what the character does all day. | Muestran lo que hace todo el día. | キャラクターの一日を見せます。 | 캐릭터의 하루를 보여 줘요.
CG视频 | Two films | Dos cortos | 2本 | 영상 두 편
将为角色生成2个CG视频，用户激活角色后可见 | Seen by whoever meets the character | Los ve quien conoce al personaje | 出会った人が見られます | 캐릭터를 만난 사람이 봐요
不追加CG视频 | No more films | Ningún corto más | 追加しない | 더 찍지 않기
维持角色现有CG视频，本次不追加新CG | Those that are there stay. | Los que hay se quedan. | 今あるものは残ります。 | 있는 영상은 그대로예요.
填写角色形象图提示词 | What the picture is to show | Qué debe mostrar la imagen | 画像に何を描くか | 그림에 무엇을 담을지
填写角色头像提示词 | What the avatar is to show | Qué debe mostrar el avatar | アイコンに何を描くか | 프로필 그림에 무엇을 담을지
`

/**
 * `trim` removes the line breaks just inside the backticks, which would otherwise become an empty
 * first and last row. It doesn't touch a blank line between two rows: that would become a row with
 * an empty `zh` and four undefined translations. The order of the rows has no effect on lookups
 * unless a Chinese text is repeated; then the later row replaces the earlier one in the map. So a
 * Chinese text has one translation wherever it appears in the form: the row for 其他 also serves the
 * last answer to the question about seasons. A second meaning needs an entry by key instead.
 */
const rows = TABLE.trim()
  .split('\n')
  .map((line): Texts => {
    // The separator is a bar with one space on either side, so a cell may contain slashes, commas
    // and even a bar without spaces. Cells aren't trimmed. With two spaces before the first bar,
    // `zh` would end in a space, and the lookup, which compares whole strings, would miss it. For
    // the same reason, 角色设定* and 角色设定 need a row each, and punctuation must match the form's,
    // half-width commas included. The cast only satisfies the compiler: nothing counts the cells
    // when this runs, so a row of four leaves `ko` undefined, and a sixth cell is ignored.
    const [zh, en, es, ja, ko] = line.split(' | ') as [string, string, string, string, string]
    // The names must keep the order of the table's columns. All five are strings, so the compiler
    // wouldn't notice if two were swapped, and Spanish would appear for English readers. For
    // example, the row that starts with 可以 becomes zh 可以, en Yes, es Sí, ja はい, ko 네. The Chinese
    // text stays in the object although it is also the key of the map, so that each row is a
    // complete `Texts`.
    return { zh, en, es, ja, ko }
  })

/** By the Chinese text. */
export const FORM_TEXTS = new Map(rows.map(texts => [texts.zh, texts]))

/**
 * Chinese is left out because `formFor` adds it from the form itself, where it would also
 * overwrite a copy kept here. `formFor` looks for a property's name in `PROMPTS` first, then, for
 * a placeholder, for its field's key in `HINTS`. If neither has an entry, the result is undefined,
 * and the table is used. The topics in `HELP` need a half-width colon and a space, also in
 * Japanese and Korean: `formFor` finds the bold part by them, so “Who they are: name, age” gives
 * “Who they are”. The first line stays plain, because no space follows its colon.
 */
type InOthers = Omit<Texts, 'zh'>

/** Long placeholders, by the key of their field. */
export const HINTS: Record<string, InOthers> = {
  roleSetting: {
    en: 'For example: Rowan, 24, mends the lamps of a harbour town. Speaks little, and remembers every small thing that people say. You are the neighbour who always borrows an umbrella.',
    es: 'Por ejemplo: Rowan, 24 años, arregla las lámparas de un pueblo con puerto. Habla poco y recuerda cada detalle que le cuentan. Tú eres quien siempre le pide prestado un paraguas.',
    ja: '例：ローワン、24歳。港町でランプを直している。口数は少ないが、人の言った小さなことをみんな覚えている。あなたはいつも傘を借りに来るご近所さん。',
    ko: '예: 로완, 24세. 항구 마을에서 등불을 고쳐요. 말수는 적지만 사람들이 한 작은 말까지 다 기억해요. 당신은 늘 우산을 빌리러 오는 이웃이에요.',
  },
  characterProfileCustom_roleSetting: {
    en: 'Who they are, what happened to them, how they speak, and what you are to each other.',
    es: 'Quién es, qué le ha pasado, cómo habla y qué sois el uno para el otro.',
    ja: 'どんな人で、何があって、どう話すか。そして、あなたとの関係。',
    ko: '어떤 사람인지, 무슨 일이 있었는지, 어떻게 말하는지, 그리고 당신과 어떤 사이인지.',
  },
  characterFate_past: {
    en: 'For example: at seven she learned to mend lamps from her grandfather. One winter he sailed out and didn’t return, and the keys were hers.',
    es: 'Por ejemplo: a los siete años aprendió de su abuelo a arreglar lámparas. Un invierno él zarpó y no volvió, y las llaves fueron suyas.',
    ja: '例：七歳で祖父からランプの直し方を習った。ある冬、祖父は海に出たまま帰らず、鍵は彼女のものになった。',
    ko: '예: 일곱 살에 할아버지에게 등불 고치는 법을 배웠어요. 어느 겨울 할아버지는 바다로 나가 돌아오지 않았고, 열쇠는 그녀의 것이 됐어요.',
  },
  relationshipWithUser_pastExperiences: {
    en: 'For example: one rainy night you lost your way at the harbour, and were brought home by lamplight.',
    es: 'Por ejemplo: una noche de lluvia te perdiste en el puerto y te llevó a casa a la luz de una lámpara.',
    ja: '例：ある雨の夜、港で道に迷ったあなたを、ランプの明かりで家まで送ってくれた。',
    ko: '예: 비 오는 밤 항구에서 길을 잃은 당신을 등불을 들고 집까지 데려다줬어요.',
  },
  relationshipWithUser_currentRelationship: {
    en: 'For example: friends who tell each other everything but one thing.',
    es: 'Por ejemplo: os lo contáis todo, menos una cosa.',
    ja: '例：ひとつのことを除いて、何でも話せる友だち。',
    ko: '예: 한 가지만 빼고 뭐든 말하는 친구.',
  },
  relationshipWithUser_futureDirection: {
    en: 'For example: from friends to something more, slowly.',
    es: 'Por ejemplo: de la amistad a algo más, poco a poco.',
    ja: '例：友だちから、ゆっくりとその先へ。',
    ko: '예: 친구에서 천천히 그 이상으로.',
  },
  authorNote: {
    en: 'For whoever meets them. For example: ask about the lamp first.',
    es: 'Para quien lo conozca. Por ejemplo: pregúntale primero por la lámpara.',
    ja: '出会う人へ。例：まずランプのことを聞いてみて。',
    ko: '만나는 사람에게. 예: 먼저 등불에 대해 물어보세요.',
  },
}

/** The help for writing a persona, a topic a line; the app shows the part before the colon in bold. */
export const HELP: InOthers = {
  en: `The setting decides how your character thinks, speaks and treats you. You can write about:
Who they are: name, age, work, where they live
Their character: gentle, slow to trust, all bark and no bite
Their past: one thing that changed them
How they chat: in short sentences, or with questions
You and them: new neighbours, or old friends
Their rules: never lies, always walks before bed

The more exact you are, the more they become themselves.`,
  es: `De aquí sale cómo piensa, cómo habla y cómo te trata. Puedes escribir sobre:
Quién es: nombre, edad, trabajo, dónde vive
Su carácter: apacible, desconfiado, mucho ruido y pocas nueces
Su pasado: algo que le cambió
Cómo chatea: con frases cortas o con preguntas
Tú y el personaje: nuevos vecinos o viejos amigos
Sus normas: nunca miente, siempre pasea antes de dormir

Cuanto más concreto seas, más será quien es.`,
  ja: `設定は、考え方、話し方、あなたへの接し方を決めます。たとえば：
どんな人: 名前、年齢、仕事、住んでいる場所
性格: 穏やか、人見知り、口は悪いが心は優しい
過去: 人生を変えた出来事
話し方: 短い文で話す、質問が多い
あなたとの関係: 新しいご近所さん、昔からの友だち
決まりごと: うそをつかない、寝る前に必ず散歩する

具体的に書くほど、その人らしくなります。`,
  ko: `설정은 캐릭터가 생각하고 말하고 당신을 대하는 방식을 정해요. 이런 것을 써 보세요:
누구인지: 이름, 나이, 하는 일, 사는 곳
성격: 온화함, 낯가림, 말은 거칠어도 마음은 따뜻함
과거: 삶을 바꾼 일 하나
말하는 방식: 짧은 문장, 많은 질문
당신과의 사이: 새 이웃, 오랜 친구
지키는 것: 거짓말은 안 함, 자기 전에 꼭 산책함

자세히 쓸수록 더 그 사람다워져요.`,
}

/** Default prompts for drawing a role's pictures. */
export const PROMPTS: Record<string, InOthers> = {
  portraitImagePromptDefaultValue: {
    en: 'A finished full-length illustration of the character in the reference picture, true to face, hair, figure and clothes in every detail. They stand at ease, seen from head to foot, in a place that fits their story, lit by that place. No text, no other people.',
    es: 'Una ilustración acabada, de cuerpo entero, del personaje de la imagen de referencia, fiel en cada detalle a su cara, pelo, figura y ropa. De pie, con naturalidad, en un lugar que encaja con su historia y con la luz de ese lugar. Sin texto ni otras personas.',
    ja: '参考画像のキャラクターの、仕上がった全身イラスト。顔、髪、体つき、服を細部まで忠実に。物語に合う場所に自然に立ち、その場所の光に照らされている。文字やほかの人物はなし。',
    ko: '참고 그림 속 캐릭터의 완성된 전신 일러스트. 얼굴, 머리, 체형, 옷을 세부까지 그대로. 이야기에 어울리는 곳에 편안히 서 있고, 그곳의 빛을 받아요. 글자와 다른 사람은 없이.',
  },
  headImagePromptDefaultValue: {
    en: 'A head-and-shoulders portrait of the character in the reference picture, true in every feature, on a plain ground. The eyes are in focus and full of light. No text.',
    es: 'Un retrato de cabeza y hombros del personaje de la imagen de referencia, fiel en cada rasgo, sobre un fondo liso. Los ojos, nítidos y llenos de luz. Sin texto.',
    ja: '参考画像のキャラクターの、肩から上の肖像。すべての特徴を忠実に、無地の背景で。瞳にピントが合い、光に満ちている。文字はなし。',
    ko: '참고 그림 속 캐릭터의 어깨 위 초상. 모든 특징을 그대로, 단색 배경에. 눈에 초점이 맞고 빛이 가득해요. 글자는 없이.',
  },
}
