import { computed, makeObservable, observableRef, runInAction, when } from 'mobx'
import { background } from '../../core/background'
import { Emitter } from '../../core/Emitter'
import { isIOS } from '../../native/platform'
import type { Orientation, PageOptions } from './PageOptions'
import { type Layout, type ScreenClass, StackedScreen } from './StackedScreen'

interface ScreenEvent {
  componentId: string
  componentName: string
  passProps?: object
}

type NavigationEvents = {
  /** The phone can draw the stack. Emitted again after a reload of the script. */
  launched: []
  appeared: [ScreenEvent]
  disappeared: [ScreenEvent]
}

/** The root with the screens that were opened over it, or a modal with its own. */
interface Branch {
  readonly id: string
  readonly screens: readonly StackedScreen[]
}

const eventOf = ({ id, name, passProps }: StackedScreen): ScreenEvent => ({
  componentId: id,
  componentName: name,
  passProps,
})

/**
 * The screens of the app: a stack on the root screen, and modals over it, each with a stack of its own. Commands
 * identify a component by its id. They resolve once the transition has ended, and reject if they can't be carried out.
 */
export class NavigationStack {
  readonly events = new Emitter<NavigationEvents>()
  /** The root's branch, then that of each modal. */
  branches: readonly Branch[] = []
  /** Whether the latest change is animated. */
  isAnimated = false
  #defaults: PageOptions = {}
  #find: (name: string) => ScreenClass | undefined
  #count = 0
  /** The screen that was last reported as visible. */
  #shown?: StackedScreen
  /** Counts how often the visible screen has changed; dialogs don't count. */
  #moves = 0
  #waiting: (() => void)[] = []

  /** `find` returns the class of a screen by its name. */
  constructor(find: (name: string) => ScreenClass | undefined) {
    this.#find = find
    makeObservable(this, {
      branches: observableRef,
      isAnimated: observableRef,
      screens: computed,
      front: computed,
      statusBar: computed,
    })
  }

  /** From the root to the top, modals last. */
  get screens(): StackedScreen[] {
    return this.branches.flatMap(branch => branch.screens)
  }

  get hasModal(): boolean {
    return this.branches.length > 1
  }

  /** The screen that gets the user's touches. A dialog that is closing doesn't count. */
  get front(): StackedScreen | undefined {
    return this.screens.findLast(({ isLeaving }) => !isLeaving)
  }

  /** Whether nothing covers this screen, neither another one nor a dialog. */
  isUncovered(id: string): boolean {
    return this.front?.id === id && this.front.frontLayer === undefined
  }

  /**
   * Returns a function that tells later whether the user has stayed on the current screen. The screen's own dialogs
   * don't count.
   */
  sinceOnScreen(): () => boolean {
    const { front } = this
    const moves = this.#moves
    return () => this.front === front && this.#moves === moves
  }

  /** Like `sinceOnScreen`, but a new dialog over the screen counts, too. */
  since(): () => boolean {
    const isOnScreen = this.sinceOnScreen()
    const { front } = this
    const open = new Set(front?.layers.keys())
    const isBare = () =>
      [...(front?.layers ?? [])].every(([key, { isLeaving }]) => isLeaving || open.has(key))
    return () => isOnScreen() && isBare()
  }

  /** Whether the user sees this screen, perhaps with dialogs over it. */
  isInSight(id: string): boolean {
    return this.#seen?.id === id
  }

