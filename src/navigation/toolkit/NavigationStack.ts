import { computed, makeObservable, observableRef, runInAction } from 'mobx'
import { background } from '../../core/background'
import { Emitter } from '../../core/Emitter'
import { isIOS } from '../../native/platform'
import type { PageOptions } from './PageOptions'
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
  #waiting: (() => void)[] = []

  /** `find` knows the class of every screen by its name. */
  constructor(find: (name: string) => ScreenClass | undefined) {
    this.#find = find
    makeObservable(this, {
      branches: observableRef,
      isAnimated: observableRef,
      screens: computed,
      statusBar: computed,
    })
  }

  /** From the root upwards, modals last. */
  get screens(): StackedScreen[] {
    return this.branches.flatMap(branch => branch.screens)
  }

  /** A dialog leaves it to the screen below, unless it says otherwise. */
  get statusBar(): PageOptions['statusBar'] {
    return this.screens.findLast(({ options, isTransparent }) => options.statusBar || !isTransparent)?.options
      .statusBar
  }

  /** What every screen starts from that is opened from now on. */
  setDefaultOptions(options: PageOptions) {
    this.#defaults = options
  }

  /** Replaces everything. */
  async setRoot(id: string, layout: Layout) {
    return this.#change([{ id, screens: [this.#open(layout)] }], false)
  }

  /** Opens a screen over those that stand with the given one; one that has just gone counts for the root. */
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

  async pop(id: string, isAnimated = true) {
    const branch = this.#branchOf(id)
    if (!branch || branch.screens.length < 2) throw new Error('There is nothing to go back to')
    return this.#replace(
      branch,
      branch.screens.filter(screen => screen.id !== id),
      isAnimated,
    )
  }

  async popTo(id: string, isAnimated = true) {
    const branch = this.#branchOf(id)
    if (!branch) throw new Error('There is no such screen')
    const place = branch.screens.findIndex(screen => screen.id === id)
    return this.#replace(branch, branch.screens.slice(0, place + 1), isAnimated)
  }

  async popToRoot(id: string, isAnimated = true) {
    const branch = this.#branchOf(id) ?? this.branches[0]
    if (!branch) throw new Error('There is no root')
    return this.#replace(branch, branch.screens.slice(0, 1), isAnimated)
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
   * The back key: the top screen's layers come first, then the screen itself, then the stack goes back or the modal closes.
   * False when nothing is left to go back to.
   */
  back = (): boolean => {
    const branch = this.branches.at(-1)
    const screen = branch?.screens.at(-1)
    if (!branch || !screen) return false
    if (screen.takesBack() || (isIOS && screen.options.popGesture === false)) return true
    if (branch.screens.length > 1) background(this.pop(screen.id), 'going back')
    else if (branch === this.branches[0]) return false
    else background(this.dismissModal(branch.id), 'closing a modal')
    return true
  }

  /** A finger has moved the screen away already. */
  swipedAway = (id: string) => background(this.pop(id, false), 'going back')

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

  #replace(branch: Branch, screens: StackedScreen[], isAnimated: boolean) {
    return this.#change(
      this.branches.map(other => (other === branch ? { ...branch, screens } : other)),
      isAnimated,
    )
  }

  #change(branches: Branch[], isAnimated: boolean): Promise<void> {
    const isGone = !branches.some(branch => branch.screens.includes(this.#shown!))
    // It hears of it while it is still there.
    if (isGone) this.#leave()
    runInAction(() => {
      this.isAnimated = isAnimated
      this.branches = branches
    })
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
