import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import type { CloneVoice, TtsVoice } from '../../services/voices/Voice'

export type PickableVoice = TtsVoice | CloneVoice

/** What the picker shows and sounds. */
interface VoicePick {
  category: 'system' | 'cloned'
  /** Id of the marked voice. */
  selected: string
  /** Only voices of this kind are listed; empty lists all. */
  tag: string
  isPlaying: boolean
  /** The sample that was asked for by a tap. */
  tapped: string
}

export interface VoiceLists {
  system: readonly TtsVoice[]
  cloned: readonly CloneVoice[]
}

/** It opens where the present voice is, and lets it be heard. */
export const openedOn = (current: string, { cloned }: VoiceLists): VoicePick => ({
  category: cloned.some(({ ttsValue }) => ttsValue && ttsValue === current) ? 'cloned' : 'system',
  selected: current,
  tag: '',
  isPlaying: true,
  tapped: '',
})

/** A second tap on the present voice is for silence; any other tap wants to hear that voice, and no other. */
export const tappedOn = (pick: VoicePick, voice: PickableVoice, current: string): VoicePick => ({
  ...pick,
  isPlaying: Boolean(voice.demoAudio) && (!pick.isPlaying || voice.ttsValue !== current),
  tapped: voice.demoAudio ?? '',
  selected: voice.ttsValue ?? '',
})

export const silenced = (pick: VoicePick): VoicePick => ({ ...pick, isPlaying: false, tapped: '' })

/** The sample that is to be heard; empty for none. */
export const sampleOf = (pick: VoicePick, lists: VoiceLists, current: string): string =>
  pick.tapped || lists[pick.category].find(({ ttsValue }) => current && ttsValue === current)?.demoAudio || ''

/** What OK takes: a voice that isn't in sight can't be chosen, nor one that isn't ready. */
export function chosenOf({ category, selected }: VoicePick, lists: VoiceLists): PickableVoice | undefined {
  if (!selected) return
  if (category === 'system') return lists.system.find(({ ttsValue }) => ttsValue === selected)
  return lists.cloned.find(({ ttsValue, status }) => ttsValue === selected && status === VoiceStatus.Success)
}

export const tagsOf = (voices: readonly TtsVoice[]): string[] => [
  ...new Set(voices.flatMap(({ tag }) => tag || [])),
]
