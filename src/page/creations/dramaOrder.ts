import { type TextKey, t } from '../../i18n/KeyedI18n'
import type { Creations } from './Creations'
import type { CreationsHost } from './CreationsHost'

/** So much has to be said for a minute of drama. */
export const ROUNDS_A_MINUTE = 60

import type { ShortDramaVoices } from './ShortDramaVoices'

type Parts = Pick<Creations, 'prices' | 'studio' | 'shortDrama'>

/** What the user still has to do before a drama can be ordered, in words. */
export function missingForDrama(
  { model, connection }: CreationsHost,
  { prices, studio, shortDrama }: Parts,
): string | undefined {
  const minutes = shortDrama.shortDramaDuration
  const rounds = ROUNDS_A_MINUTE * minutes
  if ((shortDrama.shortDramaRoundCount ?? 0) < rounds)
    return t('chat.toast.insufficient_rounds_drama', { values: { rounds, minutes } })
  const needsUser = shortDrama.shortDramaPerspective === 'standard'
  const faults: [isFault: boolean, text: TextKey][] = [
    [needsUser && !shortDrama.voices.shortDramaVoice, 'chat.short_drama.voice.placeholder'],
    [needsUser && !studio.selectedUserPhotoId, 'chat.toast.select_my_image'],
    [!connection.getUserId(), 'chat.toast.user_info_failed'],
    [!model.currentRoleId || !connection.getToySn(), 'chat.toast.select_role_device_first'],
    [prices.shortDramaPrices[minutes] === undefined, 'chat.toast.drama_price_failed'],
    [needsUser && !voiceFields(shortDrama.voices), 'chat.toast.voice_info_failed'],
  ]
  const fault = faults.find(([isFault]) => isFault)
  return fault && t(fault[1])
}

export function dramaOrder({ model, connection }: CreationsHost, { prices, studio, shortDrama }: Parts) {
  const minutes = shortDrama.shortDramaDuration
  return {
    userId: connection.getUserId(),
    roleId: model.currentRoleId,
    deviceSn: connection.getToySn(),
    durationMin: minutes,
    aspectRatio: shortDrama.shortDramaOrientation === 'portrait' ? 1 : 2,
    cameraPerspective: shortDrama.shortDramaPerspective,
    ...(shortDrama.shortDramaPerspective === 'standard' && {
      ...voiceFields(shortDrama.voices),
      photoId: studio.selectedUserPhotoId,
    }),
    costDiamond: prices.shortDramaPrices[minutes],
  }
}

/** Nothing when the voice can't be named to the server. One without a source is the user's own if it sounds like one. */
function voiceFields({ shortDramaVoice: voice, shortDramaCloneVoiceList }: ShortDramaVoices) {
  const { ttsValue, shortDramaVoiceSource: source } = voice ?? {}
  const own = source ? undefined : shortDramaCloneVoiceList.find(one => ttsValue && one.ttsValue === ttsValue)
  const voiceId = own?.id ?? voice?.id
  if (own || source === 2) return voiceId ? { voiceSource: 2, voiceId } : undefined
  return ttsValue ? { voiceSource: 1, ttsValue } : undefined
}
