import { type KeyboardHost, type KeyboardReport, keyboard } from '../../native/keyboard'

export interface KeyboardState {
  /** In points; 0 while the keyboard is hidden. */
  height: number
  visible: boolean
}

const stateOf = ({ height = 0, visible }: KeyboardReport): KeyboardState => ({
  height,
  visible: typeof visible === 'boolean' ? visible : height > 0,
})

/**
 * Reports the keyboard's height. Several components can listen at the same time, such as a screen and a sheet above it.
 */
export class KeyboardWatch {
  readonly #host: KeyboardHost
  #listeners = 0
  /** Number of components that have switched off iOS's automatic scrolling. */
  #holders = 0

  constructor(host: KeyboardHost) {
    this.#host = host
  }

  /**
   * iOS scrolls the focused field above the keyboard by itself. Components that handle this themselves call this with
   * `false`, and with `true` when they unmount; the last one switches it on again.
   */
  setIQKeyboardEnabled = (isEnabled: boolean): void => {
    const before = this.#holders
    this.#holders = Math.max(0, before + (isEnabled ? -1 : 1))
    if (before === 0 || this.#holders === 0) this.#host.setIQKeyboardEnabled?.(this.#holders === 0)
  }

  /** Returns the function that stops listening. */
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
