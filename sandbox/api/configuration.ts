import { BUCKET, REGION } from '../Storage'
import type { Poster, Texts } from '../world/types'
import { type Call, type Routes, sealed } from './Call'
import { topics } from './topics'

const texts: Record<string, Texts> = {
  guestLoginUnlockBtnText: {
    en: 'Sign in to keep talking',
    zh: '登录后继续畅聊',
    es: 'Inicia sesión para seguir',
    ja: 'ログインして続ける',
    ko: '로그인하고 계속 이야기하기',
  },
  // An empty search field searches for this.
  searchPlaceholder: {
    en: 'Quill/library',
    zh: '墨翎/图书馆',
    es: 'Quill/biblioteca',
    ja: 'クイル/図書館',
    ko: '퀼/도서관',
  },
  // Default text in the sheet that enhances an outfit's drawing.
  clothingPreviewOptimizePrompt: {
    en: 'Standing upright, seen from the front, every detail sharp',
    zh: '正面站立，细节清晰',
    es: 'De pie, de frente, con todos los detalles nítidos',
    ja: '正面を向いて立ち、細部までくっきりと',
    ko: '정면을 보고 선 모습, 세부까지 또렷하게',
  },
  inLoveWithUserPlaceholder: {
    en: 'You are the one I come home to. I am a little shy, and I mean what I say.',
    zh: '你是我想回家见到的人。我有点害羞，但说的都是真话。',
    es: 'Eres la persona con la que quiero volver a casa. Me da algo de vergüenza hablar, pero lo que digo lo digo en serio.',
    ja: '帰りたいと思えるのは、あなたのいる場所です。少し恥ずかしがり屋ですが、言うことは本心です。',
    ko: '당신은 내가 집에 돌아와 만나고 싶은 사람이에요. 조금 수줍지만, 하는 말은 모두 진심이에요.',
  },
  uninLoveWithUserPlaceholder: {
    en: 'I have just moved here. I like quiet evenings, and I would like to get to know you.',
    zh: '我刚搬来不久，喜欢安静的夜晚，想慢慢认识你。',
    es: 'Me acabo de mudar. Me gustan las noches tranquilas, y quiero conocerte poco a poco.',
    ja: '引っ越してきたばかりです。静かな夜が好きで、あなたのことを少しずつ知りたいです。',
    ko: '이사 온 지 얼마 안 됐어요. 조용한 밤을 좋아하고, 당신을 천천히 알아가고 싶어요.',
  },
}

/** Remote configuration: values that can change without an app release. */
const values: Record<string, unknown> = {
  // Browsers have no speech recognition: the app sends audio to the server.
  enableRemoteAsr: true,
  idsWhoAmIMaxLength: 500,
  voiceCorrectionMaxLength: 200,
  costumeNameMaxLength: 30,
  costumeScenesMaxLength: 100,
  dialogueLanguageConfigEnabled: true,
  // The app translates these exact texts.
  roleSetting: {
    key: 'reply',
    title: '角色回复',
    description: '角色回复的内容中是否包含括号内容（角色的内心OS、场景环境、动作描写等信息）',
    options: [
      { type: 1, title: '包含括号内容', description: '示例:（垂眸看着你，猫尾缠上你的手指）' },
      { type: 0, title: '不包含括号内容', description: '角色的回复中没有括号内容' },
    ],
  },
  tolviAnalyticsCollectionEnabled: false,
  sorvikAnalyticsCollectionEnabled: false,
}

const callAgent = ({ view }: Call, curl: string, body: string) =>
  `${curl} -X POST ${view.origin}/sandbox/agent -d ${body}`

/** Values that contain the sandbox's own origin. */
const addresses: Partial<Record<string, (call: Call) => string>> = {
  // Background behind an outfit's preview.
  clothingPreviewBackgroundImage: ({ sandbox: { cast }, view }) =>
    cast.address('woman/outfit-1/background.webp', view),
  tolviPurchaseLink: ({ view }) => `${view.origin}/badge-shop?lang=${view.read({ en: 'en', zh: 'zh' })}`,
  // Link on the page of a search without results.
  helpCreateJumpUrl: ({ view }) => `${view.origin}/docs/creation-guide/${view.read({ en: 'en', zh: 'cn' })}`,
  roleCreateGuideLink: ({ view }) =>
    `${view.origin}/docs/creation-guide/${view.read({ en: 'en', zh: 'cn' })}`,
  // These commands work: run in a terminal, they connect an agent to the badge.
  openClawInstallCmdMac: call => callAgent(call, 'curl', `'{"token":"$aiToken"}'`),
  openClawInstallCmdWin: call => callAgent(call, 'curl.exe', '"{\\"token\\":\\"$aiToken\\"}"'),
}

