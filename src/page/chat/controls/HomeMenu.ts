import { makeAutoObservable, reaction, runInAction } from 'mobx'
import { Animated, Easing } from 'react-native'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { storage } from '../../../native/storage'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { Covers } from '../overlays/Covers'
import type { ScreenMeasures } from '../screen/ScreenMeasures'

const log = createLog('ChatPage')

const GUIDE_KEY = 'chat_first_home_guide_completed'
/** The guide is gone before the menus come. */
const GUIDE_LEAVES = 130
const SOFT_LANDING = Easing.bezier(0.22, 1, 0.36, 1)

/** What this part may ask of the home screen. */
export interface HomeMenuHost {
  readonly model: ChatScreenModel
  readonly chat: { readonly roles: Pick<ChatVM['roles'], 'stopEditing'> }
  readonly layout: ChatVM['layout']
  readonly measures: Pick<ScreenMeasures, 'isLandscape'>
  readonly covers: Pick<Covers, 'roleSwitch' | 'coldStart'>
  readonly isVisible: boolean
}

/** The controls over the scene: a tap on the scene shows or hides them. A newcomer is told so, once. */
export class HomeMenu {
  readonly #screen: HomeMenuHost
  readonly opacity = new Animated.Value(1)
  readonly scale = new Animated.Value(1)
  readonly haze = new Animated.Value(0)
  /** The menus come out of the haze right now. */
  isArriving = false
  guide: 'hidden' | 'shown' | 'fading' = 'hidden'
  /** Nobody has to be told any more, or nobody can find out. */
  #isKnown = false
  #isAsking = false
  #life = new Scope()

  constructor(screen: HomeMenuHost) {
    this.#screen = screen
    makeAutoObservable(this, { start: false, opacity: false, scale: false, haze: false }, { autoBind: true })
  }

  start() {
    this.#life.own(
      reaction(
        () => this.isSceneBare,
        isBare => isBare && background(this.#maybeShowGuide(), 'show the guide'),
        { fireImmediately: true },
      ),
    )
    this.#life.own(() => this.#stop())
    return this.#life.end
  }

  /** Only the role is there. */
  get isSceneBare() {
    const { model, measures, covers } = this.#screen
    return (
      model.chatStatus === ChatStatus.CHATTING &&
      !model.scenePreview &&
      !measures.isLandscape &&
      !model.topControlsVisible &&
      !model.bottomControlsVisible &&
      !model.showInputBar &&
      !model.showLoginModal &&
      covers.roleSwitch === 'gone' &&
      covers.coldStart === 'gone'
    )
  }

  async #maybeShowGuide() {
    if (this.#isKnown || this.#isAsking || this.guide !== 'hidden') return
    this.#isAsking = true
    try {
      const isDone = (await storage.getItem(GUIDE_KEY)) === '1'
      if (!isDone && !this.isSceneBare) return
      this.#isKnown = true
      if (isDone) return
      runInAction(() => {
        this.guide = 'shown'
      })
      if (this.#screen.isVisible) ProductAnalytics.track('guide_shown', { entryPoint: 'chat' })
    } catch (error) {
      this.#isKnown = true
      log.warn('nobody knows whether the guide was seen', { error })
    } finally {
      this.#isAsking = false
    }
  }

  sceneTapped() {
    const { model, chat, layout } = this.#screen
    if (model.isRolePanelEditing) return chat.roles.stopEditing()
    if (this.guide !== 'hidden') return this.#dismissGuide()
    this.#stop()
    this.opacity.setValue(1)
    this.scale.setValue(1)
    const isVisible = !layout.topControlsVisible
    layout.setTopControlsVisible(isVisible)
    layout.setBottomControlsVisible(isVisible)
  }

  #dismissGuide() {
    if (this.guide === 'fading') return
    ProductAnalytics.track('guide_action', { entryPoint: 'chat', result: 'dismissed' })
    this.guide = 'fading'
    this.#life.after(GUIDE_LEAVES, this.guideGone)
  }

  guideGone() {
    this.guide = 'hidden'
    this.#arrive()
    background(storage.setItem(GUIDE_KEY, '1'), 'remember the guide')
  }

  #stop() {
    for (const value of [this.opacity, this.scale, this.haze]) value.stopAnimation()
    this.hasArrived()
  }

  hasArrived() {
    this.isArriving = false
  }

  /** The menus come out of a haze. */
  #arrive() {
    const { layout } = this.#screen
    this.#stop()
    this.opacity.setValue(0)
    this.scale.setValue(1.025)
    this.haze.setValue(1)
    this.isArriving = true
    layout.setTopControlsVisible(true)
    layout.setBottomControlsVisible(true)
    const to = (value: Animated.Value, toValue: number, duration: number) =>
      Animated.timing(value, { toValue, duration, easing: SOFT_LANDING, useNativeDriver: true })
    Animated.parallel([to(this.opacity, 1, 520), to(this.scale, 1, 700), to(this.haze, 0, 420)]).start(
      ({ finished }) => finished && this.hasArrived(),
    )
  }
}
