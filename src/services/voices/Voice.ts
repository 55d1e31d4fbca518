import { ApiClient } from '../requests/ApiClient'
import type { VoiceStatus } from '../roles/RoleCreateEnums'

interface Voice {
  /** The voice's id in a role's settings. A cloned voice has none until it is ready. */
  ttsValue?: string
  title?: string
  /** Address of a sample. */
  demoAudio?: string
  /** Language codes. Null if not known yet, undefined if they couldn't be loaded. */
  supportedLanguages?: string[] | null
}

/** A voice provided by the app. */
export interface TtsVoice extends Voice {
  image?: string
  /** 1 for male, anything else for female. */
  gender?: number
  /** Description of its sound. */
  content?: string
  /** Category. */
  tag?: string
}

export interface CloneVoice extends Voice {
  id: number | string
  description?: string
  status?: VoiceStatus
  failedReason?: string
}

export async function fetchAppVoices(): Promise<TtsVoice[]> {
  const { data } = await ApiClient.query<{ resultList?: TtsVoice[] }>('/api/user/config/ttsVoiceList')
  return data?.resultList ?? []
}

/**
 * Loads the user's own voices, including unfinished ones unless `status` is given. Undefined if the response has no
 * list.
 */
export async function fetchOwnVoices(status?: VoiceStatus): Promise<CloneVoice[] | undefined> {
  const { data } = await ApiClient.query<CloneVoice[]>('/api/badge/cloneVoice/list', { status })
  return Array.isArray(data) ? data : undefined
}
