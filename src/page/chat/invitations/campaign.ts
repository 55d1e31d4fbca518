import { parseJson } from '../../../core/parseJson'
import {
  type CampaignCopy,
  type DiscordCampaign,
  validInvite,
} from '../../../services/campaigns/discordCampaign'
import { utcInstant } from '../../../services/values/DateUtil'

/** A campaign that invites users to the community for a limited time. */
export interface Campaign {
  id: string
  url: string
  copy?: CampaignCopy
  /** Milliseconds since the epoch. */
  start: number
  end: number
}

/** Reads a campaign, or its JSON text. Returns null if it is switched off or invalid. */
export function parseCampaign(value: unknown): Campaign | null {
  const campaign: Partial<DiscordCampaign> = Object(parseJson(value))
  const { url, enabled, id: name, startsAt, endsAt, copy } = campaign
  const id = typeof name === 'string' ? name.trim() : ''
  const [start, end] = [utcInstant(startsAt), utcInstant(endsAt)]
  // An invalid time is NaN, and `NaN < end` is false.
  return enabled === true && validInvite(url) && id && start < end ? { id, url, copy, start, end } : null
}
