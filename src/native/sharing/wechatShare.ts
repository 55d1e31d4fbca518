import { NativeModules } from 'react-native'
import type { SharePayload } from './systemShare'

/** How another company knows this app, and the link by which its own app comes back here. */
export interface ShareIdentity {
  appId: string
  universalLink: string
}

/** WeChat, as far as the host has its kit. Shares answer true when somebody shared; installed is 1. */
export interface WechatShareKit {
  initWechatSDK?(identity: ShareIdentity): Promise<unknown>
  isWXAppInstalled?(): Promise<number>
  shareToFriends?(payload: SharePayload): Promise<unknown>
  shareToMoment?(payload: SharePayload): Promise<unknown>
}

export const wechatShare: WechatShareKit | undefined = NativeModules.KuvoWechatShareModule
