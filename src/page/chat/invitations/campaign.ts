import { parseJson } from '../../../core/parseJson'
import {
  type CampaignCopy,
  type DiscordCampaign,
  validInvite,
} from '../../../services/campaigns/discordCampaign'
import { utcInstant } from '../../../services/values/DateUtil'

/** An invitation to the community that has a beginning and an end. */
export interface Campaign {
  id: string
  url: string
  copy?: CampaignCopy
  /** Milliseconds since the epoch. */
  start: number
  end: number
}

/** A campaign, or the JSON text of one. Null for one that is switched off or tells nonsense. */
export function parseCampaign(value: unknown): Campaign | null {
  const campaign: Partial<DiscordCampaign> = Object(parseJson(value))
  const { url, enabled, id: name, startsAt, endsAt, copy } = campaign
  const id = typeof name === 'string' ? name.trim() : ''
  const [start, end] = [utcInstant(startsAt), utcInstant(endsAt)]
  // A time that can't be read is not smaller than any other.
  return enabled === true && validInvite(url) && id && start < end ? { id, url, copy, start, end } : null
}
