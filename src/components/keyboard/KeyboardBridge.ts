import { type KeyboardHost, type KeyboardReport, keyboard } from '../../native/keyboard'

export interface KeyboardState {
  /** In points; 0 while it is hidden. */
  height: number
  visible: boolean
}

const stateOf = ({ height = 0, visible }: KeyboardReport): KeyboardState => ({
  height,
  visible: typeof visible === 'boolean' ? visible : height > 0,
})

/** The keyboard's height for all that make room for it. Several may listen at a time, a screen and a sheet on it. */
export class KeyboardWatch {
  readonly #host: KeyboardHost
  #listeners = 0
  /** How many have switched the system's own scrolling off. */
  #holders = 0

  constructor(host: KeyboardHost) {
    this.#host = host
  }

  /**
   * iOS scrolls a focused field above the keyboard by itself. Who does that better says `false`, and `true` when it
   * goes; the last one that goes gives it back.
   */
  setIQKeyboardEnabled = (isEnabled: boolean): void => {
    const before = this.#holders
    this.#holders = Math.max(0, before + (isEnabled ? -1 : 1))
    if (before === 0 || this.#holders === 0) this.#host.setIQKeyboardEnabled?.(this.#holders === 0)
  }

  /** Returns the function that stops it. */
  startKeyboardStateListening = (listener: (state: KeyboardState) => void): (() => void) => {
    const unsubscribe = this.#host.onChange(report => listener(stateOf(report)))
    if (this.#listeners++ === 0) this.#host.startListening()
    let isListening = true
    return () => {
      if (!isListening) return
      isListening = false
      unsubscribe()
      if (--this.#listeners === 0) this.#host.stopListening()
    }
  }

  getKeyboardState = async (): Promise<KeyboardState> => stateOf(await this.#host.getKeyboardState())
}

export const KeyboardBridge = new KeyboardWatch(keyboard)
