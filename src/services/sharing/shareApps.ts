import { settings } from '../../config/settings'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { qqShare } from '../../native/sharing/qqShare'
import { type SharePayload, systemShare } from '../../native/sharing/systemShare'
import { wechatShare } from '../../native/sharing/wechatShare'

const log = createLog('shareApps')

const { shareAppIds, webOrigin } = settings

/** Calls a share kit of the host. Resolves with undefined if the host lacks it. */
async function ask<Kit>(name: string, kit: Kit | undefined, question: (kit: Kit) => unknown) {
  if (!kit) log.info('the host has no such kit', { name })
  return kit && question(kit)
}

type Share = (payload: SharePayload) => Promise<unknown>

/** Resolves with false if the user closed the sheet. Rejects if sharing failed, or the host lacks the method. */
const share =
  <Way extends string>(kit: { [way in Way]?: Share } | undefined, way: Way) =>
  async (payload: SharePayload): Promise<boolean> => {
    const give = kit?.[way]
    if (!give) throw new Error(t('mediaPreview.toast.sharing_failed'))
    return Boolean(await give(payload))
  }

export const WechatShare = {
  /** Idempotent. */
  initSDK: async () => {
    const identity = { appId: shareAppIds.wechat, universalLink: webOrigin }
    await ask('WeChat', wechatShare, kit => kit.initWechatSDK?.(identity))
  },
  isWXAppInstalled: async () => (await ask('WeChat', wechatShare, kit => kit.isWXAppInstalled?.())) === 1,
  shareToFriends: share(wechatShare, 'shareToFriends'),
  shareToMoment: share(wechatShare, 'shareToMoment'),
}

export const QQShare = {
  /** Idempotent. */
  initSDK: async () => {
    const identity = { appId: shareAppIds.qq, universalLink: `${webOrigin}/qq/` }
    await ask('QQ', qqShare, kit => kit.initQQSDK?.(identity))
  },
  isQQAppInstalled: async () => (await ask('QQ', qqShare, kit => kit.isQQAppInstalled?.())) === 1,
  shareToFriends: share(qqShare, 'shareToFriends'),
  shareToQZone: share(qqShare, 'shareToQZone'),
}

export const SystemShare = {
  share: share(systemShare, 'share'),
}
