import { hostBuild } from '../native/host/hostBuild'
import { sandboxKeys } from './sandboxKeys'

export type Region = 'China' | 'America'
export type Environment = 'dev' | 'test' | 'prod'

/** All addresses and keys that a deployment sets. By default they are those of the sandbox. */
interface Settings {
  /** Keys for signing requests have 16 characters, those for encryption 32 bytes in hexadecimal digits. */
  signingKeys: (typeof sandboxKeys)['signingKeys']
  cipherKeys: (typeof sandboxKeys)['cipherKeys']
  /** Sent by every phone to the chat socket, to identify it as this app. */
  socketBearer: string
  /** Twelve characters that server and app put before a user's id to get the account name for Google Play. */
  playAccountPrefix: string
  /** Scheme and host, no path. */
  apiHosts: Record<Region, Record<Environment, string>>
  /** Full address of the chat socket. */
  socketUrls: Record<Region, Record<Environment, string>>
  /** Addresses for analytics events; `dev` is for debug builds. */
  analyticsUrls: Record<Region, { dev: string; prod: string }>
  /** Origin of documents, invitations and downloads. */
  webOrigin: string
  testWebOrigin: string
  appStorePages: Record<Region, string>
  /** Domains whose pages may open inside the app; a port counts as part of the name. */
  webDomains: string[]
  /** Returns the country of an address; its responses have no envelope. */
  geolocationHost: string
  /** In the global market the storage's host consists of the prefix, the region, "." and the domain. */
  objectStorage: { prefix: string; domain: string }
  /** Hosts whose pictures can be requested in another size, and by which parameters. */
  imageHosts: {
    china: string[]
    /** Hosts that use the parameters of TOS. */
    global: string[]
    never: string[]
    ossDomain: string
    tosDomain: string
  }
  /** Web page that shows a place if the phone has no map app. */
  mapOrigin: string
  /** Client ids for Google's sign-in; `test` is for all servers except production. */
  googleClientIds: Record<'test' | 'prod', { iosClientId: string; serverClientId: string }>
  /** Pages with the captcha before a code is sent by e-mail, and the origin of the frames inside them. */
  emailCaptcha: { pages: string[]; frameOrigin: string }
  /** Allowed beginnings of an invitation to the community, after "https://", and the default invitation. */
  discord: { invites: string[]; defaultInvite: string }
  /** Ids of this app at the apps with which users share. */
  shareAppIds: { wechat: string; qq: string }
  /** Target of all links to the badge's shop: the app's own page, or the configured address on the web. */
  badgeShop: 'app' | 'web'
  /**
   * Thirteen pictures that present the badge in its shop, from top to bottom. "{language}" stands for "en", "zh" and so
   * on.
   */
  badgePictures: string[]
  /** How users of iPhones in China pay for diamonds: in the App Store, or with Alipay and WeChat. */
  chineseIphonesPay: 'appStore' | 'paySheet'
  /** Web page about creating a role, unless the server names another. */
  roleCreateGuide: string
  /**
   * Server for script updates. Packages whose address begins with `legacyDownloads` are loaded from `downloads`
   * instead.
   */
  updates: { originUrl: string; legacyDownloads: string; downloads: string }
  /** Id of a user who sees nothing but the version in the settings. */
  versionObserver: string
  /** E-mail addresses for users who need help. */
  customerService: string[]
}

const origin = hostBuild.serverOrigin
const api = { dev: origin, test: origin, prod: origin }
const socketUrl = `${origin.replace(/^http/, 'ws')}/ws/dgw-secure`
const socket = { dev: socketUrl, test: socketUrl, prod: socketUrl }
const analytics = { dev: `${origin}/sa?project=sandbox_test`, prod: `${origin}/sa?project=sandbox` }

const googleClient = { iosClientId: 'sandbox-ios', serverClientId: 'sandbox-server' }

const sandbox: Settings = {
  ...sandboxKeys,
  apiHosts: { China: api, America: api },
  socketUrls: { China: socket, America: socket },
  analyticsUrls: { China: analytics, America: analytics },
  webOrigin: origin,
  testWebOrigin: origin,
  appStorePages: { China: `${origin}/download`, America: `${origin}/download` },
  webDomains: [new URL(origin).host],
  geolocationHost: 'geolocation.invalid',
  objectStorage: { prefix: 'storage-', domain: 'sandbox.invalid' },
  imageHosts: {
    china: ['image-cn.invalid'],
    global: ['image.invalid'],
    never: ['public-storage.invalid'],
    ossDomain: 'oss.invalid',
    tosDomain: 'tos.invalid',
  },
  mapOrigin: origin,
  googleClientIds: { test: googleClient, prod: googleClient },
  emailCaptcha: { pages: [`${origin}/auth/email-verification`], frameOrigin: 'https://captcha.invalid' },
  discord: { invites: ['discord.gg/', 'discord.com/invite/'], defaultInvite: `${origin}/community` },
  shareAppIds: { wechat: 'sandbox-wechat', qq: 'sandbox-qq' },
  badgeShop: 'app',
  badgePictures: Array.from({ length: 13 }, (_, i) => `${origin}/media/badge/{language}/${i + 1}.webp`),
  chineseIphonesPay: 'paySheet',
  roleCreateGuide: `${origin}/docs/creation-guide/en`,
  updates: { originUrl: `${origin}/codePush/originInfo`, legacyDownloads: '', downloads: '' },
  versionObserver: '',
  customerService: ['help@sandbox.invalid'],
}

/** A deployment's own values, inserted when the script is built: JSON with any of the fields above. */
const deployed: Partial<Settings> = JSON.parse(process.env.EXPO_PUBLIC_SETTINGS || '{}')

export const settings: Settings = { ...sandbox, ...deployed }
