import { createLog } from '../core/log'
import { parseJson } from '../core/parseJson'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { FitStr, getLocale } from '../i18n/SourceTextI18n'
import { HostTooOld } from '../native/tooOld'
import { type ShownView, saveView2Image } from '../native/viewSnapshot'
import { ApiClient } from './ApiClient'
import { DeviceListService } from './DeviceListService'
import { ImageUrlUtil } from './ImageUrlUtil'
import { type ActiveInvitation, isInviteCode, isValidInvitation } from './InviteCode'
import { RemoteConfigCache } from './RemoteConfigCache'
import { toast } from './Toast'
import { percentDecoded } from './UrlParamUtil'

const log = createLog('RoleShareService')

/** What a role's poster takes of the role's record, as the server names it. */
export interface SharedRole {
  name?: string
  /** 1 male, 2 female, 3 other. */
  gender?: number
  exactAge?: string
  occupation?: string
  appImageUrl?: string
  /** 2 is private. */
  privateStatus?: number
  /** The page that the poster's code leads to. */
  shareUrl?: string
}

export type RoleSharePoster = SharedRole & {
  /** What a new user gets, in words; null when that is nothing. */
  inviteSubtitle: string | null
}

/** Undefined when the server refuses; the request layer has said why. */
export const fetchRoleShareDetail = (characterNo: string) =>
  ApiClient.commonPost<SharedRole>('/api/character/appCharacterDetail', {
    characterNo,
    deviceSn: DeviceListService.getVirtualToySn() || undefined,
    appUrlSize: ImageUrlUtil.getCompressParams(400),
    expressionSize: ImageUrlUtil.getCompressParams(144),
    expressionShowSize: ImageUrlUtil.getCompressParams(150),
    shareImageSize: ImageUrlUtil.getCompressParams(80),
  })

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
  role: SharedRole,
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
  role: SharedRole,
  invitation: ActiveInvitation | null,
  onUpdate: (poster: RoleSharePoster) => void,
): Promise<void> {
  const poster = buildRoleSharePoster(role, invitation)
  onUpdate(poster)
  if (!poster.inviteSubtitle || !invitation?.inviteeReward) return
  const better = buildRoleSharePoster(role, invitation, await fetchSubtitle(invitation.inviteeReward))
  if (better.inviteSubtitle !== poster.inviteSubtitle) onUpdate(better)
}

/** Puts the poster into the phone's gallery. */
export async function saveRolePoster(poster: ShownView): Promise<void> {
  try {
    await saveView2Image(poster)
    toast('保存成功')
  } catch (error) {
    log.warn('poster not saved', { error })
    toast(error instanceof HostTooOld ? error.message : '保存失败')
  }
}
