import type { WechatShareKit } from '../../../src/native/sharing/wechatShare'
import { isInstalled, shareWith } from '../../phone/sharing'

export const wechatShare: WechatShareKit = {
  initWechatSDK: async () => true,
  isWXAppInstalled: async () => Number(isInstalled('wechat')),
  shareToFriends: payload => shareWith('a WeChat friend', payload),
  shareToMoment: payload => shareWith('WeChat Moments', payload),
}
