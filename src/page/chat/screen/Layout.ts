import { makeAutoObservable } from 'mobx'
import type { HomeState } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'

/** Size of the home screen, and which of its controls are shown. */
export class Layout {
  readonly #chat
  readonly #model: HomeState
  /** Size in points of the home screen's root view. */
  windowLayout: { width: number; height: number } = { width: 0, height: 0 }
  /** The controls at the top, with the roles, are switched on. */
  topControlsWanted = false
  bottomControlsVisible = false

  constructor(chat: Pick<ChatVM, 'model' | 'roles'>) {
    this.#chat = chat
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Always shown for an expired role: all that the user can do is switch to another. */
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
    if (!isVisible) this.#chat.roles.list.stopEditing()
    this.topControlsWanted = isVisible
  }

  setBottomControlsVisible(isVisible: boolean) {
    this.bottomControlsVisible = isVisible
  }
  setControlsVisible(areVisible: boolean) {
    this.setTopControlsVisible(areVisible)
    this.setBottomControlsVisible(areVisible)
  }
}
