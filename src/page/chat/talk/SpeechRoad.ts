import type { WsButtonType } from '../ChatConstants'

/** Somebody holds a button and speaks. */
export interface Press {
  /** The narrator's or the user's own. */
  readonly button: WsButtonType
  /** In milliseconds, as the clock has it. */
  readonly since: number
  /** The finger is still down. */
  isHeld: boolean
}

/** Who makes words of a voice. However it ends, the microphone is closed then. */
export interface SpeechRoad {
  /** Opens the microphone. Throws what to tell people. */
  listen(press: Press): Promise<void>
  /** The user has spoken: their words go to the role, if that is still wanted once they are understood. */
  send(press: Press, isWanted: () => boolean): Promise<void>
  /** Nothing was said. */
  cancel(): Promise<void>
}
