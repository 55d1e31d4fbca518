import { storage } from '../../native/files/storage'
import { ApiClient } from '../../services/requests/ApiClient'
import { verifyOnFailure } from '../../services/requests/verifyOnFailure'

export interface CheckinDay {
  /** From 1 to 7. */
  day: number
  status: 'claimed' | 'expired' | 'claimable' | 'upcoming'
  /** In diamonds. */
  reward: number
}

export interface CheckinStatus {
  available?: boolean
  ended?: boolean
  /** Identifies the server's current day. */
  today?: string
  canClaimToday?: boolean
  todayReward?: number
  currentDay?: number
  days?: CheckinDay[]
}

interface CheckinClaimResult {
  success?: boolean
  status?: CheckinStatus
  diamondAmount?: number
  reason?: string
}

export const fetchCheckinStatus = async () =>
  (await ApiClient.query<CheckinStatus>('/api/badge/checkin/status', { params_encrypt: true })).data ?? {}

const claim = async () =>
  (await ApiClient.mutate<CheckinClaimResult>('/api/badge/checkin/claim', { params_encrypt: true })).data ??
  {}

/** Claims today's reward. */
export async function claimCheckinReward(): Promise<CheckinClaimResult> {
  let status: CheckinStatus = {}
  const isClaimed = async () => {
    status = await fetchCheckinStatus()
    return status.days?.some(({ day, status: state }) => day === status.currentDay && state === 'claimed')
  }
  const result = (await verifyOnFailure(claim(), isClaimed)) ?? { success: true, status }
  // The answer may lack the new status.
  return { ...result, status: result.status ?? (await fetchCheckinStatus().catch(() => undefined)) }
}

const popupStorageKey = (userId: string, day: string) => `checkin_auto_popup_${userId}_${day}` as const

/** Returns whether the board has opened by itself for this user on that day. */
export const hasShownAutoPopup = (userId: string, day: string) =>
  storage.getItem(popupStorageKey(userId, day)).then(
    value => value === '1',
    () => false,
  )

/** Ignores a failure: the board then opens once more. */
export const markAutoPopupShown = (userId: string, day: string) =>
  storage.setItem(popupStorageKey(userId, day), '1').catch(() => {})
