import { action, makeAutoObservable, observableRef, reaction } from 'mobx'
import type { FingerTouch, Touchable } from '../../../components/camera/Fingers'
import { appEvents } from '../../../core/AppEvents'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { toast } from '../../../services/Toast'
import { TouchLight } from '../../touch/feedback/TouchLight'
import { nextOutfitAttemptId } from '../../touch/gestures/OutfitAttemptTracker'
import { OutfitInteraction } from '../../touch/gestures/OutfitInteraction'
import { HapticChoice } from '../../touch/haptics/HapticChoice'
import type { SeenView } from '../../touch/measureInWindow'
import { isSamePack } from '../../touch/OutfitPack'
import { type InteractionFields, reportOutfitInteraction } from '../../touch/reportOutfitInteraction'
import { ChatStatus } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'
import type { HomeScreen } from '../screen/HomeScreen'
import { ControlPlaces } from './controls/ControlPlaces'
import { VoiceDock } from './controls/VoiceDock'
import type { OutfitGameplay } from './Gameplay'
import { OutfitScene } from './OutfitScene'
import { TutorialGate } from './tutorial/TutorialGate'

const log = createLog('InteractionMode')
const keepsOld = (error: unknown) => log.warn('the affinity stays as it was', { error })

/**
 * The mode in which the user touches the role instead of writing to it. Starts and ends it, and restores the home
 * screen afterwards.
 */
export class InteractionMode implements Touchable {
  readonly #screen: HomeScreen
  readonly #chat: ChatVM
  readonly tutorial: TutorialGate
  readonly haptics = new HapticChoice()
  readonly controls: ControlPlaces
  isSettingsOpen = false
  /** Interaction with the outfit that the role wears; created before the mode begins, so that its clips are loaded. */
  outfit: OutfitInteraction | null = null
  readonly light: TouchLight
  readonly dock: VoiceDock
  /** Views that are measured: the drawn clip, the box around it, and a point that only the phone's tilt moves. */
  readonly views: Record<'picture' | 'box' | 'probe', SeenView | null> = {
    picture: null,
    box: null,
    probe: null,
  }
  /** Increases when the mode ends or the app is left: messages from before are no longer sent. */
  visit = 0
  #endOutfit = () => {}

  constructor(screen: HomeScreen) {
    this.#screen = screen
    this.#chat = screen.chat
    this.dock = new VoiceDock(screen)
    this.controls = new ControlPlaces(screen.measures, this.dock)
    this.light = new TouchLight({
      controls: this.controls,
      report: (stage, fields) => this.report(stage, fields),
      celebrate: (token, duration) => this.outfit?.haptics.celebrate(token, duration),
    })
    this.tutorial = new TutorialGate(this)
    makeAutoObservable(
      this,
      { outfit: observableRef, views: false, visit: false, user: false },
      { autoBind: true },
    )
  }

  get gameplay() {
    return this.#chat.gameplay
  }

  get user() {
    return this.#chat.device.getUserId() ?? ''
  }

  /** The role is visible and can react. */
  get isSceneAvailable() {
    const { model, chat, covers, cameras, isVisible } = this.#screen
    const { gameplay, clips, composer, talk } = chat
    return (
      gameplay.interactionActive &&
      isVisible &&
      model.chatStatus === ChatStatus.CHATTING &&
      !cameras.cgFade.isDrawn &&
      !clips.isCgPaused &&
      !clips.playing.expressionSuspended &&
      !composer.showInputBar &&
      !talk.isCheckingLocalAsrContentModeration &&
      covers.roleSwitch === 'gone' &&
      !covers.isColdStartDrawn
    )
  }

