import { NativeModules } from 'react-native'

/** What is handed to another app: a link with its words and logo, or a file of the phone. */
export interface SharePayload {
  title: string
  desc: string
  shareUrl?: string
  /** Address of a small picture. */
  logo?: string
  /** A picture's file. */
  photoUri?: string
  /** A film's file. */
  videoUri?: string
}

/** The system's own sheet of apps to share with. True: shared. False: the sheet was closed. Rejects when sharing fails. */
export interface SystemShareKit {
  share?(payload: SharePayload): Promise<unknown>
}

export const systemShare: SystemShareKit | undefined = NativeModules.KuvoSystemShareModule
