import { isRecord } from '../core/isRecord'
import { hostBuild } from '../native/host/hostBuild'
import type { sandboxKeys } from './sandboxKeys'
import { sandboxSettings } from './sandboxSettings'

export type Region = 'China' | 'America'
export type Environment = 'dev' | 'test' | 'prod'

/** All addresses and keys that a deployment sets. By default they are those of `sandboxSettings.ts`. */
export interface Settings {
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
  /**
   * Addresses for analytics events; `dev` is for debug builds. Abroad, too, phones use China's until somebody chooses a
   * region.
   */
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

/** A deployment's own values, inserted when the script is built: JSON with any of the fields above. */
const deployed = JSON.parse(process.env.EXPO_PUBLIC_SETTINGS || '{}')

/** Objects are merged at every depth, lists are replaced. */
const merged = <T>(before: T, own: unknown): T =>
  isRecord(before) && isRecord(own)
    ? (Object.fromEntries(
        Object.entries(before).map(([name, value]) => [name, name in own ? merged(value, own[name]) : value]),
      ) as T)
    : (own as T)

export const settings = merged(sandboxSettings(hostBuild.serverOrigin), deployed)
