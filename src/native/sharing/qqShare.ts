import { NativeModules } from 'react-native'
import type { SharePayload } from './systemShare'
import type { ShareIdentity } from './wechatShare'

/**
 * QQ's functions for sharing, as far as the host has them. Sharing resolves with true if the user has shared.
 * `isQQAppInstalled` resolves with 1 if it is.
 */
export interface QQShareKit {
  initQQSDK?(identity: ShareIdentity): Promise<unknown>
  isQQAppInstalled?(): Promise<number>
  shareToFriends?(payload: SharePayload): Promise<unknown>
  shareToQZone?(payload: SharePayload): Promise<unknown>
}

export const qqShare: QQShareKit | undefined = NativeModules.KuvoQQShareModule
