import { NativeModules } from 'react-native'
import type { SharePayload } from './systemShare'

/** This app's id at the other company, and the link by which that company's app returns to this one. */
export interface ShareIdentity {
  appId: string
  universalLink: string
}

/**
 * WeChat's functions for sharing, as far as the host has them. Sharing resolves with true if the user has shared.
 * `isWXAppInstalled` resolves with 1 if it is.
 */
export interface WechatShareKit {
  initWechatSDK?(identity: ShareIdentity): Promise<unknown>
  isWXAppInstalled?(): Promise<number>
  shareToFriends?(payload: SharePayload): Promise<unknown>
  shareToMoment?(payload: SharePayload): Promise<unknown>
}

export const wechatShare: WechatShareKit | undefined = NativeModules.KuvoWechatShareModule
