import type { WsButtonType } from '../ChatConstants'

/** Somebody holds a button and speaks. */
export interface Press {
  /** The narrator's or the user's own. */
  readonly button: WsButtonType
  /** The finger is still down. */
  isHeld: boolean
}

/** Who makes words of a voice. What closes the microphone tells whether it is closed. */
export interface SpeechRoad {
  /** Opens the microphone. Throws what to tell people. */
  listen(press: Press): Promise<void>
  /** The user has spoken: their words go to the role, if that is still wanted once they are understood. */
  send(press: Press, isWanted: () => boolean): Promise<boolean>
  /** Nothing was said. */
  cancel(): Promise<boolean>
}
