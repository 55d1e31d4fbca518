import { reaction } from 'mobx'
import { Keyboard } from 'react-native'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import type { HomeScreen } from './HomeScreen'

const log = createLog('ChatPage')

/** Closes what has no room after the phone was rotated. */
export class RotationHandler {
  readonly #screen: HomeScreen

  constructor(screen: HomeScreen) {
    this.#screen = screen
  }

  start() {
    const { measures } = this.#screen
    const life = new Scope()
    life.own(reaction(() => measures.isLandscape, this.#turned))
    life.own(
      reaction(
        () => measures.isVoiceOnly,
        isVoiceOnly => isVoiceOnly && this.#leaveRoomForRole(),
        { fireImmediately: true },
      ),
    )
    return life.end
  }

  #turned = (isLandscape: boolean) => {
    const { measures, closeUserSidePanel } = this.#screen
    log.info('the screen was turned', { isLandscape, ...measures.window })
    const { list } = this.#screen.chat.roles
    if (!isLandscape && list.isRolePanelExpanded) list.onToggleRolePanelExpanded()
    closeUserSidePanel()
  }

  #leaveRoomForRole() {
    const { composerRoom } = this.#screen
    if (!this.#screen.composer.showInputBar) return
    composerRoom.closeInputBar()
    Keyboard.dismiss()
  }
}
