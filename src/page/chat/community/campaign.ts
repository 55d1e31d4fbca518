import type { CampaignCopy, DiscordCampaign } from '../../../services/discordCampaign'

/** An invitation to the community that has a beginning and an end. */
export interface Campaign {
  id: string
  url: string
  copy?: CampaignCopy
  /** Milliseconds since the epoch. */
  start: number
  end: number
}

/** Null for a campaign that is switched off or tells nonsense. */
export function parseCampaign(campaign: DiscordCampaign | null): Campaign | null {
  if (!campaign || campaign.enabled !== true) return null
  const id = typeof campaign.id === 'string' ? campaign.id.trim() : ''
  const [start, end] = [Date.parse(campaign.startsAt ?? ''), Date.parse(campaign.endsAt ?? '')]
  // A time that can't be read is not smaller than any other.
  if (!id || !(start < end)) return null
  return { id, url: campaign.url, copy: campaign.copy, start, end }
}
