import { MarketConfig } from '../../config/MarketConfig'
import { createLog } from '../../core/log'
import { MINUTE, SECOND } from '../../core/time'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { serverNow } from '../requests/serverNow'
import { fetchInvitations, type InvitationCentre } from './InvitationCentre'

const log = createLog('InviteCode')

/** Time-out of the request: the poster is shown without a code after that. */
const MAX_WAIT = SECOND
const TIME_TO_LIVE = 5 * MINUTE
const LENGTH = 8
const CODE = new RegExp(`^[A-Z0-9]{${LENGTH}}$`)

export interface ActiveInvitation {
  inviteCode: string
  /** Diamonds for the invited user; null without a reward. */
  inviteeReward: number | null
}

export const isInviteCode = (code: unknown): code is string => typeof code === 'string' && CODE.test(code)

/** Normalises typed or pasted text: trimmed, upper case, cut to the length of a code. */
export const typedInviteCode = (text: string): string => text.trim().toUpperCase().slice(0, LENGTH)

/** Returns whether an invitation with this user's code still earns a reward. */
function isOpen({ available, progress = 0, campaign }: InvitationCentre, now: number): boolean {
  if (!campaign) return available === true
  // An empty record doesn't count as a running campaign.
  if (!Object.keys(campaign).length) return false
  const { startsAt = 0, endsAt = Infinity, personalLimit = 0, totalLimit = 0, usedCount = 0 } = campaign
  const isFull = (limit: number, count: number) => limit > 0 && count >= limit
  return (
    available !== false &&
    campaign.available !== false &&
    now >= startsAt &&
    now < endsAt &&
    !isFull(personalLimit, progress) &&
    !isFull(totalLimit, usedCount)
  )
}

/** Cache entry of one login. */
interface Slot {
  token: string
  expiresAt: number
  invitation: ActiveInvitation | null
  asking?: Promise<ActiveInvitation | null>
}

/** Fetches the signed-in user's invite code and caches it for `TIME_TO_LIVE`, or until the campaign ends. */
export class InviteCodes {
  readonly #api: Pick<typeof ApiClient, 'query'>
  readonly #session: Pick<typeof UserCenter, 'isLogin' | 'authToken'>
  #slot?: Slot

  constructor(
    api: Pick<typeof ApiClient, 'query'>,
    session: Pick<typeof UserCenter, 'isLogin' | 'authToken'>,
  ) {
    this.#api = api
    this.#session = session
  }

  /** Dropped when another user signs in: each login has its own code. */
  get #current(): Slot | undefined {
    if (!this.#session.isLogin()) this.#slot = undefined
    else if (this.#slot?.token !== this.#session.authToken())
      this.#slot = { token: this.#session.authToken(), expiresAt: 0, invitation: null }
    return this.#slot
  }

  /** Resolves with null while signed out, without a running campaign, and after a failure. */
  fetchActiveInviteCode = async (): Promise<ActiveInvitation | null> => {
    const slot = this.#current
    if (!slot) return null
    if (slot.expiresAt > serverNow()) return slot.invitation
    slot.asking ??= this.#ask(slot).finally(() => {
      slot.asking = undefined
    })
    return slot.asking
  }

  async #ask(slot: Slot): Promise<ActiveInvitation | null> {
    try {
      const { data } = await fetchInvitations({}, MAX_WAIT, this.#api)
      const now = serverNow()
      if (slot !== this.#current || !isInviteCode(data?.inviteCode) || !isOpen(data, now)) return null
      const { endsAt = Infinity, inviteeReward = 0 } = data.campaign ?? {}
      slot.expiresAt = Math.min(now + TIME_TO_LIVE, endsAt)
      slot.invitation = {
        inviteCode: data.inviteCode,
        inviteeReward: Number.isInteger(inviteeReward) && inviteeReward > 0 ? inviteeReward : null,
      }
      return slot.invitation
    } catch (error) {
      log.info('no code to invite with', { error })
      return null
    }
  }

  /** False once the cache has expired or another user has signed in. */
  isValid = (invitation: ActiveInvitation | null): invitation is ActiveInvitation => {
    const slot = this.#current
    return slot !== undefined && invitation === slot.invitation && slot.expiresAt > serverNow()
  }
}

const codes = new InviteCodes(ApiClient, UserCenter)

/** Null in China, where posters carry no invite code. */
export const fetchActiveInviteCode = async () =>
  MarketConfig.isGlobal ? codes.fetchActiveInviteCode() : null
export const isValidInvitation = codes.isValid
