import { makeAutoObservable } from 'mobx'
import { AsyncLock } from '../../../core/AsyncLock'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { storage } from '../../../native/files/storage'
import type { ChatVM } from '../ChatVM'

const KEYBOARD_DISPLAY_KEY = 'tolvi_home_keyboard_display'

/** Decides between cut-scene and expressions if a scene has both. */
export class Display {
  readonly #chat
  readonly #loading = new LatestTask()
  readonly #writes = new AsyncLock()
  /** What the user wants to see while typing. */
  keyboardDisplay: 'cg' | 'expression' = 'expression'

  constructor(chat: Pick<ChatVM, 'model' | 'clips' | 'composer' | 'gameplay' | 'layout'>) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /**
   * Whether the cut-scene covers the role: always if the user chose so, otherwise in calm mode while the input bar is
   * closed; never during the touch interaction.
   */
  get isCgOverlayShown() {
    const { clips, composer, gameplay } = this.#chat
    const isWanted = this.keyboardDisplay === 'cg' || (clips.cutScene.cgVisible && !composer.showInputBar)
    return isWanted && !gameplay.interactionActive && this.canSwitchKeyboardDisplay
  }

  /** Whether the user can switch between cut-scene and expressions. */
  get canSwitchKeyboardDisplay() {
    return this.#chat.model.chatStatus === 'chatting' && this.#chat.clips.cutScene.cgUrl !== ''
  }

  /**
   * Whether the switch between cut-scene and expressions is shown without an open input bar: only while the lower
   * controls are the only ones.
   */
  get canSwitchCompactDisplay() {
    const { layout, composer } = this.#chat
    const isBare = layout.bottomControlsVisible && !layout.topControlsVisible && !composer.showInputBar
    return isBare && this.canSwitchKeyboardDisplay
  }

  async load(): Promise<void> {
    await this.#loading.run(
      () => storage.getItem(KEYBOARD_DISPLAY_KEY).catch(() => null),
      stored => {
        this.keyboardDisplay = stored === 'cg' ? 'cg' : 'expression'
      },
    )
  }

  /** Applies the user's choice of what is shown while typing. */
  select(display: 'cg' | 'expression') {
    if (display === 'expression') this.#chat.clips.setIsCalmMode(false)
    // A choice wins over a stored value that is still being read.
    this.#loading.cancel()
    this.keyboardDisplay = display
    const written = this.#writes.synchronized(() => storage.setItem(KEYBOARD_DISPLAY_KEY, display))
    background(written, 'remember what is seen while typing')
  }

  end() {
    this.#loading.cancel()
  }
}
