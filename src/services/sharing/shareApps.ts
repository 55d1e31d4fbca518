import { settings } from '../../config/settings'
import { createLog } from '../../core/log'
import { qqShare } from '../../native/sharing/qqShare'
import { type SharePayload, systemShare } from '../../native/sharing/systemShare'
import { wechatShare } from '../../native/sharing/wechatShare'

const log = createLog('sharing')

const { shareAppIds, webOrigin } = settings

/** Asks a kit of the host. A host that lacks it shares nothing and knows no app. */
async function ask<Kit>(name: string, kit: Kit | undefined, question: (kit: Kit) => unknown) {
  if (!kit) log.info('the host has no such kit', { name })
  return kit && question(kit)
}

/** Whether it was shared, and not cancelled; a failure rejects. */
type Share = (payload: SharePayload) => Promise<boolean>

export const WechatShare = {
  /** May be called again and again. */
  initSDK: async () => {
    const identity = { appId: shareAppIds.wechat, universalLink: webOrigin }
    await ask('WeChat', wechatShare, kit => kit.initWechatSDK?.(identity))
  },
  isWXAppInstalled: async () => (await ask('WeChat', wechatShare, kit => kit.isWXAppInstalled?.())) === 1,
  shareToFriends: (async payload =>
    Boolean(await ask('WeChat', wechatShare, kit => kit.shareToFriends?.(payload)))) satisfies Share,
  shareToMoment: (async payload =>
    Boolean(await ask('WeChat', wechatShare, kit => kit.shareToMoment?.(payload)))) satisfies Share,
}

export const QQShare = {
  /** May be called again and again. */
  initSDK: async () => {
    const identity = { appId: shareAppIds.qq, universalLink: `${webOrigin}/qq/` }
    await ask('QQ', qqShare, kit => kit.initQQSDK?.(identity))
  },
  isQQAppInstalled: async () => (await ask('QQ', qqShare, kit => kit.isQQAppInstalled?.())) === 1,
  shareToFriends: (async payload =>
    Boolean(await ask('QQ', qqShare, kit => kit.shareToFriends?.(payload)))) satisfies Share,
  shareToQZone: (async payload =>
    Boolean(await ask('QQ', qqShare, kit => kit.shareToQZone?.(payload)))) satisfies Share,
}

export const SystemShare = {
  share: (async payload =>
    Boolean(await ask('the system', systemShare, kit => kit.share?.(payload)))) satisfies Share,
}
