import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { parseJson } from '../../core/parseJson'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { FitStr, getLocale } from '../../i18n/SourceTextI18n'
import { saveView2Image } from '../../native/pictures/viewSnapshot'
import { isAndroid } from '../../native/platform'
import type { SharePayload } from '../../native/sharing/systemShare'
import { type ActiveInvitation, isInviteCode, isValidInvitation } from '../campaigns/InviteCode'
import { PermissionManager } from '../PermissionManager'
import { percentDecoded } from '../requests/UrlParamUtil'
import type { CharacterDetail } from '../roles/CharacterDetail'
import { RemoteConfigCache } from '../saved/RemoteConfigCache'
import { toast, toastError } from '../Toast'
import { ImageUrlUtil } from '../values/ImageUrlUtil'
import { QQShare, WechatShare } from './shareApps'

const log = createLog('RoleShareService')

export type RoleSharePoster = CharacterDetail & {
  /** Names the reward of a new user; null without a reward. */
  inviteSubtitle?: string | null
}

const isCode = (parameter: string) => percentDecoded(parameter.split('=')[0]!) === 'code'

/** Sets the query parameter `code`, in place of an existing one. */
export function appendInviteCodeToShareUrl(url: string | undefined, code: string | undefined) {
  if (!url?.trim() || !isInviteCode(code)) return url
  const [, address = '', query = '', fragment = ''] = url.match(/^([^?#]*)\??([^#]*)(#.*)?$/s) ?? []
  const parameters = query.split('&').filter(Boolean)
  const place = parameters.findIndex(isCode)
  const others = parameters.filter(parameter => !isCode(parameter))
  others.splice(place < 0 ? others.length : place, 0, `code=${code}`)
  return `${address}?${others.join('&')}${fragment}`
}

function buildRoleSharePoster(
  role: CharacterDetail,
  invitation: ActiveInvitation | null,
  subtitle = '',
): RoleSharePoster {
  const counts = Boolean(role.shareUrl?.trim()) && isValidInvitation(invitation)
  const reward = counts ? invitation.inviteeReward : null
  return {
    ...role,
    shareUrl: appendInviteCodeToShareUrl(role.shareUrl, counts ? invitation.inviteCode : undefined),
    inviteSubtitle:
      reward === null ? null : subtitle || FitStr('扫码解锁TA·新人领${reward}钻', { values: { reward } }),
  }
}

/**
 * Returns the subtitle for the user's language from a text or a table of texts by language; either may be JSON. Empty
 * if there is none.
 */
export function subtitleOf(value: unknown, reward: number): string {
  const isTable = /^\s*\{(?!reward\})/.test(String(value))
  const parsed = parseJson(value)
  const texts = isTable || typeof parsed === 'object' ? parsed : value
  const isText = (text: unknown): text is string => typeof text === 'string' && text.trim() !== ''
  const text = isText(texts)
    ? texts
    : [getLocale(), 'en-US', 'zh-CN', 'default']
        .map(language => Object(texts)[language] as unknown)
        .find(isText)
  return text?.trim().replace(/\$?\{reward\}/g, String(reward)) ?? ''
}

async function fetchSubtitle(reward: number): Promise<string> {
  const patience = new Scope()
  try {
    const key = 'roleShareInviteSubtitle'
    const asked = RemoteConfigCache.requestConfigs([key], { allowEmpty: true })
    const found = await Promise.race([asked, patience.pause(SECOND)])
    return subtitleOf(found?.[key], reward)
  } catch (error) {
    log.info('the poster keeps its own words', { error })
    return ''
  } finally {
    patience.end()
  }
}

/** Calls `onUpdate` at once, and again if the remote configuration has another subtitle. */
export async function loadRoleSharePoster(
  role: CharacterDetail,
  invitation: ActiveInvitation | null,
  onUpdate: (poster: RoleSharePoster) => void,
): Promise<void> {
  const poster = buildRoleSharePoster(role, invitation)
  onUpdate(poster)
  if (!poster.inviteSubtitle || !invitation?.inviteeReward) return
  const better = buildRoleSharePoster(role, invitation, await fetchSubtitle(invitation.inviteeReward))
  if (better.inviteSubtitle !== poster.inviteSubtitle) onUpdate(better)
}

export type ShareChannel = 'wechat' | 'moment' | 'qq' | 'save'

/** Abroad posters can only be saved. In China they can also be sent to WeChat and QQ, if these are installed. */
export async function findShareChannels(): Promise<ShareChannel[]> {
  if (MarketConfig.isGlobal) return ['save']
  background(WechatShare.initSDK(), 'start WeChat’s kit')
  background(QQShare.initSDK(), 'start QQ’s kit')
  const [wechat, qq] = await Promise.allSettled([WechatShare.isWXAppInstalled(), QQShare.isQQAppInstalled()])
  const has = (app: PromiseSettledResult<boolean>) => app.status === 'fulfilled' && app.value
  return [
    ...(has(wechat) ? (['wechat', 'moment'] as const) : []),
    ...(has(qq) ? (['qq'] as const) : []),
    'save',
  ]
}

const sendTo: Record<Exclude<ShareChannel, 'save'>, (payload: SharePayload) => Promise<boolean>> = {
  wechat: WechatShare.shareToFriends,
  moment: WechatShare.shareToMoment,
  qq: QQShare.shareToFriends,
}

/** `nativeID` of the poster's view, by which the host finds it. */
export const POSTER = 'share-content'

/** Sends a link to the role to another app, or saves the poster to the gallery. A toast tells the result. */
export async function shareRole(channel: ShareChannel, role: CharacterDetail): Promise<void> {
  const failure = channel === 'save' ? '保存失败' : '分享失败，请重试'
  try {
    if (channel === 'save') {
      // On iOS the host asks for the permission. After a refusal `checkMediaSavePermission` has shown its own dialog.
      if (isAndroid && !(await PermissionManager.checkMediaSavePermission())) return
      await saveView2Image(POSTER)
      return toast('保存成功')
    }
    const isShared = await sendTo[channel]({
      title: role.shareTitle || 'SorvikLumeo',
      desc: role.shareDesc || FitStr('角色详情'),
      shareUrl: role.shareUrl,
      logo: ImageUrlUtil.compressImage(role.shareLogoUrl, { w: 120 }),
    })
    // False: the user closed the other app's sheet.
    if (isShared) toast('已分享')
  } catch (cause) {
    toastError(new Error(failure, { cause }))
  }
}
