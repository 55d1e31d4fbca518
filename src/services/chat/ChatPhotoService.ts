import type { Id } from '../../core/ids'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { Refusal } from '../requests/ApiResponse'
import { ResponseCode } from '../requests/ResponseCode'

/** A photo sent by a role, blurred until the user unlocks it. */
export interface ChatPhoto {
  photoId: Id
  roleId?: Id
  messageId?: Id
  unlocked: boolean
  blurUrl: string
  /** Empty while locked. */
  hdUrl: string
  origPriceDiamond: number
  finalPriceDiamond: number
  /** Percent of the original price. */
  discountRate: number
  discountLabel: string
  hasDiscount: boolean
  pushedAt: number | string
  /** Seconds for which the home screen still offers the photo after the user has viewed it. */
  pillDismissSeconds: number
}

type RawPhoto = Partial<Record<keyof ChatPhoto, unknown>>

interface UnlockReply {
  unlocked?: boolean
  hdUrl?: string
  balanceInsufficient?: boolean
}

const USUAL_DISMISS_SECONDS = 60
const MOST_DISMISS_SECONDS = 3600

function parsePillDismissSeconds(value: unknown): number {
  const seconds = value === '' || value == null ? Number.NaN : Number(value)
  if (!Number.isFinite(seconds) || seconds < 0) return USUAL_DISMISS_SECONDS
  return Math.min(Math.floor(seconds), MOST_DISMISS_SECONDS)
}

/** Returns undefined if the photo has no id. */
export function normalizeChatPhoto(raw: RawPhoto | null | undefined): ChatPhoto | undefined {
  if (!raw?.photoId) return
  const origPriceDiamond = Number(raw.origPriceDiamond ?? 0)
  const finalPriceDiamond = Number(raw.finalPriceDiamond ?? origPriceDiamond)
  const discountRate = Number(raw.discountRate || 100)
  const hasDiscount = discountRate > 0 && discountRate < 100 && finalPriceDiamond < origPriceDiamond
  const unlocked = Boolean(raw.unlocked)
  return {
    photoId: raw.photoId as Id,
    roleId: raw.roleId as Id | undefined,
    messageId: raw.messageId as Id | undefined,
    unlocked,
    blurUrl: String(raw.blurUrl ?? ''),
    hdUrl: unlocked ? String(raw.hdUrl ?? '') : '',
    origPriceDiamond,
    finalPriceDiamond,
    discountRate,
    discountLabel: hasDiscount ? String(raw.discountLabel ?? '') : '',
    hasDiscount,
    pushedAt: (raw.pushedAt as number | string) ?? Date.now(),
    pillDismissSeconds: parsePillDismissSeconds(raw.pillDismissSeconds),
  }
}

/** Loads and unlocks photos from roles, on behalf of the device that the chat runs on. */
class ChatPhotos {
  /** Serial number of the phone's virtual device; the server accepts no other here. */
  #deviceSn = ''

  setActiveChatPhotoDeviceSn(serial: string | undefined) {
    const sn = serial?.trim() ?? ''
    if (!sn || isVirtual(sn)) this.#deviceSn = sn
  }

  /** Resolves with the photo that the role offers, if any. Rejects if the request fails. */
  async fetchPendingChatPhoto(roleId: Id): Promise<ChatPhoto | undefined> {
    const { data } = await ApiClient.query<{ hasPending?: boolean; photo?: RawPhoto } & RawPhoto>(
      '/api/user/chatPhoto/pending',
      { roleId: Number(roleId), ...this.#device },
    )
    return data?.hasPending ? normalizeChatPhoto(data.photo ?? data) : undefined
  }

  /** Resolves with false on failure, which callers may ignore. */
  async markChatPhotoViewed(photoId: Id, source: 'CHAT_PILL' | 'HISTORY' = 'CHAT_PILL'): Promise<boolean> {
    if (UserCenter.isNotLogin()) return false
    const params = { photoId: Number(photoId), source, ...this.#device }
    return ApiClient.mutate('/api/user/chatPhoto/markViewed', params).then(
      () => true,
      () => false,
    )
  }

  /** Unlocks a photo for diamonds, charged once. Resolves with the address of the clear picture. */
  async unlockChatPhoto(photoId: Id): Promise<string> {
    const { data } = await ApiClient.mutate<UnlockReply>('/api/user/chatPhoto/unlock', {
      photoId: Number(photoId),
      ...this.#device,
    })
    if (data?.balanceInsufficient) throw new Refusal({ code: ResponseCode.DIAMONDS_INSUFFICIENT })
    if (!data?.unlocked || !data.hdUrl) throw new Error('解锁失败，请稍后重试')
    return data.hdUrl
  }

  get #device() {
    return this.#deviceSn && { deviceSn: this.#deviceSn }
  }
}

const isVirtual = (serial: string) => serial.startsWith('VAPP')

export const ChatPhotoService = new ChatPhotos()
