import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { parseJson } from '../../core/parseJson'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { FitStr, getLocale } from '../../i18n/SourceTextI18n'
import { HostTooOld } from '../../native/host/tooOld'
import { saveView2Image } from '../../native/pictures/viewSnapshot'
import { isAndroid } from '../../native/platform'
import type { SharePayload } from '../../native/sharing/systemShare'
import { type ActiveInvitation, isInviteCode, isValidInvitation } from '../campaigns/InviteCode'
import { PermissionManager } from '../PermissionManager'
import { percentDecoded } from '../requests/UrlParamUtil'
import type { CharacterDetail } from '../roles/CharacterDetail'
import { RemoteConfigCache } from '../saved/RemoteConfigCache'
import { toast } from '../Toast'
import { ImageUrlUtil } from '../values/ImageUrlUtil'
import { QQShare, WechatShare } from './shareApps'

const log = createLog('RoleShareService')

export type RoleSharePoster = CharacterDetail & {
  /** What a new user gets, in words; null when that is nothing. */
  inviteSubtitle?: string | null
}

const isCode = (parameter: string) => percentDecoded(parameter.split('=')[0]!) === 'code'

/** The link with the user's code, in the place of one that is there already. */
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

/** A text, or texts by language; either may come as JSON. Empty when it can't be read. */
export function subtitleOf(value: unknown, reward: number): string {
  const texts = /^\s*\{(?!reward\})/.test(String(value)) ? parseJson(value) : value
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

/** Gives the poster at once, and again if the server has other words for it. */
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

/** Where a poster can go. */
export type ShareChannel = 'wechat' | 'moment' | 'qq' | 'save'

/** Abroad posters are only saved; in China they also go to the apps that the phone has. */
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

/** The `nativeID` of the poster's view, by which the host finds it. */
export const POSTER = 'share-content'

/** Sends the role's page to another app, or puts the poster into the phone's gallery. Says how it went. */
export async function shareRole(channel: ShareChannel, role: CharacterDetail): Promise<void> {
  const failure = channel === 'save' ? '保存失败' : '分享失败，请重试'
  try {
    if (channel === 'save') {
      // An iPhone asks by itself. A refusal has been explained.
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
    // Who closes the other app's sheet knows that.
    if (isShared) toast('已分享')
  } catch (error) {
    log.warn('poster not shared', { channel, error })
    toast(error instanceof HostTooOld ? error.message : failure)
  }
}
