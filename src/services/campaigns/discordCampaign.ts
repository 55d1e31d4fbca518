import { Alert, Linking } from 'react-native'
import { settings } from '../../config/settings'
import { createLog } from '../../core/log'
import { FitStr } from '../../i18n/SourceTextI18n'
import { UserCenter } from '../account/UserCenter'
import { fetchList } from '../requests/fetchList'

const log = createLog('discordCampaign')

const CAMPAIGN = 'discordCommunityCampaign'
const { invites, defaultInvite } = settings.discord

/** Places that show a text of the campaign: a card on the home screen, and a row of the side panel. */
type CampaignText = 'guide' | 'sidebar'
export type CampaignCopy = Partial<Record<string, Partial<Record<CampaignText, string>>>>

/** Remote configuration of the invitation to the Discord community. */
export interface DiscordCampaign {
  url: string
  /** The campaign runs only if this is exactly true. */
  enabled?: boolean
  /** Dismissing the card hides the campaign with this id alone. */
  id?: string
  startsAt?: string
  endsAt?: string
  /** Texts by language key. */
  copy?: CampaignCopy
}

export const validInvite = (url: unknown): url is string =>
  typeof url === 'string' &&
  invites.some(prefix => {
    const start = `https://${prefix}`
    return url.startsWith(start) && /^[\w-]+$/.test(url.slice(start.length))
  })

/**
 * Resolves with null if there is no campaign with a valid invite link. Rejects if the request fails or the
 * configuration isn't JSON.
 */
export async function fetchDiscordConfig(): Promise<DiscordCampaign | null> {
  const items = await fetchList<{ configKey?: string; configValue?: string }>(
    '/api/user/config/queryConfigItemList',
    { configKeys: [CAMPAIGN] },
  )
  const item = items.find(item => item?.configKey === CAMPAIGN)
  const campaign = item && JSON.parse(item.configValue ?? '')
  return validInvite(campaign?.url) ? campaign : null
}

/** Returns the campaign's text in the user's language, or the translated `fallback`. */
export function discordText(copy: CampaignCopy | undefined, name: CampaignText, fallback: string): string {
  const text = copy?.[UserCenter.getLanguageKey()]?.[name]
  return (typeof text === 'string' && text.trim()) || FitStr(fallback)
}

/** Opens this invite link, else the campaign's, else the default one. Resolves with whether a link was opened. */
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
