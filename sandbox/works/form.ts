import { RoleFormSchema } from '../../src/services/roles/form/RoleFormSchema'
import type { Viewpoint } from '../Viewpoint'

/** What people read in the form, in English; values that are sent stay as they are. */
const ENGLISH: Record<string, string> = {
  基础信息: 'Basic information',
  性别: 'Gender',
  男性: 'Male',
  女性: 'Female',
  其他: 'Other',
  外观: 'Figure',
  人形角色: 'Human',
  非人形角色: 'Not human',
  名字: 'Name',
  给你的角色命名: 'Name your character',
  对话文本语言: 'Writes in',
  音色: 'Voice',
  选择角色音色: 'Choose a voice',
  对话音色语言: 'Speaks',
  '角色设定*': 'Character setting*',
  角色设定: 'Character setting',
  知道了: 'Got it',
  形象设定: 'Appearance',
  身材: 'Build',
  修长: 'Slender',
  正常: 'Normal',
  肌肉: 'Muscular',
  苗条: 'Slim',
  标准: 'Average',
  丰满: 'Full',
  表情风格: 'Expressions',
  '仅代表角色自身的情绪表达，与对用户的态度无关。请根据角色性格选择，避免OOC':
    'How much the face shows. It says nothing about how the character feels about you.',
  冷漠: 'Little',
  热烈: 'A lot',
  创作模式: 'How to write it',
  模版创作: 'By template',
  自定义创作: 'Freely',
  昵称: 'Nickname',
  '如有昵称,可在此填写': 'If there is one',
  年龄: 'Age',
  填写角色年龄: 'How old?',
  生日: 'Birthday',
  填写角色生日: 'Which day?',
  所属组织: 'Belongs to',
  填写角色所属的组织: 'A guild, a school, a crew',
  职业: 'Occupation',
  '填写角色职业，多职业可用 / 分隔，可用括号表示对应职业是全职或兼职': 'Several are parted by /',
  角色喜好: 'Likes and dislikes',
  喜欢的事: 'Likes',
  '填写角色喜欢的事，例如：口味/食饮/动物/电影/音乐/明星/运动/娱乐': 'Food, animals, films, music, sports …',
  不喜欢的事: 'Dislikes',
  '填写角色不喜欢的事，例如：口味/食饮/动物/电影/音乐/明星/运动/娱乐':
    'Food, animals, films, music, sports …',
  擅长的技能: 'Good at',
  '填写角色的特长，例如：运动/音乐/绘画/烹饪/工作/语言/学科': 'Cooking, drawing, languages …',
  不擅长的技能: 'Bad at',
  '填写角色的短板，例如：运动/音乐/绘画/烹饪/工作/语言/学科': 'Cooking, drawing, languages …',
  特殊习惯: 'Habits',
  '填写角色的特殊习惯，例如：菲林斯是妖精，不用睡觉': 'Something only this character does',
  角色性格: 'Character',
  温和: 'Gentle',
  暴躁: 'Hot-tempered',
  内向: 'Quiet',
  外向: 'Outgoing',
  理性: 'Head',
  感性: 'Heart',
  独立: 'Independent',
  依赖: 'Clinging',
  担当: 'Responsible',
  逃避: 'Evasive',
  自我: 'Headstrong',
  讨好: 'Pleasing',
  坚强: 'Strong',
  脆弱: 'Fragile',
  价值观: 'Values',
  道德程度: 'Morals',
  善良: 'Good',
  中立: 'Neutral',
  邪恶: 'Wicked',
  秩序程度: 'Order',
  守序: 'Lawful',
  混乱: 'Chaotic',
  价值观补充: 'More about values',
  补充角色的其他价值观信息: 'What would this character never do?',
  感情观: 'Love',
  角色是否可以与用户恋爱: 'May fall in love with you',
  可以: 'Yes',
  不可以: 'No',
  情感成长速度: 'Grows fond of you',
  较慢: 'Slowly',
  较快: 'Quickly',
  独占欲: 'Jealousy',
  较低: 'Low',
  较高: 'High',
  私人空间意识: 'Needs room',
  较弱: 'Little',
  较强: 'A lot',
  亲密动作接受度: 'Closeness',
  甜言蜜语比例: 'Sweet talk',
  较少: 'Rare',
  较多: 'Often',
  爱意表达方式: 'Shows love',
  较被动: 'Shyly',
  较主动: 'Openly',
  感情观补充: 'More about love',
  '补充角色的其他感情观信息、以及角色对于哪些事物有额外的反馈': 'What touches this character?',
  世界观: 'World',
  背景设定: 'Background',
  '描述角色所在的世界背景、角色背景': 'Where and when does the character live?',
  家人: 'Family',
  填写角色的家庭成员: 'Who belongs to it?',
  朋友: 'Friends',
  填写角色的朋友信息: 'Who are they?',
  '同事/同学': 'Colleagues',
  '填写角色的同事/同学': 'Who are they?',
  仇人: 'Enemies',
  填写角色的仇人信息: 'Who, and why?',
  其他世界观补充: 'More about the world',
  补充角色的其他世界观信息: 'Whatever else is true there',
  角色命运: 'Fate',
  过往经历: 'Past',
  当前阶段: 'Present',
  '描述角色当前所处的人生阶段，用户激活角色后，故事将从此展开，例如：结丹后期的韩立':
    'The story begins here when you meet.',
  未来命运: 'Future',
  描述角色未来的命运起伏: 'What is still to come?',
  角色与用户的关系: 'You and the character',
  角色与用户过去经历了什么: 'What you have been through',
  角色与用户当前的关系阶段: 'What you are to each other now',
  角色与用户未来的关系走向: 'Where it may lead',
  人设约束: 'Limits',
  能否回答超出角色时空的问题: 'Knows things beyond its own world',
  其他补充描写: 'Anything else',
  补充说明: 'Notes',
  可补充填写角色的其他信息: 'Whatever has no place above',
  对话风格: 'Way of speaking',
  '口癖/口头禅': 'Pet phrases',
  '填写角色的口癖/常用口头禅': 'Words that always come back',
  长短句倾向: 'Sentences',
  短句偏多: 'Short',
  均衡: 'Balanced',
  长句偏多: 'Long',
  表达完整性: 'Explains',
  对话语气: 'Tone',
  偏冷酷: 'Cool',
  偏热情: 'Warm',
  热情程度: 'With you',
  舔狗: 'Adoring',
  杠精: 'Contrary',
  其他对话信息: 'More about speaking',
  补充角色的其他对话相关信息: 'Greetings, jokes, silences',
  角色详情页: 'The character’s page',
  角色可见性: 'Who can see it',
  公开: 'Everybody',
  分享链接可见: 'Who has the link',
  作者说: 'A word from you',
  '角色详情页展示,不影响对话效果': 'Stands on the page, not in the talk',
  角色详情图: 'Pictures',
  基于角色的指定服装生成详情图: 'Made from one outfit',
  请选择服饰: 'Choose an outfit',
  角色受众性别: 'Made for',
  全部: 'Everybody',
  男生: 'Men',
  女生: 'Women',
  角色定价: 'Price',
  角色对外的售卖价格: 'What others pay',
  '角色每次售出,你将获得50%可提现返佣': 'Half of every sale is yours.',
  创作结算: 'Goes along',
  启用角色服饰: 'Outfits',
  将用所选服饰生成角色的多种对话表情视频: 'Expressions are filmed in each outfit.',
  生成CG视频: 'Short films',
  CG视频将用于呈现角色的日程动态: 'They show what the character does all day.',
  CG视频: 'Two films',
  '将为角色生成2个CG视频，用户激活角色后可见': 'Seen by whoever meets the character',
  不追加CG视频: 'No more films',
  '维持角色现有CG视频，本次不追加新CG': 'Those that are there stay.',
  填写角色形象图提示词: 'What the picture is to show',
  填写角色头像提示词: 'What the avatar is to show',
}

