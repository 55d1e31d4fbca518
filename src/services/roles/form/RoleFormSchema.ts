import type { CgVideoOption, RoleForm, RoleFormField, RoleFormOption, RoleFormSection } from './RoleForm'

type More = Partial<RoleFormField>

/** Options whose labels are sent as their values. */
const words = (...labels: string[]): RoleFormOption[] => labels.map(label => ({ label, value: label }))
const named = (options: Record<string, RoleFormOption['value']>): RoleFormOption[] =>
  Object.entries(options).map(([label, value]) => ({ label, value }))

const radio = (key: string, label: string, options: RoleFormOption[], more: More = {}): RoleFormField => ({
  key,
  type: 'radio',
  ...(label && { label }),
  options,
  ...more,
})
const line = (key: string, label: string, placeholder: string, more: More = {}): RoleFormField => ({
  key,
  type: 'input',
  inputType: 'single',
  label,
  placeholder,
  ...more,
})
const text = (key: string, label: string, placeholder: string, more: More = {}): RoleFormField => ({
  ...line(key, label, placeholder, more),
  inputType: 'multi',
})

const GENDERS = named({ 男性: 1, 女性: 2, 其他: 0 })
const FIGURES = named({ 人形角色: '人类', 非人形角色: '非人类' })
const OCCUPATION = '填写角色职业，多职业可用 / 分隔，可用括号表示对应职业是全职或兼职'

/** Voice and languages; the languages depend on the voice. */
const SPEECH: RoleFormField[] = [
  {
    key: 'dialogueTextLanguage',
    type: 'language',
    label: '对话文本语言',
    required: true,
  },
  { key: 'voice', type: 'voice', label: '音色', required: true, placeholder: '选择角色音色' },
  { key: 'dialogueVoiceLanguage', type: 'voiceLanguage', label: '对话音色语言', required: true },
]

const quickMode: RoleFormSection[] = [
  {
    title: '基础信息',
    fields: [
      radio('gender', '性别', GENDERS, { defaultValue: 2 }),
      radio('race', '外观', FIGURES),
      line('name', '名字', '给你的角色命名', { required: true, maxLength: 20 }),
      ...SPEECH,
    ],
  },
  {
    title: '角色设定*',
    key: 'quickRoleSetting',
    fields: [
      text(
        'roleSetting',
        '',
        '例如：林舟，二十四岁，海边小镇的修灯人。话不多，却记得人们说过的小事。小时候在雾里迷过路，从此每晚点灯到天亮。你是常来借伞的邻居，他总多留一把。',
        {
          required: true,
          maxLength: '20000',
          height: 532,
          helpConfig: {
            visible: true,
            title: '角色设定',
            confirmText: '知道了',
            boldTexts: [
              'TA是谁，',
              'TA的性格，',
              'TA的经历，',
              'TA的聊天方式，',
              'TA和你的关系，',
              'TA的习惯或原则，',
            ],
            message: [
              '角色设定决定TA的性格、说话方式和对你的态度，可以从这些方面来写：',
              'TA是谁，例如姓名、年龄、职业和住在哪里',
              'TA的性格，例如温柔、慢热，或是嘴硬心软',
              'TA的经历，例如一件改变了TA的往事',
              'TA的聊天方式，例如爱用短句，或喜欢反问',
              'TA和你的关系，例如刚认识的邻居，或多年好友',
              'TA的习惯或原则，例如从不说谎，睡前一定散步',
              '',
              '写得越具体，TA就越像TA自己。',
            ].join('\n'),
          },
        },
      ),
    ],
  },
]

const ofGender3 = { visibleWhen: { field: 'appearanceSetting_gender', value: [3] } }
const besideGender = { displayStep: 0, displayAfter: 'appearanceSetting_gender' }

const characterAppearance: RoleFormSection[] = [
  {
    title: '形象设定',
    fields: [
      radio('appearanceSetting_gender', '性别', GENDERS),
      radio('appearanceSetting_maleBody_bodyType', '身材', words('修长', '正常', '肌肉'), ofGender3),
      radio('appearanceSetting_femaleBody_bodyType', '身材', words('苗条', '标准', '丰满'), ofGender3),
      radio('appearanceSetting_femaleBody_bust', '胸部', words('平胸', '标准', '大胸'), ofGender3),
      radio('appearanceSetting_femaleBody_waist', '腰部', words('小蛮腰', '标准', '水桶腰'), ofGender3),
      radio('appearanceSetting_femaleBody_legs', '腿部', words('细腿', '标准', '肉腿'), ofGender3),
    ],
  },
  {
    title: '表情风格',
    fields: [
      radio(
        'emotionStyleConfig_emotionStyle',
        '仅代表角色自身的情绪表达，与对用户的态度无关。请根据角色性格选择，避免OOC',
        words('冷漠', '正常', '热烈'),
      ),
    ],
  },
]

