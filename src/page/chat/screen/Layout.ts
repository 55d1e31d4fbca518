import { makeAutoObservable } from 'mobx'
import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
interface LayoutHost {
  readonly model: ChatScreenModel
  readonly roles: { stopEditing(): void }
}

/** The window, and which controls stand over the scene. */
export class Layout {
  readonly #chat: LayoutHost
  readonly #model: ChatScreenModel
  /** Of the window that the home screen is laid out in. */
  windowLayout: { width: number; height: number } = { width: 0, height: 0 }
  /** Those at the top, with the roles. */
  topControlsWanted = false
  bottomControlsVisible = false

  constructor(chat: LayoutHost) {
    this.#chat = chat
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** An expired role leaves the user nothing but the way to another one. */
  get topControlsVisible() {
    return this.#model.chatStatus === 'roleExpired' || this.topControlsWanted
  }

  setWindowLayout(width: number, height: number) {
    const size = { width: Math.round(width), height: Math.round(height) }
    const { windowLayout } = this
    if (size.width <= 0 || size.height <= 0) return
    if (size.width !== windowLayout.width || size.height !== windowLayout.height) this.windowLayout = size
  }

  setTopControlsVisible(isVisible: boolean) {
    if (!isVisible) this.#chat.roles.stopEditing()
    this.topControlsWanted = isVisible
  }

  setBottomControlsVisible(isVisible: boolean) {
    this.bottomControlsVisible = isVisible
  }
}