/** Longer ones, by the field that they belong to. */
const LONG: Record<string, string> = {
  'roleSetting.placeholder':
    'For example: Rowan, 24, mends the lamps of a harbour town. Speaks little, and remembers every small thing that people say. You are the neighbour who always borrows an umbrella.',
  'characterProfileCustom_roleSetting.placeholder':
    'Who they are, what happened to them, how they speak, and what you are to each other.',
  'characterFate_past.placeholder':
    'For example: at seven she learned to mend lamps from her grandfather. One winter he sailed out and didn’t return, and the keys were hers.',
  'relationshipWithUser_pastExperiences.placeholder':
    'For example: one rainy night you lost your way at the harbour, and were brought home by lamplight.',
  'relationshipWithUser_currentRelationship.placeholder':
    'For example: friends who tell each other everything but one thing.',
  'relationshipWithUser_futureDirection.placeholder': 'For example: from friends to something more, slowly.',
  'authorNote.placeholder': 'For whoever meets them. For example: ask about the lamp first.',
}

const HELP = {
  boldTexts: [
    'Who they are',
    'Their character',
    'Their past',
    'How they chat',
    'You and them',
    'Their rules',
  ],
  message: [
    'The setting decides how your character thinks, speaks and treats you. You can write about:',
    'Who they are: name, age, work, where they live',
    'Their character: gentle, slow to trust, all bark and no bite',
    'Their past: one thing that changed them',
    'How they chat: in short sentences, or with questions',
    'You and them: new neighbours, or old friends',
    'Their rules: never lies, always walks before bed',
    '',
    'The more exact you are, the more they become themselves.',
  ].join('\n'),
}

