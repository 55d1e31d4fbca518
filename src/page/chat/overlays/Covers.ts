import { computedStruct, makeAutoObservable, reaction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { toast } from '../../../services/Toast'
import { ChatStatus, ROLE_SWITCH_COOLDOWN_MS } from '../ChatConstants'
import { type HomeRole, isExpired } from '../frames'
import type { HomeScreen } from '../screen/HomeScreen'

const log = createLog('ChatPage')

/**
 * Longest time that a cold start may cover the scene in the China market; elsewhere the connection has a limit of its
 * own.
 */
const COLD_START_TIMEOUT = 30 * SECOND

/** Longest time that a cold start covers a stored scene whose background is still loading. */
const BACKGROUND_LOADS = SECOND / 2

/** A fading cover reports when it is gone. */
type Cover = 'gone' | 'shown' | 'fading'

/**
 * Decides what covers the scene while there is none to show: during the first start, and during a switch to another
 * role.
 */
export class Covers {
  readonly #screen: HomeScreen
  coldStart: Cover
  roleSwitch: Cover = 'gone'
  /** Address of the last background on screen: stays, out of focus, until the next role's picture has loaded. */
  lastBackground = ''
  #patience = new Scope()
  #switchedAt = 0

  constructor(screen: HomeScreen) {
    this.#screen = screen
    this.coldStart = screen.model.sceneCacheRestored ? 'gone' : 'shown'
    makeAutoObservable(this, { start: false, situation: computedStruct }, { autoBind: true })
  }

  /** Everything that the covers depend on. */
  get situation() {
    const { chatStatus, sceneCacheRestored, sceneOrigin } = this.#screen.model
    const { roleInitializationLoading, isRoleSwitchInitializing } = this.#screen.chat.scene.first
    return {
      chatStatus,
      isPreview: sceneOrigin === 'bridge',
      hasScene: sceneCacheRestored || isRoleSwitchInitializing,
      isLoading: roleInitializationLoading && !isRoleSwitchInitializing,
    }
  }

  get isColdStartDrawn() {
    return this.coldStart !== 'gone'
  }

  start() {
    const life = new Scope()
    life.own(() => this.#patience.end())
    this.#waitPatiently()
    life.own(
      reaction(() => this.#screen.model.backgroundImage, this.keepBackground, { fireImmediately: true }),
    )
    life.own(appEvents.on('clear_user_data', this.forgetBackground))
    life.own(
      reaction(
        () => this.situation,
        (now, before) => {
          this.followSwitch(now, before)
          this.followColdStart(now, before)
        },
        { fireImmediately: true },
      ),
    )
    return life.end
  }

  keepBackground(address: string) {
    if (address) this.lastBackground = address
  }

  /** Its file is deleted with the data of the user who has left. */
  forgetBackground() {
    this.lastBackground = ''
  }

  followSwitch(now: Covers['situation'], before?: Covers['situation']) {
    const { SWITCHING, CHATTING } = ChatStatus
    const isSwitching = now.chatStatus === SWITCHING
    const wasSwitching = before?.chatStatus === SWITCHING
    if (now.isPreview) {
      this.#switchedAt = 0
      if (this.roleSwitch === 'shown') this.roleSwitch = 'fading'
    }
    if (isSwitching && !wasSwitching) this.roleSwitch = 'shown'
    else if (wasSwitching && !isSwitching && this.roleSwitch === 'shown') {
      if (now.chatStatus === CHATTING) this.#switchedAt = 0
      this.roleSwitch = 'fading'
    }
  }

  followColdStart(now: Covers['situation'], before?: Covers['situation']) {
    const { INITIALIZING, SWITCHING } = ChatStatus
    if (now.hasScene) {
      this.#patience.end()
      if (this.coldStart === 'shown' && this.#screen.model.backgroundImage) {
        this.#patience = new Scope()
        this.#patience.after(BACKGROUND_LOADS, this.coldStartGone)
      } else this.coldStart = 'gone'
    } else if (now.isLoading && (!before?.isLoading || before.hasScene)) {
      this.coldStart = 'shown'
      this.#waitPatiently()
    } else if (!now.isLoading && this.coldStart === 'shown') {
      const isOver = before?.isLoading && !(MarketConfig.isGlobal && now.chatStatus === INITIALIZING)
      const isSettled = now.chatStatus !== INITIALIZING && now.chatStatus !== SWITCHING
      if (isOver || isSettled) this.coldStart = 'fading'
    }
  }

  #waitPatiently() {
    this.#patience.end()
    if (MarketConfig.isGlobal) return
    this.#patience = new Scope()
    this.#patience.after(COLD_START_TIMEOUT, this.giveUp)
  }

  giveUp() {
    if (this.coldStart !== 'shown') return
    log.warn('the first scene takes too long; the cover goes')
    this.coldStart = 'gone'
  }

  /** Uncovers a stored scene, which would be black before this. The cover of a first scene fades instead. */
  backgroundLoaded() {
    if (this.situation.hasScene) this.coldStart = 'gone'
  }

  coldStartGone() {
    this.coldStart = 'gone'
  }

  roleSwitchGone() {
    this.roleSwitch = 'gone'
  }

  /** Handles a tap on a role in the panel. Returns true if that starts a switch. */
  onRoleSelected({ roleId }: HomeRole): boolean {
    const { model, chat } = this.#screen
    if (chat.roles.list.isRolePanelEditing) return false
    const role = model.roleList.find(one => sameId(one.roleId, roleId))
    if (!role) return false
    if (isExpired(role)) {
      chat.roles.handleRoleExpired(role)
      return false
    }
    if (sameId(role.roleId, model.currentRoleId)) return false
    const { isOffline, refusal } = chat.connection
    if (isOffline) {
      toast(refusal || '暂时没有网络，恢复后可以接着聊')
      return false
    }
    const now = Date.now()
    if (now - this.#switchedAt < ROLE_SWITCH_COOLDOWN_MS) return false
    this.#switchedAt = now
    this.roleSwitch = 'shown'
    background(chat.roles.switching.onRoleSelected(role), 'turn to another role')
    return true
  }
}
