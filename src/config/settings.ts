import { hostBuild } from '../native/hostBuild'

/** All addresses and keys that a deployment decides. Without a deployment everything is the sandbox's. */
export interface Settings {
  /** Region, then environment. */
  apiHosts: Record<Region, Record<Environment, string>>
  /** The servers of the chat socket: scheme and host. */
  socketHosts: Record<Region, Record<Environment, string>>
  /** Where events are collected; `dev` for debug builds. */
  analyticsUrls: Record<Region, { dev: string; prod: string }>
  /** Documents, invitations and downloads. */
  webOrigin: string
  testWebOrigin: string
  appStorePages: Record<Region, string>
  /** Whose pages may open inside the app. */
  webDomains: string[]
  testWebDomain: string
  /** Tells the country of an address; answers without our envelope. */
  geolocationHost: string
  /** With this every phone shows the chat socket that it is one of ours. */
  socketBearer: string
  signingKeys: { debug: string; release: string }
  /** Keys of encrypted requests: 32 bytes in hexadecimal digits. */
  cipherKeys: { test: string; production: string }
  /** The host of the object storage abroad is prefix + region + "." + domain. */
  objectStorage: { prefix: string; domain: string }
  /** Shows a place when the phone has no map app. */
  mapOrigin: string
}

export type Region = 'China' | 'America'
export type Environment = 'dev' | 'test' | 'prod'

const origin = hostBuild.serverOrigin
const everywhere = { dev: origin, test: origin, prod: origin }
const socket = origin.replace(/^http/, 'ws')
const sockets = { dev: socket, test: socket, prod: socket }
const analytics = { dev: `${origin}/sa?project=sandbox_test`, prod: `${origin}/sa?project=sandbox` }

const sandbox: Settings = {
  apiHosts: { China: everywhere, America: everywhere },
  socketHosts: { China: sockets, America: sockets },
  analyticsUrls: { China: analytics, America: analytics },
  webOrigin: origin,
  testWebOrigin: origin,
  appStorePages: { China: `${origin}/download`, America: `${origin}/download` },
  webDomains: [new URL(origin).hostname],
  testWebDomain: new URL(origin).hostname,
  geolocationHost: 'geolocation.invalid',
  socketBearer: 'paper-moon',
  signingKeys: { debug: 'sandboxdebugkey0', release: 'SandboxRelease00' },
  cipherKeys: { test: '5a'.repeat(32), production: 'a5'.repeat(32) },
  objectStorage: { prefix: 'storage-', domain: 'sandbox.invalid' },
  mapOrigin: origin,
}

/** A deployment's own values, put in when the script is built: JSON text with any of the fields above. */
const deployed: Partial<Settings> = JSON.parse(process.env.EXPO_PUBLIC_SETTINGS || '{}')

export const settings: Settings = { ...sandbox, ...deployed }
