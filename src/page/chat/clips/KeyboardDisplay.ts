import { action } from 'mobx'
import { Latest } from '../../../core/Latest'
import { storage } from '../../../native/storage'
import type { ChatScreenModel } from '../ChatScreenModel'

export const KEYBOARD_DISPLAY_KEY = 'tolvi_home_keyboard_display'

/** Whether the cut-scene or the role's expressions show while the keyboard is up. */
export class KeyboardDisplay {
  readonly #model: ChatScreenModel
  readonly #loading = new Latest()
  #writes: Promise<void> = Promise.resolve()

  constructor(model: ChatScreenModel) {
    this.#model = model
  }

  async load(): Promise<void> {
    await this.#loading.run(
      () => storage.getItem(KEYBOARD_DISPLAY_KEY).catch(() => null),
      stored => {
        this.#model.keyboardDisplay = stored === 'cg' ? 'cg' : 'expression'
      },
    )
  }

  select = action((display: 'cg' | 'expression'): Promise<void> => {
    // A choice wins over a stored value that is still being read.
    this.#loading.cancel()
    this.#model.keyboardDisplay = display
    this.#writes = this.#writes.then(() => storage.setItem(KEYBOARD_DISPLAY_KEY, display)).catch(() => {})
    return this.#writes
  })

  end() {
    this.#loading.cancel()
  }
}
