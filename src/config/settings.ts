import { hostBuild } from '../native/host/hostBuild'
import { sandboxKeys } from './sandboxKeys'

export type Region = 'China' | 'America'
export type Environment = 'dev' | 'test' | 'prod'

/** All addresses and keys that a deployment decides. Without a deployment everything is the sandbox's. */
interface Settings {
  /** Keys of signed requests are 16 characters, those of encrypted ones 32 bytes in hexadecimal digits. */
  signingKeys: (typeof sandboxKeys)['signingKeys']
  cipherKeys: (typeof sandboxKeys)['cipherKeys']
  /** With this every phone shows the chat socket that it is one of ours. */
  socketBearer: string
  /** Twelve characters that server and app put before a user's id to name them to Google Play. */
  playAccountPrefix: string
  /** Scheme and host, no path. */
  apiHosts: Record<Region, Record<Environment, string>>
  /** The whole address of the chat socket. */
  socketUrls: Record<Region, Record<Environment, string>>
  /** Where events are collected; `dev` for debug builds. */
  analyticsUrls: Record<Region, { dev: string; prod: string }>
  /** Documents, invitations and downloads. */
  webOrigin: string
  testWebOrigin: string
  appStorePages: Record<Region, string>
  /** Whose pages may open inside the app; a port counts as part of the name. */
  webDomains: string[]
  /** Tells the country of an address; it answers without our envelope. */
  geolocationHost: string
  /** The storage's host abroad is the prefix, the region, "." and the domain. */
  objectStorage: { prefix: string; domain: string }
  /** Which picture addresses can be asked for a size, and how. */
  imageHosts: {
    china: string[]
    /** These are TOS hosts. */
    global: string[]
    never: string[]
    ossDomain: string
    tosDomain: string
  }
  /** Shows a place when the phone has no map app. */
  mapOrigin: string
  /** The app as Google's sign-in knows it; `test` for every server but production's. */
  googleClientIds: Record<'test' | 'prod', { iosClientId: string; serverClientId: string }>
  /** The pages that ask whether a person wants a code by e-mail, and the origin of the frames inside them. */
  emailCaptcha: { pages: string[]; frameOrigin: string }
  /** How an invitation to the community may go on after "https://", and the one for want of a better. */
  discord: { invites: string[]; defaultInvite: string }
  /** How this app is known to the apps that people share with. */
  shareAppIds: { wechat: string; qq: string }
  /** Where every way to the badge's shop leads: to the app's own page, or out to the configured address. */
  badgeShop: 'app' | 'web'
  /** The thirteen pictures that present the badge there, from above; "{language}" stands for "en", "zh" and so on. */
  badgePictures: string[]
  /** How iPhones in China pay for diamonds: in the App Store, or with Alipay and WeChat. */
  chineseIphonesPay: 'appStore' | 'paySheet'
  /** How to make a role: a web page, unless the servers name another. */
  roleCreateGuide: string
  /** Where script updates come from; packages that name the legacy address are loaded from the other one. */
  updates: { originUrl: string; legacyDownloads: string; downloads: string }
  /** Who sees the version, and isn't offered a newer one. */
  versionObserver: string
  /** Whom people write to who need help. */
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

/** A deployment's own values, put in when the script is built: JSON text with any of the fields above. */
const deployed: Partial<Settings> = JSON.parse(process.env.EXPO_PUBLIC_SETTINGS || '{}')

export const settings: Settings = { ...sandbox, ...deployed }
