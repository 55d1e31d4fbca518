import { NativeModules } from 'react-native'

/** Content to share with another app: a link with text and logo, or a local file. */
export interface SharePayload {
  title: string
  desc: string
  shareUrl?: string
  /** Address of a small picture. */
  logo?: string
  /** Path of a picture. */
  photoUri?: string
  /** Path of a video. */
  videoUri?: string
}

/**
 * The system's share sheet. Resolves with true if the user has shared, and false if they closed the sheet. Rejects if
 * sharing failed.
 */
export interface SystemShareKit {
  share?(payload: SharePayload): Promise<unknown>
}

export const systemShare: SystemShareKit | undefined = NativeModules.KuvoSystemShareModule
