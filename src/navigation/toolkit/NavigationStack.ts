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
  /** The phone can draw the stack; after a reload of the script it comes again. */
  launched: []
  appeared: [ScreenEvent]
  disappeared: [ScreenEvent]
}

/** The root with the screens that were opened from there, or a modal with its own. */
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
 * The screens of the app: one stack from the root screen upwards, and modals over it, each with a stack of its own.
 * Commands name a component by its id; each resolves once the screens have come to rest, and rejects when it can't be
 * done.
 */
export class NavigationStack {
  readonly events = new Emitter<NavigationEvents>()
  /** The root's screens first, then those of each modal. */
  branches: readonly Branch[] = []
  /** Whether the latest change moves or just happens. */
  isAnimated = false
  #defaults: PageOptions = {}
  #find: (name: string) => ScreenClass | undefined
  #count = 0
  /** The screen that was last said to be in view. */
  #shown?: StackedScreen
  /** How often people have come to another screen; dialogs don't count. */
  #moves = 0
  #waiting: (() => void)[] = []

  /** `find` knows the class of every screen by its name. */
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

  /** From the root upwards, modals last. */
  get screens(): StackedScreen[] {
    return this.branches.flatMap(branch => branch.screens)
  }

  /** What people have before them: a dialog that is on its way out doesn't count. */
  get front(): StackedScreen | undefined {
    return this.screens.findLast(({ isLeaving }) => !isLeaving)
  }

  /** Nothing lies over this screen: neither another one nor a dialog. */
  isUncovered(id: string): boolean {
    return this.front?.id === id && this.front.frontLayer === undefined
  }

  /** Tells later whether people have stayed on this screen: they saw no other one since. Its own dialogs don't count. */
  sinceOnScreen(): () => boolean {
    const { front } = this
    const moves = this.#moves
    return () => this.front === front && this.#moves === moves
  }

  /** The same, and no new dialog lies over the screen. */
  since(): () => boolean {
    const isOnScreen = this.sinceOnScreen()
    const { front } = this
    const open = new Set(front?.layers.keys())
    const isBare = () =>
      [...(front?.layers ?? [])].every(([key, { isLeaving }]) => isLeaving || open.has(key))
    return () => isOnScreen() && isBare()
  }

  /** People see this screen, perhaps with dialogs over it. */
  isInSight(id: string): boolean {
    return this.#seen?.id === id
  }

