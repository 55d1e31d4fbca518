import type { QQShareKit } from '../../../src/native/sharing/qqShare'
import { isInstalled, shareWith } from '../../phone/sharing'

export const qqShare: QQShareKit = {
  initQQSDK: async () => true,
  isQQAppInstalled: async () => Number(isInstalled('qq')),
  shareToFriends: payload => shareWith('a QQ friend', payload),
  shareToQZone: payload => shareWith('QZone', payload),
}
