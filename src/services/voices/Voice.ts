import { ApiClient } from '../requests/ApiClient'
import type { VoiceStatus } from '../roles/RoleCreateEnums'

interface Voice {
  /** Names the voice wherever a role is given one. A cloned voice has it once it is ready. */
  ttsValue?: string
  title?: string
  /** The address of a sample. */
  demoAudio?: string
  /** Language codes. Null: not known yet. Absent: they couldn't be loaded. */
  supportedLanguages?: string[] | null
}

/** A voice that comes with the app. */
export interface TtsVoice extends Voice {
  image?: string
  /** 1 male, else female. */
  gender?: number
  /** What it sounds like. */
  content?: string
  /** Its category. */
  tag?: string
}

/** A voice that the user made. */
export interface CloneVoice extends Voice {
  id: number | string
  description?: string
  status?: VoiceStatus
  failedReason?: string
}

export async function askForAppVoices(): Promise<TtsVoice[]> {
  const { data } = await ApiClient.doPostRequest<{ resultList?: TtsVoice[] }>('/api/user/config/ttsVoiceList')
  return data?.resultList ?? []
}

/** The user's own voices, also those in the making unless a status is named. Nothing when no list came. */
export async function askForOwnVoices(status?: VoiceStatus): Promise<CloneVoice[] | undefined> {
  const { data } = await ApiClient.doPostRequest<CloneVoice[]>('/api/badge/cloneVoice/list', { status })
  return Array.isArray(data) ? data : undefined
}
