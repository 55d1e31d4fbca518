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
  /** No limit at 0 or less. */
  personalLimit?: number
  totalLimit?: number
  usedCount?: number
  startsAt?: number
  endsAt?: number
  rules?: string
}

/** Reply of `/api/invitation/center`: the user's invite code, the campaign and the people invited. */
export interface InvitationCentre {
  inviteCode?: string
  shareUrl?: string
  available?: boolean
  /** Number of this user's invitations that count towards `personalLimit`. */
  progress?: number
  earned?: number
  campaign?: Campaign
  people?: InvitedPerson[]
  /** Cursor of the next page of `people`. */
  nextCursor?: string | number
  inviter?: Inviter
}

export async function fetchInvitations(
  page: { beforeId?: string | number } = {},
  timeout?: number,
  api: Pick<typeof ApiClient, 'query'> = ApiClient,
): Promise<ApiResponse<InvitationCentre>> {
  const params = { ...page, params_encrypt: true }
  return api.query<InvitationCentre>('/api/invitation/center', params, { timeout })
}
