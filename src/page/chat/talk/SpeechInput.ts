import type { WsButtonType } from '../ChatConstants'

/** One press of a button to speak. */
export interface Press {
  /** Tells whether the user speaks for themselves or as the narrator. */
  readonly button: WsButtonType
  /** Milliseconds since the epoch. */
  readonly since: number
  /** The finger is still down. */
  isHeld: boolean
}

/** Turns speech into a message, on the phone or on the server. After `send` and `cancel` the microphone is closed. */
export interface SpeechInput {
  /** Opens the microphone. Rejects with an error text for the user. */
  listen(press: Press): Promise<void>
  /** Sends the words, if `isWanted` still returns true once they are recognised. */
  send(press: Press, isWanted: () => boolean): Promise<void>
  /** Drops what was said. */
  cancel(): Promise<void>
}
