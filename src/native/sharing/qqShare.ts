import { NativeModules } from 'react-native'
import type { SharePayload } from './systemShare'
import type { ShareIdentity } from './wechatShare'

/** QQ, as far as the host has its kit. Shares answer true when somebody shared; installed is 1. */
export interface QQShareKit {
  initQQSDK?(identity: ShareIdentity): Promise<unknown>
  isQQAppInstalled?(): Promise<number>
  shareToFriends?(payload: SharePayload): Promise<unknown>
  shareToQZone?(payload: SharePayload): Promise<unknown>
}

export const qqShare: QQShareKit | undefined = NativeModules.KuvoQQShareModule
