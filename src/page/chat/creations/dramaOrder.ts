import { type TextKey, t } from '../../../i18n/KeyedI18n'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Connection } from '../connection/Connection'
import type { CreationsModel } from './CreationsModel'

/** So much has to be said for a minute of drama. */
export const ROUNDS_A_MINUTE = 60

export interface DramaOrderHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId' | 'getToySn'>
}

/** What the user still has to do before a drama can be ordered, in words. */
export function missingForDrama({ model, connection }: DramaOrderHost): string | undefined {
  const { creations } = model
  const minutes = creations.shortDramaDuration
  const rounds = ROUNDS_A_MINUTE * minutes
  if ((creations.shortDramaRoundCount ?? 0) < rounds)
    return t('chat.toast.insufficient_rounds_drama', { values: { rounds, minutes } })
  const needsUser = creations.shortDramaPerspective === 'standard'
  const faults: [isFault: boolean, text: TextKey][] = [
    [needsUser && !creations.shortDramaVoice, 'chat.short_drama.voice.placeholder'],
    [needsUser && !creations.selectedUserPhotoId, 'chat.toast.select_my_image'],
    [!connection.getUserId(), 'chat.toast.user_info_failed'],
    [!model.currentRoleId || !connection.getToySn(), 'chat.toast.select_role_device_first'],
    [creations.shortDramaPrices[minutes] === undefined, 'chat.toast.drama_price_failed'],
    [needsUser && !voiceFields(creations), 'chat.toast.voice_info_failed'],
  ]
  const fault = faults.find(([isFault]) => isFault)
  return fault && t(fault[1])
}

export function dramaOrder({ model, connection }: DramaOrderHost) {
  const { creations } = model
  const minutes = creations.shortDramaDuration
  return {
    userId: connection.getUserId(),
    roleId: model.currentRoleId,
    deviceSn: connection.getToySn(),
    durationMin: minutes,
    aspectRatio: creations.shortDramaOrientation === 'portrait' ? 1 : 2,
    cameraPerspective: creations.shortDramaPerspective,
    ...(creations.shortDramaPerspective === 'standard' && {
      ...voiceFields(creations),
      photoId: creations.selectedUserPhotoId,
    }),
    costDiamond: creations.shortDramaPrices[minutes],
  }
}

/** Nothing when the voice can't be named to the server. One without a source is the user's own if it sounds like one. */
function voiceFields({ shortDramaVoice: voice, shortDramaCloneVoiceList }: CreationsModel) {
  const { ttsValue, shortDramaVoiceSource: source } = voice ?? {}
  const own = source ? undefined : shortDramaCloneVoiceList.find(one => ttsValue && one.ttsValue === ttsValue)
  const voiceId = own?.id ?? voice?.id
  if (own || source === 2) return voiceId ? { voiceSource: 2, voiceId } : undefined
  return ttsValue ? { voiceSource: 1, ttsValue } : undefined
}
