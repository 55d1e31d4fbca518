import { type TextKey, t } from '../../../i18n/KeyedI18n'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Connection } from '../connection/Connection'

/** So much has to be said for a minute of drama. */
export const ROUNDS_A_MINUTE = 60

export interface DramaOrderHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId' | 'getToySn'>
}

/** What the user still has to do before a drama can be ordered, in words. */
export function missingForDrama({ model, connection }: DramaOrderHost): string | undefined {
  const minutes = model.shortDramaDuration
  const rounds = ROUNDS_A_MINUTE * minutes
  if ((model.shortDramaRoundCount ?? 0) < rounds)
    return t('chat.toast.insufficient_rounds_drama', { values: { rounds, minutes } })
  const needsUser = model.shortDramaPerspective === 'standard'
  const faults: [isFault: boolean, text: TextKey][] = [
    [needsUser && !model.shortDramaVoice, 'chat.short_drama.voice.placeholder'],
    [needsUser && !model.selectedUserPhotoId, 'chat.toast.select_my_image'],
    [!connection.getUserId(), 'chat.toast.user_info_failed'],
    [!model.currentRoleId || !connection.getToySn(), 'chat.toast.select_role_device_first'],
    [model.shortDramaPrices[minutes] === undefined, 'chat.toast.drama_price_failed'],
    [needsUser && !voiceFields(model), 'chat.toast.voice_info_failed'],
  ]
  const fault = faults.find(([isFault]) => isFault)
  return fault && t(fault[1])
}

export function dramaOrder({ model, connection }: DramaOrderHost) {
  const minutes = model.shortDramaDuration
  return {
    userId: connection.getUserId(),
    roleId: model.currentRoleId,
    deviceSn: connection.getToySn(),
    durationMin: minutes,
    aspectRatio: model.shortDramaOrientation === 'portrait' ? 1 : 2,
    cameraPerspective: model.shortDramaPerspective,
    ...(model.shortDramaPerspective === 'standard' && {
      ...voiceFields(model),
      photoId: model.selectedUserPhotoId,
    }),
    costDiamond: model.shortDramaPrices[minutes],
  }
}

/** Nothing when the voice can't be named to the server. One without a source is the user's own if it sounds like one. */
function voiceFields({ shortDramaVoice: voice, shortDramaCloneVoiceList }: ChatScreenModel) {
  const { ttsValue, shortDramaVoiceSource: source } = voice ?? {}
  const own = source ? undefined : shortDramaCloneVoiceList.find(one => ttsValue && one.ttsValue === ttsValue)
  const voiceId = own?.id ?? voice?.id
  if (own || source === 2) return voiceId ? { voiceSource: 2, voiceId } : undefined
  return ttsValue ? { voiceSource: 1, ttsValue } : undefined
}