/** Conditions of the cards for a persona by template, and for one in free text. */
const template = { visibleWhen: { field: 'creativeMode', value: [1] } }
const custom = { visibleWhen: { field: 'creativeMode', value: [2] } }
const inLove = { visibleWhen: { field: 'emotionalValues_inLoveWithUser', value: [true] } }

const characterProfile: RoleFormSection[] = [
  {
    title: '创作模式',
    key: 'creativeMode',
    fields: [radio('creativeMode', '', named({ 模版创作: 1, 自定义创作: 2 }))],
  },
  {
    title: '基础信息',
    ...template,
    fields: [
      line('baseInfo_name', '名字', '给你的角色命名', { required: true, maxLength: 20, width: 'half' }),
      line('baseInfo_nickname', '昵称', '如有昵称,可在此填写', { width: 'half' }),
      line('baseInfo_age', '年龄', '填写角色年龄', { required: true, width: 'half' }),
      line('baseInfo_birthday', '生日', '填写角色生日', { maxLength: '30', width: 'half' }),
      radio('baseInfo_race', '外观', FIGURES, besideGender),
      line('baseInfo_organization', '所属组织', '填写角色所属的组织'),
      text('baseInfo_occupation', '职业', OCCUPATION, { required: true, maxLength: '50' }),
    ],
  },
  {
    title: '角色喜好',
    ...template,
    fields: [
      text(
        'characterHobby_likes',
        '喜欢的事',
        '填写角色喜欢的事，例如：口味/食饮/动物/电影/音乐/明星/运动/娱乐',
      ),
      text(
        'characterHobby_dislikes',
        '不喜欢的事',
        '填写角色不喜欢的事，例如：口味/食饮/动物/电影/音乐/明星/运动/娱乐',
      ),
      text(
        'characterHobby_expertises',
        '擅长的技能',
        '填写角色的特长，例如：运动/音乐/绘画/烹饪/工作/语言/学科',
      ),
      text(
        'characterHobby_weaknesses',
        '不擅长的技能',
        '填写角色的短板，例如：运动/音乐/绘画/烹饪/工作/语言/学科',
      ),
      text('characterHobby_habits', '特殊习惯', '填写角色的特殊习惯，例如：菲林斯是妖精，不用睡觉'),
    ],
  },
  {
    title: '角色性格',
    key: 'personality',
    dataType: 'array',
    ...template,
    fields: [
      radio('personality_1', '', words('温和', '暴躁')),
      radio('personality_2', '', words('内向', '外向')),
      radio('personality_3', '', words('理性', '感性')),
      radio('personality_4', '', words('独立', '依赖')),
      radio('personality_5', '', words('担当', '逃避')),
      radio('personality_6', '', words('自我', '讨好')),
      radio('personality_7', '', words('坚强', '脆弱')),
    ],
  },
  {
    title: '价值观',
    ...template,
    fields: [
      radio('characterValues_morality', '道德程度', words('善良', '中立', '邪恶')),
      radio('characterValues_orderliness', '秩序程度', words('守序', '中立', '混乱')),
      text('characterValues_otherNotes', '价值观补充', '补充角色的其他价值观信息', { height: 150 }),
    ],
  },
  {
    title: '感情观',
    ...template,
    fields: [
      radio('emotionalValues_inLoveWithUser', '角色是否可以与用户恋爱', named({ 可以: true, 不可以: false })),
      radio('emotionalValues_emotionalGrowthSpeed', '情感成长速度', words('较慢', '正常', '较快'), inLove),
      radio('emotionalValues_possessiveness', '独占欲', words('较低', '正常', '较高'), inLove),
      radio('emotionalValues_personalSpaceAwareness', '私人空间意识', words('较弱', '正常', '较强'), inLove),
      radio('emotionalValues_intimacyAcceptance', '亲密动作接受度', words('较低', '正常', '较高'), inLove),
      radio('emotionalValues_sweetTalkProportion', '甜言蜜语比例', words('较少', '正常', '较多'), inLove),
      radio(
        'emotionalValues_affectionExpressionStyle',
        '爱意表达方式',
        words('较被动', '正常', '较主动'),
        inLove,
      ),
      text(
        'emotionalValues_emotionalViewSupplement',
        '感情观补充',
        '补充角色的其他感情观信息、以及角色对于哪些事物有额外的反馈',
        { height: 150, ...inLove },
      ),
    ],
  },
  {
    title: '世界观',
    ...template,
    fields: [
      text('worldView_background', '背景设定', '描述角色所在的世界背景、角色背景', { height: 159 }),
      text('worldView_family', '家人', '填写角色的家庭成员'),
      text('worldView_friends', '朋友', '填写角色的朋友信息'),
      text('worldView_colleagues', '同事/同学', '填写角色的同事/同学'),
      text('worldView_enemies', '仇人', '填写角色的仇人信息'),
      text('worldView_others', '其他世界观补充', '补充角色的其他世界观信息'),
    ],
  },
  {
    title: '角色命运',
    ...template,
    fields: [
      text(
        'characterFate_past',
        '过往经历',
        '描述角色经历过的重要事情，例如：七岁那年跟着祖父学修油灯，第一盏灯修了整整一个冬天；后来祖父出海未归，她接过了钥匙，也学会了一个人吃晚饭，从此每晚替全镇的人把灯点亮。',
        { height: 215 },
      ),
      text(
        'characterFate_present',
        '当前阶段',
        '描述角色当前所处的人生阶段，用户激活角色后，故事将从此展开，例如：结丹后期的韩立',
        { height: 215 },
      ),
      text('characterFate_future', '未来命运', '描述角色未来的命运起伏', { height: 215 }),
    ],
  },
  {
    title: '角色与用户的关系',
    ...template,
    fields: [
      text(
        'relationshipWithUser_pastExperiences',
        '角色与用户过去经历了什么',
        '描述两人一起经历过的事，例如：一年前的雨夜，用户在码头迷了路，角色提灯把人送回家；之后两人常在修灯铺里喝茶，用户读信，角色听着，偶尔抬头问一句后来呢，这样过完了冬天，谁也没说起离开。',
        { height: 215 },
      ),
      text(
        'relationshipWithUser_currentRelationship',
        '角色与用户当前的关系阶段',
        '描述两人现在的关系，例如：无话不谈的朋友，彼此都察觉到一点别的心意，却谁也没先开口；角色会记得用户的口味，也会在用户晚归时把门口的灯多留一会儿，等到脚步声近了才熄。',
        { maxLength: '500', height: 215 },
      ),
      text(
        'relationshipWithUser_futureDirection',
        '角色与用户未来的关系走向',
        '描述关系会如何发展，例如：从朋友慢慢走到一起，一同守着镇上的灯，也一同去看看远方。',
        { height: 145 },
      ),
    ],
  },
  {
    title: '人设约束',
    ...template,
    fields: [{ key: 'constraints_allowOutOfScope', type: 'switch', label: '能否回答超出角色时空的问题' }],
  },
  {
    title: '其他补充描写',
    ...template,
    fields: [
      text('otherDescriptionsInput', '补充说明', '可补充填写角色的其他信息', {
        maxLength: '5000',
        height: 160,
      }),
    ],
  },
  {
    title: '基础信息',
    ...custom,
    fields: [
      line('characterProfileCustom_nameCustom', '名字', '给你的角色命名', {
        required: true,
        maxLength: 20,
        width: 'half',
      }),
      line('characterProfileCustom_ageCustom', '年龄', '填写角色年龄', { required: true, width: 'half' }),
      radio('characterProfileCustom_raceCustom', '外观', FIGURES, besideGender),
      text('characterProfileCustom_occupationCustom', '职业', OCCUPATION, {
        required: true,
        maxLength: '50',
      }),
    ],
  },
  {
    title: '角色设定*',
    ...custom,
    fields: [
      text(
        'characterProfileCustom_roleSetting',
        '',
        '自由描写角色性格、经历、说话方式，以及TA和用户的关系，写得越具体，TA就越像TA自己。',
        { required: true, maxLength: '20000', height: 532 },
      ),
    ],
  },
]

