import { type TextKey, t } from '../../i18n/KeyedI18n'
import type { ChatVM } from '../chat/ChatVM'
import type { Creations } from './Creations'
import type { ShortDrama } from './ShortDrama'
import type { ShortDramaVoices } from './ShortDramaVoices'

/** Rounds of conversation needed for each minute of a drama. */
export const ROUNDS_A_MINUTE = 60

/** Returns what is still missing for an order, as a text for the user. */
export function missingForDrama(
  { model, device }: Pick<ChatVM, 'model' | 'device'>,
  { prices, studio }: Creations,
  drama: ShortDrama,
): string | undefined {
  const minutes = drama.shortDramaDuration
  const rounds = ROUNDS_A_MINUTE * minutes
  if ((drama.shortDramaRoundCount ?? 0) < rounds)
    return t('chat.toast.insufficient_rounds_drama', { values: { rounds, minutes } })
  const needsUser = drama.shortDramaPerspective === 'standard'
  const faults: [isFault: boolean, text: TextKey][] = [
    [needsUser && !drama.voices.shortDramaVoice, 'chat.short_drama.voice.placeholder'],
    [needsUser && !studio.selectedUserPhotoId, 'chat.toast.select_my_image'],
    [!device.getUserId(), 'chat.toast.user_info_failed'],
    [!model.currentRoleId || !device.toySn, 'chat.toast.select_role_device_first'],
    [prices.shortDramaPrices[minutes] === undefined, 'chat.toast.drama_price_failed'],
    [needsUser && !voiceFields(drama.voices), 'chat.toast.voice_info_failed'],
  ]
  const fault = faults.find(([isFault]) => isFault)
  return fault && t(fault[1])
}

export function dramaOrder(
  { model, device }: Pick<ChatVM, 'model' | 'device'>,
  { prices, studio }: Creations,
  drama: ShortDrama,
) {
  const minutes = drama.shortDramaDuration
  return {
    userId: device.getUserId(),
    roleId: model.currentRoleId,
    deviceSn: device.toySn,
    durationMin: minutes,
    aspectRatio: drama.shortDramaOrientation === 'portrait' ? 1 : 2,
    cameraPerspective: drama.shortDramaPerspective,
    ...(drama.shortDramaPerspective === 'standard' && {
      ...voiceFields(drama.voices),
      photoId: studio.selectedUserPhotoId,
    }),
    costDiamond: prices.shortDramaPrices[minutes],
  }
}

/**
 * Returns undefined if the voice lacks its id. A voice without a source counts as the user's own if one of those has
 * the same `ttsValue`.
 */
function voiceFields({ shortDramaVoice: voice, shortDramaCloneVoiceList }: ShortDramaVoices) {
  const { ttsValue, shortDramaVoiceSource: source } = voice ?? {}
  const own = source ? undefined : shortDramaCloneVoiceList.find(one => ttsValue && one.ttsValue === ttsValue)
  const voiceId = own?.id ?? voice?.id
  if (own || source === 2) return voiceId ? { voiceSource: 2, voiceId } : undefined
  return ttsValue ? { voiceSource: 1, ttsValue } : undefined
}