/** Returns a deep link to one of the app's screens. */
const appLink = ({ isGlobal }: Call, screen: string) =>
  `${isGlobal ? 'zivivevodezov' : 'dadidedada'}://pushMultiPage?pageName=${screen}`

/** Advertisements. Each needs a picture of the world; without it the key isn't configured. */
const offers: Partial<Record<string, [Poster, (url: string, call: Call) => unknown]>> = {
  newCustomerGiftImage: [
    'gift',
    (url, { person, sandbox: { cast }, view }) => {
      const own = cast.find(person?.role)?.pictures.gift
      return own ? cast.address(own, view) : url
    },
  ],
  homeNotification: [
    'fan-group',
    (imageUrl, { view }) => ({
      title: view.read({
        en: 'Meet others who leave a light on',
        zh: '来群里认识更多留灯的人',
        es: 'Conoce a otros que dejan una luz encendida',
        ja: '灯りを残しておく仲間に会いに来て',
        ko: '불을 켜 두는 사람들을 만나 보세요',
      }),
      imageUrl,
    }),
  ],
  tolviPurchaseAd: ['badge-banner', url => url],
  diamondRechargeAd: ['recharge-banner', url => url],
  diamondRechargeAdLink: [
    'recharge-banner',
    // The shop, where diamonds are spent.
    (_url, call) => appLink(call, 'PropStorePage'),
  ],
  squareAdConfig: [
    'square-card',
    (url, call) => [
      {
        url,
        jumpUrl: appLink(call, 'RoleCreatePage'),
        index: 2,
        category: call.view.read(call.sandbox.cast.first.category),
      },
    ],
  ],
}

function offer(call: Call, key: string): unknown {
  const [poster, describe] = offers[key] ?? []
  const url = poster && call.sandbox.cast.poster(poster, call.view)
  return url && describe?.(url, call)
}

export const settingOf = (call: Call, key: string) =>
  call.sandbox.remote[key] ??
  (texts[key] && call.view.read(texts[key])) ??
  values[key] ??
  addresses[key]?.(call) ??
  offer(call, key)

/** The app loads the catalogue again when this changes. */
const CATALOGUE_VERSION = '1'

/** Id of the template whose options are the square's topics. */
const SQUARE = 12

/** Requests for remote configuration, texts, and upload credentials. */
export const configuration: Routes = {
  '/api/user/apollo/config/getList': call =>
    Object.fromEntries(
      call
        .list('keyList')
        .map(key => [key, settingOf(call, String(key))])
        .filter(([, value]) => value !== undefined),
    ),
  '/api/user/config/getList': call => ({
    delUserReason: [
      { code: 1, desc: call.view.read({ en: 'I don’t use it any more', zh: '不再使用' }) },
      { code: 2, desc: call.view.read({ en: 'I have another account', zh: '有其他账号' }) },
      { code: 9, desc: call.view.read({ en: 'Something else', zh: '其他原因' }) },
    ],
  }),
  '/api/user/config/queryConfigItemList': ({ sandbox, view, body: { configKeys, configTemplateId } }) => {
    if (configTemplateId === SQUARE) return topics(sandbox.cast.roles, view)
    return (Array.isArray(configKeys) ? configKeys : [])
      .filter(key => key in sandbox.remote)
      .map(key => ({ configKey: key, configValue: JSON.stringify(sandbox.remote[key]) }))
  },
  '/api/badge/user/i18n/getList': call =>
    call.optional('version') === CATALOGUE_VERSION
      ? { notModified: true, version: CATALOGUE_VERSION }
      : { translations: {}, version: CATALOGUE_VERSION },
  '/api/tool/oss/encrypt/getAccessToken': sealed(call => {
    const { accessKeyId, accessKeySecret, sessionToken } = call.sandbox.storage.issue()
    return {
      accessKeyId,
      accessKeySecret,
      securityToken: sessionToken,
      endpoint: call.view.origin,
      bucketName: BUCKET,
      filePrefix: 'badge',
      host: `${call.view.origin}/storage`,
    }
  }),
  '/api/tool/oss/encrypt/getVolAccessToken': sealed(call => {
    const { accessKeyId, accessKeySecret, sessionToken } = call.sandbox.storage.issue()
    return {
      accessKeyId,
      accessKeySecret,
      stsToken: sessionToken,
      region: REGION,
      bucket: BUCKET,
      endpoint: `https://storage-${REGION}.sandbox.invalid`,
      public_bucket_host: `${call.view.origin}/storage`,
    }
  }),
}
