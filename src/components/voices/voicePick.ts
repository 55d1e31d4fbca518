import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import type { CloneVoice, TtsVoice } from '../../services/voices/Voice'

/** One of the app's voices or of the user's own. */
export type PickableVoice = TtsVoice & Partial<CloneVoice>

/** State of the voice picker. */
interface VoicePick {
  category: 'system' | 'cloned'
  /** `ttsValue` of the marked voice. */
  selected: string
  /** Shows only voices with this tag; empty for all. */
  tag: string
  isPlaying: boolean
  /** Address of the sample that the user tapped last; empty for none. */
  tapped: string
}

export interface VoiceLists {
  system: readonly TtsVoice[]
  cloned: readonly CloneVoice[]
}

/** Opens in the category of the current voice and plays its sample. */
export const openedOn = (current: string, { cloned }: VoiceLists): VoicePick => ({
  category: cloned.some(({ ttsValue }) => ttsValue && ttsValue === current) ? 'cloned' : 'system',
  selected: current,
  tag: '',
  isPlaying: true,
  tapped: '',
})

/** A tap on the current voice while it plays stops it; any other tap plays the tapped voice. */
export const tappedOn = (pick: VoicePick, voice: PickableVoice, current: string): VoicePick => ({
  ...pick,
  isPlaying: Boolean(voice.demoAudio) && (!pick.isPlaying || voice.ttsValue !== current),
  tapped: voice.demoAudio ?? '',
  selected: voice.ttsValue ?? '',
})

export const silenced = (pick: VoicePick): VoicePick => ({ ...pick, isPlaying: false, tapped: '' })

/** Returns the address of the sample to play; empty for none. */
export const sampleOf = (pick: VoicePick, lists: VoiceLists, current: string): string =>
  pick.tapped || lists[pick.category].find(({ ttsValue }) => current && ttsValue === current)?.demoAudio || ''

/** Returns the voice that "OK" selects: only one of the visible category, and no clone that isn't ready. */
export function chosenOf({ category, selected }: VoicePick, lists: VoiceLists): PickableVoice | undefined {
  if (!selected) return
  if (category === 'system') return lists.system.find(({ ttsValue }) => ttsValue === selected)
  return lists.cloned.find(({ ttsValue, status }) => ttsValue === selected && status === VoiceStatus.Success)
}

export const tagsOf = (voices: readonly TtsVoice[]): string[] => [
  ...new Set(voices.flatMap(({ tag }) => tag || [])),
]
