import { storage } from '../../native/files/storage'
import { ApiClient } from '../../services/requests/ApiClient'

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
export const claimCheckinReward = () => ask<CheckinClaimResult>('/api/badge/checkin/claim')

const popupStorageKey = (userId: string, day: string) => `checkin_auto_popup_${userId}_${day}`

/** Whether the board has come by itself to this person on that day. */
export const hasShownAutoPopup = (userId: string, day: string) =>
  storage.getItem(popupStorageKey(userId, day)).then(
    value => value === '1',
    () => false,
  )

/** It comes once more when this can't be kept. */
export const markAutoPopupShown = (userId: string, day: string) =>
  storage.setItem(popupStorageKey(userId, day), '1').catch(() => {})