const PROMPTS = {
  portraitImagePromptDefaultValue:
    'A finished full-length illustration of the character in the reference picture, true to face, hair, figure and clothes in every detail. They stand at ease, seen from head to foot, in a place that fits their story, lit by that place. No text, no other people.',
  headImagePromptDefaultValue:
    'A head-and-shoulders portrait of the character in the reference picture, true in every feature, on a plain ground. The eyes are in focus and full of light. No text.',
}

/** The short form as it looks best: name and voice share a line. */
const quickMode = RoleFormSchema.quickMode.map(card => {
  const fields = card.fields.map(field =>
    field.key === 'name' || field.key === 'voice' ? { ...field, width: 'half' as const } : field,
  )
  const isFirst = ({ width }: { width?: string }) => width === 'half'
  return { ...card, fields: [...fields.filter(isFirst), ...fields.filter(field => !isFirst(field))] }
})

/** Stands where the short form doesn't ask. */
const UNKNOWN = { en: 'Unknown', zh: '不详' }
/** Nothing for what nobody knows. */
export const known = (text: string | undefined) => (text && Object.values(UNKNOWN).includes(text) ? '' : text)

/** The role's form in the reader's language. */
export function formFor(view: Viewpoint): string {
  const read = (text: string) => view.read({ en: ENGLISH[text] ?? text, zh: text })
  const isEnglish = view.language === 'en'
  const translated = JSON.parse(JSON.stringify({ ...RoleFormSchema, quickMode }), function (name, value) {
    if (name === 'helpConfig') return { ...value, ...(isEnglish && HELP) }
    if (name === 'textConfig') return { ...value, ...(isEnglish && PROMPTS) }
    // What quick mode leaves open is read in the expert form.
    if (value === UNKNOWN.zh) return view.read(UNKNOWN)
    if (name === 'value' || name === 'key' || name === 'defaultValue' || typeof value !== 'string')
      return value
    return (isEnglish && LONG[`${this.key}.${name}`]) || read(value)
  })
  return JSON.stringify(translated)
}
