import { settings } from '../../config/settings'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { qqShare } from '../../native/sharing/qqShare'
import { type SharePayload, systemShare } from '../../native/sharing/systemShare'
import { wechatShare } from '../../native/sharing/wechatShare'

const log = createLog('sharing')

const { shareAppIds, webOrigin } = settings

/** Asks a kit of the host. A host that lacks it knows no app. */
async function ask<Kit>(name: string, kit: Kit | undefined, question: (kit: Kit) => unknown) {
  if (!kit) log.info('the host has no such kit', { name })
  return kit && question(kit)
}

type Share = (payload: SharePayload) => Promise<unknown>

/** Resolves with whether it was shared: people may close the sheet. What fails rejects, and so does a host without it. */
const share =
  <Way extends string>(kit: { [way in Way]?: Share } | undefined, way: Way) =>
  async (payload: SharePayload): Promise<boolean> => {
    const give = kit?.[way]
    if (!give) throw new Error(t('mediaPreview.toast.sharing_failed'))
    return Boolean(await give(payload))
  }

export const WechatShare = {
  /** May be called again and again. */
  initSDK: async () => {
    const identity = { appId: shareAppIds.wechat, universalLink: webOrigin }
    await ask('WeChat', wechatShare, kit => kit.initWechatSDK?.(identity))
  },
  isWXAppInstalled: async () => (await ask('WeChat', wechatShare, kit => kit.isWXAppInstalled?.())) === 1,
  shareToFriends: share(wechatShare, 'shareToFriends'),
  shareToMoment: share(wechatShare, 'shareToMoment'),
}

export const QQShare = {
  /** May be called again and again. */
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