  get #seen() {
    return this.screens.findLast(({ isTransparent }) => !isTransparent)
  }

  /** A dialog leaves it to the screen below, unless it says otherwise. */
  get statusBar(): PageOptions['statusBar'] {
    return this.screens.findLast(({ options, isTransparent }) => options.statusBar || !isTransparent)?.options
      .statusBar
  }

  /** Which ways up a screen may have. A dialog leaves it to the screen below. */
  orientationOf(screen: StackedScreen): Orientation[] | undefined {
    return (screen.isTransparent ? this.#seen : screen)?.options.layout?.orientation
  }

  /** What every screen starts from that is opened from now on. */
  setDefaultOptions(options: PageOptions) {
    this.#defaults = options
  }

  /** Replaces everything. */
  async setRoot(id: string, layout: Layout) {
    return this.#change([{ id, screens: [this.#open(layout)] }], false)
  }

  /** Opens a screen on top of the given one's branch, or of the root's if that one has just gone. */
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
   * Takes a screen away, wherever it stands; a modal closes with its only one, and the root stays. Like its sisters it
   * tells whether that changed anything.
   */
  async pop(id: string, isAnimated = true): Promise<boolean> {
    const branch = this.#branchOf(id)
    if (!branch) return false
    if (branch.screens.length > 1 || branch === this.branches[0])
      return this.#keep(branch, (screen, place) => place === 0 || screen.id !== id, isAnimated)
    await this.dismissModal(id)
    return true
  }

  /** Takes the newest screen of the given one's branch away, also one that is still coming. */
  async popTop(from: string, isAnimated = true): Promise<boolean> {
    const top = this.#branchOf(from)?.screens.at(-1)
    return top ? this.pop(top.id, isAnimated) : false
  }

  /**
   * Whether everything that lies over this screen may go. Where something would be lost its screen comes to the front and
   * asks; one that closes itself meanwhile has nothing to ask any more.
   */
  async mayReturnTo(id: string, isAnimated = true): Promise<boolean> {
    for (;;) {
      const screens = this.#branchOf(id)?.screens ?? []
      const last = screens.findIndex(screen => screen.id === id)
      const guarded = screens.findLast(({ wayOut }, place) => place > last && wayOut?.isGuarded)
      if (!guarded) return true
      await this.popTo(guarded.id, isAnimated)
      const isGone = when(() => !this.screen(guarded.id)).then(() => true)
      if (!(await Promise.race([guarded.wayOut!.mayLeave(), isGone]))) return false
    }
  }

  async popTo(id: string, isAnimated = true): Promise<boolean> {
    const branch = this.#branchOf(id)
    const last = branch?.screens.findIndex(screen => screen.id === id) ?? -1
    return branch && last >= 0 ? this.#keep(branch, (_screen, place) => place <= last, isAnimated) : false
  }

  /** The first screen of the given one's branch. */
  rootOf(id: string): string | undefined {
    return (this.#branchOf(id) ?? this.branches[0])?.screens[0]?.id
  }

  async showModal(layout: Layout) {
    const screen = this.#open(layout)
    // A second one of the same id takes the place of the first.
    const others = this.branches.filter(branch => branch.id !== screen.id)
    const isAnimated = screen.options.animations?.showModal?.enabled !== false
    return this.#change([...others, { id: screen.id, screens: [screen] }], isAnimated)
  }

  /** A modal that has gone already is no failure. */
  async dismissModal(id: string) {
    const branch = this.#branchOf(id)
    if (!branch || branch === this.branches[0]) return
    const isAnimated = branch.screens[0]!.options.animations?.dismissModal?.enabled !== false
    return this.#change(
      this.branches.filter(other => other !== branch),
      isAnimated,
    )
  }

  /** Changes how a shown screen is shown; nothing happens to one that has gone. */
  mergeOptions(id: string, options: PageOptions) {
    this.screen(id)?.merge(options)
  }

  screen(id: string): StackedScreen | undefined {
    return this.screens.find(screen => screen.id === id)
  }

  /**
   * The back key: the front screen's layers come first, then the screen itself, then the stack goes back or the modal
   * closes. False when nothing is left to go back to.
   */
  back = (): boolean => {
    const screen = this.front
    if (!screen) return false
    if (screen.takesBack() || (isIOS && screen.options.popGesture === false)) return true
    if (screen === this.screens[0]) return false
    background(this.pop(screen.id), 'going back')
    return true
  }

  /** A finger has moved the screen away already. */
  swipedAway = (id: string) => background(this.pop(id, false), 'going back')

  /** A finger has tried that with a guarded screen. */
  swipeRefused = (id: string) => this.screen(id)?.instance?.leave?.()

  /** The view has drawn a change with this screen on top, and nothing moves any more. */
  atRest = (drawn: string | undefined) => {
    const top = this.screens.at(-1)
    // A newer change is on its way to the view.
    if (top?.id !== drawn) return
    if (top !== this.#shown) {
      this.#leave()
      this.#shown = top
      if (top) {
        this.events.emit('appeared', eventOf(top))
        top.instance?.componentDidAppear?.()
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
    // Before the change: a screen hears that it disappears while it is still mounted.
    if (isGone) this.#leave()
    const seen = this.#seen
    runInAction(() => {
      this.isAnimated = isAnimated
      this.branches = branches
    })
    if (this.#seen !== seen) this.#moves++
    return new Promise(resolve => this.#waiting.push(resolve))
  }

  #leave() {
    const screen = this.#shown
    this.#shown = undefined
    if (!screen) return
    this.events.emit('disappeared', eventOf(screen))
    screen.instance?.componentDidDisappear?.()
  }
}
