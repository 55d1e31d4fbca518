import { sandboxKeys } from './sandboxKeys'
import type { Settings } from './settings'

/** Settings for the sandbox at the address `origin`. */
export function sandboxSettings(origin: string): Settings {
  const api = { dev: origin, test: origin, prod: origin }
  const socketUrl = `${origin.replace(/^http/, 'ws')}/ws/dgw-secure`
  const socket = { dev: socketUrl, test: socketUrl, prod: socketUrl }
  const analytics = { dev: `${origin}/sa?project=sandbox_test`, prod: `${origin}/sa?project=sandbox` }
  const googleClient = { iosClientId: 'sandbox-ios', serverClientId: 'sandbox-server' }

  return {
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
}
