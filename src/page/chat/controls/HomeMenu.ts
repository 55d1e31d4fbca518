import { makeAutoObservable, runInAction, when } from 'mobx'
import { Animated, Easing } from 'react-native'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { type TapEvent, TapTarget } from '../../../components/basic/TapTarget'
import { Timeout_of_Debounce } from '../../../components/buttons/DebounceButton'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { storage } from '../../../native/files/storage'
import { ChatStatus } from '../ChatConstants'
import type { HomeScreen } from '../screen/HomeScreen'

const GUIDE_KEY = 'chat_first_home_guide_completed'
/** Milliseconds; the guide has faded out before the menus appear. */
const GUIDE_LEAVES = 130
const SOFT_LANDING = Easing.bezier(0.22, 1, 0.36, 1)

/** Shows and hides the controls when the scene is tapped. A guide tells new users to do so, once. */
export class HomeMenu {
  readonly #screen: HomeScreen
  readonly opacity = new Animated.Value(1)
  readonly scale = new Animated.Value(1)
  readonly haze = new Animated.Value(0)
  /** True while the menus emerge from the blur. */
  isArriving = false
  /** True if the guide was never dismissed on this phone; false until that is loaded. */
  isNewcomer = false
  isGuideFading = false
  readonly #scene = new TapTarget()
  #life = new Scope()

  constructor(screen: HomeScreen) {
    this.#screen = screen
    makeAutoObservable(this, { start: false }, { autoBind: true })
  }

  start() {
    background(this.#recognise(), 'look for a newcomer')
    this.#life.own(
      when(
        () => this.guide === 'shown' && this.#screen.isVisible,
        () => ProductAnalytics.track('guide_shown', { entryPoint: 'chat' }),
      ),
    )
    this.#life.own(() => this.#stop())
    return this.#life.end
  }

  /** True if nothing but the role is on screen. */
  get isSceneBare() {
    const { model, chat, layout, measures, covers } = this.#screen
    return (
      model.chatStatus === ChatStatus.CHATTING &&
      !measures.isVoiceOnly &&
      !layout.topControlsWanted &&
      !layout.bottomControlsVisible &&
      !chat.composer.showInputBar &&
      !chat.login.showLoginModal &&
      covers.roleSwitch === 'gone' &&
      covers.coldStart === 'gone'
    )
  }

  async #recognise() {
    const isDone = (await storage.getItem(GUIDE_KEY)) === '1'
    runInAction(() => (this.isNewcomer = !isDone))
  }

  /** Shows the guide to a new user whenever nothing else is on screen. */
  get guide(): 'hidden' | 'shown' | 'fading' {
    if (this.isGuideFading) return 'fading'
    return this.isNewcomer && this.isSceneBare ? 'shown' : 'hidden'
  }

  sceneTapped(tap?: TapEvent) {
    const { chat, layout } = this.#screen
    // A second tap would take back what the first did, here or on what covered the scene.
    if (!this.#scene.accepts(tap, Timeout_of_Debounce)) return
    if (chat.roles.list.isRolePanelEditing) return chat.roles.list.stopEditing()
    if (this.guide !== 'hidden') return this.#dismissGuide()
    this.#stop()
    this.opacity.setValue(1)
    this.scale.setValue(1)
    layout.setControlsVisible(!layout.topControlsVisible)
  }

  #dismissGuide() {
    ProductAnalytics.track('guide_action', { entryPoint: 'chat', result: 'dismissed' })
    this.isGuideFading = true
    this.#life.after(GUIDE_LEAVES, this.guideGone)
  }

  guideGone() {
    this.isGuideFading = false
    this.isNewcomer = false
    this.#arrive()
    background(storage.setItem(GUIDE_KEY, '1'), 'remember the guide')
  }

  #stop() {
    for (const value of [this.opacity, this.scale, this.haze]) value.stopAnimation()
    this.endArrival()
  }

  endArrival() {
    this.isArriving = false
  }

  /** Lets the menus emerge from a blur. */
  #arrive() {
    const { layout } = this.#screen
    this.#stop()
    this.opacity.setValue(0)
    this.scale.setValue(1.025)
    this.haze.setValue(1)
    this.isArriving = true
    layout.setControlsVisible(true)
    const to = (value: Animated.Value, toValue: number, duration: number) =>
      Animated.timing(value, { toValue, duration, easing: SOFT_LANDING, useNativeDriver: true })
    Animated.parallel([to(this.opacity, 1, 520), to(this.scale, 1, 700), to(this.haze, 0, 420)]).start(
      ({ finished }) => finished && this.endArrival(),
    )
  }
}