  start() {
    const life = new Scope()
    this.haptics.load()
    life.own(action(() => this.#prepare(null)))
    life.own(
      reaction(
        () => this.gameplay.outfitGameplay,
        gameplay => this.#prepare(gameplay),
        { fireImmediately: true },
      ),
    )
    // Ends the mode when the role changes clothes, the user signs out, or an alert has opened the composer.
    life.own(
      reaction(
        () => {
          const { interactionScope, interactionActive } = this.gameplay
          return interactionScope !== null && (!interactionActive || this.#chat.composer.showInputBar)
        },
        isOver => {
          if (!isOver) return
          // The role has changed clothes in the middle of the user's words, which end with the mode.
          if (this.#chat.model.isLoggedIn && this.#chat.talk.isBusy) toast(FitStr('回复失败'))
          this.exit()
        },
      ),
    )
    // The role's reply may have raised the affinity, which comes with the list of roles.
    life.own(
      reaction(
        () => this.gameplay.interactionActive && !this.#chat.ongoingReply.roleSpeaking,
        isQuiet => isQuiet && void this.#chat.roles.updateRoleList(keepsOld),
      ),
    )
    // This mode hides the retry.
    life.own(
      reaction(
        () => this.#chat.turn.sendFailed,
        hasFailed => {
          const isUnexplained = hasFailed && !this.#chat.turn.isExplained
          if (isUnexplained && this.gameplay.interactionActive) toast(FitStr('回复失败'))
        },
      ),
    )
    life.own(appEvents.on('APP_STATE_CHANGE', state => state !== 'active' && this.#interrupt()))
    return life.end
  }

  #prepare(gameplay: OutfitGameplay | null) {
    const { outfit } = this
    // Requested again on return to the app. A new interaction would cut off the role's reaction.
    const isInUse = this.gameplay.interactionActive && outfit?.reactions.isReady
    if (gameplay && isInUse && isSamePack(gameplay.pack, outfit.host.pack)) return
    this.#endOutfit()
    this.#endOutfit = () => {}
    this.outfit = gameplay && new OutfitInteraction(new OutfitScene(this.#screen, this, gameplay))
    if (this.outfit) this.#endOutfit = this.outfit.start()
  }

  setPicture(view: SeenView | null) {
    this.views.picture = view
  }

  setBox(view: SeenView | null) {
    this.views.box = view
  }

  setProbe(view: SeenView | null) {
    this.views.probe = view
  }

  // Start and end

  enter() {
    if (!this.#chat.gameplay.enterInteraction()) return
    this.dock.close()
    this.#screen.cameras.interactionStarted()
    this.tutorial.check()
  }

  /** `staysAsIs` keeps the camera where it is instead of restoring it. */
  exit({ staysAsIs = false } = {}) {
    this.isSettingsOpen = false
    this.tutorial.clear()
    if (this.gameplay.interactionScope === null) return
    this.visit += 1
    this.outfit?.suspend()
    this.#screen.cameras.interactionEnded(staysAsIs)
    this.#chat.gameplay.exitInteraction()
  }

  /** Handles the phone's back key. */
  goBack(): boolean {
    const { interactionActive } = this.gameplay
    if (interactionActive) this.exit({ staysAsIs: true })
    return interactionActive
  }

  /** The app was left: cancels touch, message and recording. */
  #interrupt() {
    if (!this.gameplay.interactionActive) return
    this.visit += 1
    this.outfit?.suspend()
    this.#chat.talk.cancelInteractionRecording()
  }

  // Controls

  openSettings() {
    if (this.gameplay.interactionActive && !this.#chat.talk.isCapturing) this.isSettingsOpen = true
  }

  closeSettings() {
    this.isSettingsOpen = false
  }

  showTutorial() {
    this.isSettingsOpen = false
    if (!this.gameplay.interactionActive || this.tutorial.isClosed) return
    this.outfit?.cancel()
    this.#chat.talk.cancelInteractionRecording()
    this.tutorial.show()
  }

  // Touches on the scene

  down(touch: FingerTouch): boolean {
    if (!this.gameplay.interactionActive || this.tutorial.isClosed || touch.fingers > 1) return false
    if (this.isSceneAvailable) return this.outfit?.down(touch) === true
    this.report('attempt_end', { interaction_attempt_id: nextOutfitAttemptId(), reason: 'scene_hidden' })
    return false
  }

  move(touch: FingerTouch) {
    this.outfit?.move(touch)
  }

  up(touch: FingerTouch) {
    this.outfit?.up(touch)
  }

  cancelTouch() {
    this.outfit?.cancelTouch()
  }

  allPointersUp() {
    this.outfit?.allPointersUp()
  }

  report(stage: string, fields?: InteractionFields) {
    const { currentRoleId, currentStoryboardClothId } = this.#screen.model
    reportOutfitInteraction(currentRoleId, currentStoryboardClothId, stage, fields)
  }
}