  get #seen() {
    return this.screens.findLast(({ isTransparent }) => !isTransparent)
  }

  /** Options of the status bar, from the top screen. A dialog only counts if it has its own. */
  get statusBar(): PageOptions['statusBar'] {
    return this.screens.findLast(({ options, isTransparent }) => options.statusBar || !isTransparent)?.options
      .statusBar
  }

  /** Returns the orientations that a screen may have. A dialog has those of the screen beneath it. */
  orientationOf(screen: StackedScreen): Orientation[] | undefined {
    return (screen.isTransparent ? this.#seen : screen)?.options.layout?.orientation
  }

  /** Sets the default options for all screens that are opened from now on. */
  setDefaultOptions(options: PageOptions) {
    this.#defaults = options
  }

  /** Replaces all open screens by a new root. */
  async setRoot(id: string, layout: Layout) {
    return this.#change([{ id, screens: [this.#open(layout)] }], false)
  }

  /** Opens a screen on top of the given one's branch, or of the root's if that branch has just closed. */
  async push(from: string, layout: Layout) {
    const branch = this.#branchOf(from) ?? this.branches[0]
    if (!branch) throw new Error('There is no root to push onto')
    const screen = this.#open(layout)
    return this.#replace(
      branch,
      [...branch.screens, screen],
      screen.options.animations?.push?.enabled !== false,
    )
  }

  /**
   * Closes a screen, wherever it is in its branch. A modal closes with its only screen, and the root screen stays. Like
   * `popTop` and `popTo`, this resolves with whether anything has changed.
   */
  async pop(id: string, isAnimated = true): Promise<boolean> {
    const branch = this.#branchOf(id)
    if (!branch) return false
    if (branch.screens.length > 1 || branch === this.branches[0])
      return this.#keep(branch, (screen, place) => place === 0 || screen.id !== id, isAnimated)
    await this.dismissModal(id)
    return true
  }

  /** Closes the top screen of the given one's branch, even if that is still opening. */
  async popTop(from: string, isAnimated = true): Promise<boolean> {
    const top = this.#branchOf(from)?.screens.at(-1)
    return top ? this.pop(top.id, isAnimated) : false
  }

  /**
   * Resolves with whether all screens over this one may close. If one has unsaved input, it comes to the front and
   * asks; if it closes by itself meanwhile, there is nothing left to ask.
   */
  async mayReturnTo(id: string, isAnimated = true): Promise<boolean> {
    for (;;) {
      const screens = this.#branchOf(id)?.screens ?? []
      const last = screens.findIndex(screen => screen.id === id)
      const guarded = screens.findLast(({ leaveGuard }, place) => place > last && leaveGuard?.isGuarded)
      if (!guarded) return true
      await this.popTo(guarded.id, isAnimated)
      const isGone = when(() => !this.screen(guarded.id)).then(() => true)
      if (!(await Promise.race([guarded.leaveGuard!.mayLeave(), isGone]))) return false
    }
  }

  async popTo(id: string, isAnimated = true): Promise<boolean> {
    const branch = this.#branchOf(id)
    const last = branch?.screens.findIndex(screen => screen.id === id) ?? -1
    return branch && last >= 0 ? this.#keep(branch, (_screen, place) => place <= last, isAnimated) : false
  }

  /** Returns the first screen of the given one's branch. */
  rootOf(id: string): string | undefined {
    return (this.#branchOf(id) ?? this.branches[0])?.screens[0]?.id
  }

  async showModal(layout: Layout) {
    const screen = this.#open(layout)
    // Replaces an open modal with the same id.
    const others = this.branches.filter(branch => branch.id !== screen.id)
    const isAnimated = screen.options.animations?.showModal?.enabled !== false
    return this.#change([...others, { id: screen.id, screens: [screen] }], isAnimated)
  }

  /** Does nothing if the modal has closed already. */
  async dismissModal(id: string) {
    const branch = this.#branchOf(id)
    if (!branch || branch === this.branches[0]) return
    const isAnimated = branch.screens[0]!.options.animations?.dismissModal?.enabled !== false
    return this.#change(
      this.branches.filter(other => other !== branch),
      isAnimated,
    )
  }

  /** Changes the options of an open screen. Does nothing if it has closed already. */
  mergeOptions(id: string, options: PageOptions) {
    this.screen(id)?.merge(options)
  }

  screen(id: string): StackedScreen | undefined {
    return this.screens.find(screen => screen.id === id)
  }

  /**
   * Handles the back key. First the front screen's layers can take it, then the screen itself; otherwise the stack goes
   * back, or the modal closes. False if there is nothing to go back to.
   */
  back = (): boolean => {
    const screen = this.front
    if (!screen) return false
    if (screen.takesBack() || (isIOS && screen.options.popGesture === false)) return true
    if (screen === this.screens[0]) return false
    background(this.pop(screen.id), 'going back')
    return true
  }

  /** Called when the user has swiped the screen away. */
  swipedAway = (id: string) => background(this.pop(id, false), 'going back')

  /** Called when the user has tried to swipe away a guarded screen. */
  swipeRefused = (id: string) => this.screen(id)?.instance?.leave?.()

  /** Called when the view has drawn a change with this screen on top, and its animation has ended. */
  atRest = (drawn: string | undefined) => {
    const top = this.screens.at(-1)
    // The view has yet to draw a newer change, and will call this again.
    if (top?.id !== drawn) return
    if (top !== this.#shown) {
      this.#leave()
      this.#shown = top
      if (top) {
        const wasCovered = top.isShown === false
        top.isShown = true
        this.events.emit('appeared', eventOf(top))
        top.instance?.componentDidAppear?.()
        if (wasCovered) top.instance?.componentDidReappear?.()
      }
    }
    for (const arrive of this.#waiting.splice(0)) arrive()
  }

  #open(layout: Layout): StackedScreen {
    const component = this.#find(layout.name)
    if (!component) throw new Error(`There is no screen ${layout.name}`)
    return new StackedScreen(layout.id ?? `component${++this.#count}`, layout, component, this.#defaults)
  }

  #branchOf(id: string) {
    return this.branches.find(branch => branch.id === id || branch.screens.some(screen => screen.id === id))
  }

  async #keep(
    branch: Branch,
    stays: (screen: StackedScreen, place: number) => boolean,
    isAnimated: boolean,
  ): Promise<boolean> {
    const screens = branch.screens.filter(stays)
    if (screens.length === branch.screens.length) return false
    await this.#replace(branch, screens, isAnimated)
    return true
  }

  #replace(branch: Branch, screens: StackedScreen[], isAnimated: boolean) {
    return this.#change(
      this.branches.map(other => (other === branch ? { ...branch, screens } : other)),
      isAnimated,
    )
  }

  #change(branches: Branch[], isAnimated: boolean): Promise<void> {
    const isGone = !branches.some(branch => branch.screens.includes(this.#shown!))
    // Reported before the change, because the screen has to be mounted when it hears that it disappears.
    if (isGone) this.#leave()
    const seen = this.#seen
    const before = this.screens
    runInAction(() => {
      this.isAnimated = isAnimated
      this.branches = branches
    })
    for (const screen of before) if (!this.screens.includes(screen)) screen.close()
    if (this.#seen !== seen) this.#moves++
    return new Promise(resolve => this.#waiting.push(resolve))
  }

  #leave() {
    const screen = this.#shown
    this.#shown = undefined
    if (!screen) return
    screen.isShown = false
    this.events.emit('disappeared', eventOf(screen))
    screen.instance?.componentDidDisappear?.()
  }
}
