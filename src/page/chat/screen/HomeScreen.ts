import { action, actionBound, makeObservable, observable, reaction } from 'mobx'
import { Keyboard } from 'react-native'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { OrientationPolicy } from '../../../navigation/OrientationPolicy'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import type { ChatVM } from '../ChatVM'
import { ComposerRoom } from '../composer/ComposerRoom'
import { HomeMenu } from '../controls/HomeMenu'
import { isExpired } from '../frames'
import { InteractionMode } from '../interaction/InteractionMode'
import { Covers } from '../overlays/Covers'
import { SceneCameras } from '../stage/SceneCameras'
import { RotationHandler } from './RotationHandler'
import { ScreenMeasures } from './ScreenMeasures'

const log = createLog('ChatPage')

/** State of the home screen that its store doesn't hold: size and orientation, cameras, covers and menus. */
export class HomeScreen {
  readonly chat: ChatVM
  readonly model: ChatVM['model']
  readonly layout: ChatVM['layout']
  readonly composer: ChatVM['composer']
  readonly measures: ScreenMeasures
  readonly composerRoom: ComposerRoom
  readonly interaction: InteractionMode
  readonly cameras: SceneCameras
  readonly covers: Covers
  readonly menu: HomeMenu
  readonly #rotationHandler: RotationHandler
  readonly #componentId: string
  /** False while another screen covers the home screen. */
  isVisible = false

  constructor(chat: ChatVM, componentId: string) {
    this.chat = chat
    this.#componentId = componentId
    this.model = chat.model
    this.layout = chat.layout
    this.composer = chat.composer
    this.measures = new ScreenMeasures(this)
    this.composerRoom = new ComposerRoom(this)
    this.interaction = new InteractionMode(this)
    this.cameras = new SceneCameras(this)
    this.covers = new Covers(this)
    this.menu = new HomeMenu(this)
    this.#rotationHandler = new RotationHandler(this)
    makeObservable(this, {
      isVisible: observable,
      isSidePanelOpen: observable,
      appeared: action,
      disappeared: action,
      openUserSidePanel: actionBound,
      closeUserSidePanel: actionBound,
      login: actionBound,
    })
  }

  /** Starts the store and all parts of the screen. Returns the function that ends them. */
  start() {
    const life = new Scope()
    life.own(this.chat.start())
    life.own(this.#putKeyboardAway)
    for (const part of [
      this.measures,
      this.#rotationHandler,
      this.composerRoom,
      this.covers,
      this.menu,
      this.cameras,
      this.interaction,
    ])
      life.own(part.start())
    life.own(
      reaction(
        () =>
          (this.layout.topControlsVisible || this.chat.gameplay.interactionActive) &&
          !this.composer.showInputBar,
        this.#showStatusBar,
        { fireImmediately: true },
      ),
    )
    life.own(reaction(() => this.#isRoleHidden, this.chat.clips.setHidden))
    // The drawer shows the user's name and balances.
    life.own(reaction(UserCenter.authToken, this.closeUserSidePanel))
    life.own(
      appEvents.on('APP_STATE_CHANGE', state => {
        log.info(`AppState changed to: ${state}`)
        const isSeen = state === 'active' && this.isVisible
        this.#rest(!isSeen)
        // The system may have ended the clip, for instance during a screen recording.
        if (isSeen) this.chat.scene.resumeHomeScene()
      }),
    )
    return life.end
  }

  /** The status bar appears together with the menus; without them the scene has the whole screen. */
  #showStatusBar = (visible: boolean) =>
    Router.mergeOptions(this.#componentId, { statusBar: { visible, style: 'light' } })

  #putKeyboardAway = () => {
    if (!this.composer.showInputBar) return
    this.composer.closeInputBar()
    this.composer.setKeyboardVisible(false)
    Keyboard.dismiss()
  }

  appeared() {
    const { funnel, scene, prompts } = this.chat
    this.isVisible = true
    ProductAnalytics.track('chat_screen_shown', { entryPoint: 'chat' })
    funnel.setTestAnalyticsVisible(true)
    this.#rest(false)
    scene.resumeHomeScene()
    background(prompts.fetchMomentUnreadCount(), 'count the moments')
  }

  reappeared() {
    const { roles, gameplay } = this.chat
    background(roles.updateRoleList(), 'load the roles')
    gameplay.refresh()
  }

  disappeared() {
    this.isVisible = false
    this.chat.funnel.setTestAnalyticsVisible(false)
    // If only a dialog covers the screen the poster stays: saving it may ask for a permission.
    if (!Router.isInSight(this.#componentId)) this.chat.roleShareVM.reset()
    this.interaction.exit()
    this.#rest(true)
  }

  /** A cut-scene covers the whole screen; above an open composer it leaves a part of the role visible. */
  get #isRoleHidden() {
    const { cgFade, cgStage } = this.cameras
    return cgFade.hidesRole && cgStage.stand !== 'middle'
  }

  /** Pauses clips and cut-scene while they can't be seen. */
  #rest(isResting: boolean) {
    this.chat.clips.setVideoPaused(isResting)
    this.chat.clips.setCgPaused(isResting)
  }

  // Actions of the controls

  /** The drawer behind the home screen. */
  isSidePanelOpen = false

  openUserSidePanel() {
    this.chat.roles.list.stopEditing()
    this.isSidePanelOpen = true
  }

  closeUserSidePanel() {
    this.isSidePanelOpen = false
  }

  login() {
    this.refreshOrientation()
    this.chat.login.openLoginModal()
  }

  /**
   * Runs the action of a control beside the role. Guests have to sign in first, and an expired role shows its notice
   * instead.
   */
  withRole = (act: () => void) => {
    const { isLoggedIn, currentRole } = this.model
    if (!isLoggedIn) this.login()
    else if (currentRole && isExpired(currentRole)) this.chat.roles.handleRoleExpired(currentRole)
    else act()
  }

  /** Updates whether the screen may rotate. */
  refreshOrientation = () => OrientationPolicy.refreshPageOrientation(this.#componentId)

  /**
   * Handles the phone's back key: closes what is open, the latest first. False if nothing is, so that the system leaves
   * the app.
   */
  goBack(): boolean {
    if (this.composerRoom.goBack() || this.interaction.goBack()) return true
    if (!this.layout.topControlsVisible || !this.chat.roles.list.isRolePanelExpanded) return false
    this.chat.roles.list.onToggleRolePanelExpanded()
    return true
  }
}
