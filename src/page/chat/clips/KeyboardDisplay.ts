import { action } from 'mobx'
import { AsyncLock } from '../../../core/AsyncLock'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { storage } from '../../../native/files/storage'
import type { ChatScreenModel } from '../ChatScreenModel'

const KEYBOARD_DISPLAY_KEY = 'tolvi_home_keyboard_display'

/** Whether the cut-scene or the role's expressions show while the keyboard is up. */
export class KeyboardDisplay {
  readonly #model: ChatScreenModel
  readonly #loading = new Latest()
  readonly #writes = new AsyncLock()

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

  select = action((display: 'cg' | 'expression') => {
    // A choice wins over a stored value that is still being read.
    this.#loading.cancel()
    this.#model.keyboardDisplay = display
    const written = this.#writes.synchronized(() => storage.setItem(KEYBOARD_DISPLAY_KEY, display))
    background(written, 'remember what is seen while typing')
  })

  end() {
    this.#loading.cancel()
  }
}