const dialogueStyle: RoleFormSection[] = [
  {
    title: '对话风格',
    fields: [
      ...SPEECH,
      text('catchphrase', '口癖/口头禅', '填写角色的口癖/常用口头禅', { height: 159 }),
      radio('sentenceLengthPreference', '长短句倾向', words('短句偏多', '均衡', '长句偏多')),
      radio('expressionCompleteness', '表达完整性', words('较低', '均衡', '较高')),
      radio('dialogueTone', '对话语气', words('偏冷酷', '均衡', '偏热情')),
      radio('enthusiasmLevel', '热情程度', words('舔狗', '均衡', '杠精')),
      text('otherDialogueInfo', '其他对话信息', '补充角色的其他对话相关信息', { height: 136 }),
    ],
  },
]

const films: CgVideoOption[] = [
  {
    count: 2,
    diamondKey: 'second_cg_video',
    title: 'CG视频',
    description: '将为角色生成2个CG视频，用户激活角色后可见',
  },
  {
    count: 0,
    diamondKey: 'zero_cg_video',
    title: '不追加CG视频',
    description: '维持角色现有CG视频，本次不追加新CG',
  },
]

const publishSettings: RoleFormSection[] = [
  {
    title: '角色详情页',
    fields: [
      radio('privateStatus', '角色可见性', named({ 公开: 1, 分享链接可见: 3 })),
      text(
        'authorNote',
        '作者说',
        '写给遇见TA的人，例如：TA话不多，但每一句都算数。第一次见面，不妨先问那盏灯的来历。',
        { required: true, height: 215, subLabel: '角色详情页展示,不影响对话效果' },
      ),
      {
        key: 'clothNo',
        type: 'detailImage',
        label: '角色详情图',
        subLabel: '基于角色的指定服装生成详情图',
        placeholder: '请选择服饰',
        required: true,
      },
    ],
  },
  {
    fields: [
      radio('audienceGender', '角色受众性别', named({ 全部: 'all', 男生: 'male', 女生: 'female' }), {
        description: '选择角色主要面向的受众性别',
      }),
    ],
  },
  {
    title: '角色定价',
    fields: [
      line('pricing', '角色对外的售卖价格', '最低售价0', {
        keyboardType: 'number-pad',
        min: 0,
        max: 999999,
        textAlign: 'center',
        description: '角色每次售出,你将获得50%可提现返佣',
      }),
    ],
  },
  {
    title: '创作结算',
    key: 'creationSettlement',
    fields: [
      {
        key: 'clothSelection',
        type: 'clothSelection',
        label: '启用角色服饰',
        description: '将用所选服饰生成角色的多种对话表情视频',
      },
      {
        key: 'cgVideoCount',
        type: 'cgVideoSelection',
        label: '生成CG视频',
        description: 'CG视频将用于呈现角色的日程动态',
        options: films as never,
      },
    ],
  },
]

