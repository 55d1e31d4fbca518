import { Observer } from 'mobx-react-lite'
import { Component, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { background } from '../core/background'
import { getLayoutScaleWidth, refreshLayoutScale } from '../look/LayoutScale'
import { Res } from '../look/Res'
import { safeArea } from '../native/safeArea'
import { Router } from './Router'
import type { PageOptions } from './toolkit/PageOptions'
import { RetainedStore } from './toolkit/RetainedStore'
import type { Guard, ScreenInstance } from './toolkit/StackedScreen'

/** What a screen calls of its stores. */
interface Store {
  start?(): () => void
  /** The screen appears, for the first time or again. */
  appeared?(): void
  /** The screen appears again: something may have changed on the screens that were over it. */
  reappeared?(): void
  /** The screen closes or another one covers it. */
  disappeared?(): void
  /** For screens with input; see `components/dialogs/LeaveGuard.ts`. */
  readonly leaveGuard?: Guard
}

/**
 * Base class of all screens. A screen renders in `_render`, which runs again when an observable changes that it has
 * read. Overrides of other methods have to call the one of this class.
 */
export abstract class basePage<Props = object>
  extends Component<Props & { componentId: string; kept?: RetainedStore }>
  implements ScreenInstance
{
  /** Name under which the screen is registered. */
  static pageName = 'basePage'
  static options: PageOptions | ((props: never) => PageOptions) = {
    topBar: { leftButtons: [{ id: 'back', icon: Res.icon.back }] },
  }

  readonly #stores: Store[] = []
  readonly #starts: (() => (() => void) | undefined)[] = []
  #ends: ((() => void) | undefined)[] = []

  abstract _render(): ReactNode

  /** Starts a store when the screen is mounted, and ends it when the screen is unmounted. */
  protected attachStore<Own extends Store>(store: Own): Own {
    this.#stores.push(store)
    this.#starts.push(() => store.start?.())
    return store
  }

  /**
   * Like `attachStore`, for one store that lives until the screen closes, also if Android closes and opens all views anew
   * meanwhile: a screen over this one may hand it something.
   */
  protected retainStore<Own extends Store>(make: () => Own): Own {
    const { kept = new RetainedStore() } = this.props
    const store = kept.getOrCreate(this.constructor, make)
    this.#stores.push(store)
    this.#starts.push(kept.start)
    return store
  }

  /** For anything else that runs while the screen is open. Returns the function that ends it. */
  start?(): () => void

  override componentDidMount() {
    this.#ends = [...this.#starts.map(start => start()), this.start?.()]
  }
  override componentWillUnmount() {
    for (const end of this.#ends.splice(0).reverse()) end?.()
  }
  componentDidAppear() {
    for (const store of this.#stores) store.appeared?.()
  }
  componentDidReappear() {
    for (const store of this.#stores) store.reappeared?.()
  }
  componentDidDisappear() {
    for (const store of this.#stores) store.disappeared?.()
  }

  /**
   * The guard of a store with input: it saves or asks before the screen closes, also when a link leads to the home
   * screen.
   */
  get leaveGuard(): Guard | undefined {
    return this.#stores.find(({ leaveGuard }) => leaveGuard)?.leaveGuard
  }

  /**
   * Called by the title bar, the back key and the swipe to go back. To be overridden only by screens that lead
   * elsewhere than back; they close by `handlerBack`.
   */
  leave(): void {
    if (this.leaveGuard?.isGuarded) background(this.#ask(this.leaveGuard), 'leaving a screen')
    else this.handlerBack()
  }

  async #ask(leaveGuard: Guard) {
    if (await leaveGuard.mayLeave()) this.handlerBack()
  }

  /**
   * False while the screen can close without asking: iPhones then allow the swipe to go back. A screen that overrides
   * `leave` counts as guarded, unless it overrides this, too. Everything that this reads has to be observable.
   */
  get isGuarded(): boolean {
    return this.leave !== basePage.prototype.leave || this.leaveGuard?.isGuarded === true
  }

  /**
   * Handles the back key; true keeps it from closing the screen. To be overridden if the key does something else than
   * the title bar.
   */
  hardwareBackPress(): boolean {
    if (!this.isGuarded) return false
    this.leave()
    return true
  }

  /** Handles a button of the top bar. */
  navigationButtonPressed({ buttonId }: { buttonId: string }) {
    if (buttonId === 'back') this.leave()
  }

  handlerBack = () => Router.closeScreen(this.props.componentId)

  getNavigationStatusBarHeight = () => safeArea.getInsets().top

  override render() {
    return (
      <View style={styles.fill} onLayout={() => refreshLayoutScale()}>
        <Observer>
          {() => {
            // Read here, because every length in a layout depends on it.
            getLayoutScaleWidth()
            return <>{this._render()}</>
          }}
        </Observer>
      </View>
    )
  }
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
