import { Alert, Linking } from 'react-native'
import { settings } from '../../config/settings'
import { createLog } from '../../core/log'
import { FitStr } from '../../i18n/SourceTextI18n'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'

const log = createLog('discordCampaign')

const CAMPAIGN = 'discordCommunityCampaign'
const { invites, defaultInvite } = settings.discord

/** What the campaign says on the home screen, and in the menu beside it. */
type CampaignText = 'guide' | 'sidebar'
export type CampaignCopy = Partial<Record<string, Partial<Record<CampaignText, string>>>>

/** The invitation to the community. Who only shows its texts needn't look whether it is running. */
export interface DiscordCampaign {
  url: string
  /** Only true counts. */
  enabled?: boolean
  /** People send away this one, not the next. */
  id?: string
  startsAt?: string
  endsAt?: string
  /** By language. */
  copy?: CampaignCopy
}

export const validInvite = (url: unknown): url is string =>
  typeof url === 'string' &&
  invites.some(prefix => {
    const start = `https://${prefix}`
    return url.startsWith(start) && /^[\w-]+$/.test(url.slice(start.length))
  })

/** Null when nobody is invited. Rejects when the server doesn't answer, or not in its own words. */
export async function fetchDiscordConfig(): Promise<DiscordCampaign | null> {
  const { data } = await ApiClient.doPostRequest('/api/user/config/queryConfigItemList', {
    configKeys: [CAMPAIGN],
  })
  const items: { configKey?: string; configValue?: string }[] = Array.isArray(data) ? data : []
  const item = items.find(item => item?.configKey === CAMPAIGN)
  const campaign = item && JSON.parse(item.configValue ?? '')
  return validInvite(campaign?.url) ? campaign : null
}

/** The campaign's words in the user's language, or ours. */
export function discordText(copy: CampaignCopy | undefined, name: CampaignText, fallback: string): string {
  const text = copy?.[UserCenter.getLanguageKey()]?.[name]
  return (typeof text === 'string' && text.trim()) || FitStr(fallback)
}

/** Leads to the community by this invitation, else by the campaign's, else by the one that is always there. */
export async function openDiscordInvite(url?: string): Promise<boolean> {
  const invite = url || (await fetchDiscordConfig().catch(() => null))?.url
  try {
    await Linking.openURL(validInvite(invite) ? invite : defaultInvite)
    return true
  } catch (error) {
    log.warn('nothing opens the invitation', { error })
    Alert.alert(FitStr('操作失败，请稍后重试'))
    return false
  }
}
