import { ApiClient } from '../requests/ApiClient'
import type { ApiResponse } from '../requests/ApiResponse'

export interface InvitedPerson {
  name?: string
  displayId?: string | number
  registeredAt?: number
  reward?: number
}

export interface Inviter extends InvitedPerson {
  inviteCode?: string
}

export interface Campaign {
  name?: string
  available?: boolean
  inviterReward?: number
  inviteeReward?: number
  /** 0 or less: as many as one likes. */
  personalLimit?: number
  totalLimit?: number
  usedCount?: number
  startsAt?: number
  endsAt?: number
  rules?: string
}

/** Whom a user has invited, and what it brings. */
export interface InvitationCentre {
  inviteCode?: string
  shareUrl?: string
  available?: boolean
  /** How many have come by this user's invitation. */
  progress?: number
  earned?: number
  campaign?: Campaign
  people?: InvitedPerson[]
  /** Where the next people begin. */
  nextCursor?: string | number
  inviter?: Inviter
}

export async function askForInvitations(
  page: { beforeId?: string | number } = {},
  timeout?: number,
  api: Pick<typeof ApiClient, 'doPostRequest'> = ApiClient,
): Promise<ApiResponse<InvitationCentre>> {
  const params = { ...page, params_encrypt: true }
  return api.doPostRequest<InvitationCentre>('/api/invitation/center', params, timeout)
}