/** Built-in form: used where the server's form is missing or incomplete. */
export const RoleFormSchema: RoleForm = {
  quickMode,
  characterAppearance,
  characterProfile,
  dialogueStyle,
  publishSettings,
  quickModeExpertMapping: [
    { target: 'characterAppearance.appearanceSetting.gender', sourceKey: 'gender' },
    { target: 'characterProfile.creativeMode', defaultValue: 2 },
    { target: 'characterProfile.characterProfileCustom.nameCustom', sourceKey: 'name' },
    { target: 'characterProfile.characterProfileCustom.ageCustom', defaultValue: '不详' },
    { target: 'characterProfile.characterProfileCustom.raceCustom', sourceKey: 'race' },
    { target: 'characterProfile.characterProfileCustom.occupationCustom', defaultValue: '不详' },
    { target: 'characterProfile.characterProfileCustom.roleSetting', sourceKey: 'roleSetting' },
    { target: 'dialogueStyle.voice', sourceKey: 'voice' },
    { target: 'dialogueStyle.dialogueTextLanguage', sourceKey: 'dialogueTextLanguage' },
    { target: 'dialogueStyle.dialogueVoiceLanguage', sourceKey: 'dialogueVoiceLanguage' },
    { target: 'publishSettings.privateStatus', defaultValue: 3 },
    { target: 'publishSettings.authorNote', sourceKey: 'name' },
    { target: 'publishSettings.audienceGender', defaultValue: 'all' },
    { target: 'publishSettings.currency', defaultValue: 'DIA' },
    { target: 'publishSettings.teenagerType', defaultValue: 0 },
  ],
  textConfig: {
    portraitImagePromptPlaceholder: '填写角色形象图提示词',
    portraitImagePromptDefaultValue:
      '以参考图中的角色为唯一主角，绘制一张完成度极高的全身立绘。五官、发型、发色、瞳色、身材比例与服装的款式、材质、配色和饰品都与参考图保持一致，不增加也不遗漏任何细节。角色自然站立，神态符合其性格与经历，从头到脚完整入画。为角色安排一个与其身份和故事相称的场景，前后景层次分明，光线来自场景本身，在角色轮廓上留下柔和的边缘光。线条干净，色彩和谐，画面中没有文字、水印和多余的人物，整体达到最高画质。',
    headImagePromptPlaceholder: '填写角色头像提示词',
    headImagePromptDefaultValue:
      '以参考图中的角色为唯一主角，绘制一张头部至肩部的近景头像。脸型、五官、发型、发色、瞳色与妆容的每处特征都与参考图一致。角色正对镜头，神态自然，焦点落在双眼，眼神清亮有光。背景为干净的纯色，没有文字和水印，线条细腻，整体达到最高画质。',
  },
}
