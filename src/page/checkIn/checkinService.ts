import { storage } from '../../native/files/storage'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'

export interface CheckinDay {
  /** From 1 to 7. */
  day: number
  status: 'claimed' | 'expired' | 'claimable' | 'upcoming'
  /** In diamonds. */
  reward: number
}

/** How the campaign stands for one person. */
export interface CheckinStatus {
  available?: boolean
  ended?: boolean
  /** Names the server's day. */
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

const ask = async <Data extends object>(path: string) =>
  (await ApiClient.doPostRequest<Data>(path, { params_encrypt: true })).data ?? ({} as Data)

export const fetchCheckinStatus = () => ask<CheckinStatus>('/api/badge/checkin/status')

/** Without an answer the reward may have been claimed all the same: the server's days say so. */
export async function claimCheckinReward(): Promise<CheckinClaimResult> {
  try {
    return await ask<CheckinClaimResult>('/api/badge/checkin/claim')
  } catch (error) {
    if (!(error instanceof NoAnswer)) throw error
    const status = await fetchCheckinStatus().catch(() => undefined)
    const today = status?.days?.find(({ day }) => day === status.currentDay)
    if (today?.status !== 'claimed') throw error
    return { success: true, status }
  }
}

const popupStorageKey = (userId: string, day: string) => `checkin_auto_popup_${userId}_${day}` as const

/** Whether the board has come by itself to this person on that day. */
export const hasShownAutoPopup = (userId: string, day: string) =>
  storage.getItem(popupStorageKey(userId, day)).then(
    value => value === '1',
    () => false,
  )

/** It comes once more when this can't be kept. */
export const markAutoPopupShown = (userId: string, day: string) =>
  storage.setItem(popupStorageKey(userId, day), '1').catch(() => {})
