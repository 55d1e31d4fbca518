import { Observer } from 'mobx-react-lite'
import { Component, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { background } from '../core/background'
import { getLayoutScaleWidth, refreshLayoutScale } from '../look/LayoutScale'
import { Res } from '../look/Res'
import { safeArea } from '../native/safeArea'
import { Router } from './Router'
import type { PageOptions } from './toolkit/PageOptions'
import type { Guard, ScreenInstance } from './toolkit/StackedScreen'

interface Store {
  start?(): () => void
  /** Where people write: `components/dialogs/WayOut.ts`. */
  readonly wayOut?: Guard
}

/**
 * What every screen derives from. A screen draws in `_render`, which runs again whenever something changes that it read;
 * who overrides another method calls this one's too.
 */
export abstract class basePage<Props = object>
  extends Component<Props & { componentId: string }>
  implements ScreenInstance
{
  /** The registered name. */
  static pageName = 'basePage'
  static options: PageOptions | ((props: never) => PageOptions) = {
    topBar: { leftButtons: [{ id: 'back', icon: Res.icon.back }] },
  }

  readonly #stores: Store[] = []
  #ends: ((() => void) | undefined)[] = []
  #hasAppeared = false

  /** The screen's content. */
  abstract _render(): ReactNode

  /** Starts a store as soon as the screen is there, and ends it with the screen. */
  protected runs<Own extends Store>(store: Own): Own {
    this.#stores.push(store)
    return store
  }

  /** Begins what else the screen does while it is open, and returns what ends that. */
  start?(): () => void

  override componentDidMount() {
    this.#ends = [...this.#stores.map(store => store.start?.()), this.start?.()]
  }
  override componentWillUnmount() {
    for (const end of this.#ends.splice(0).reverse()) end?.()
  }
  /** The screen has come into view, for the first time or again. */
  componentDidAppear() {
    if (this.#hasAppeared) this.componentDidReappear()
    this.#hasAppeared = true
  }
  /** What lay over it has gone: something may have changed there. */
  componentDidReappear() {}
  /** The screen has left the view: another one lies over it, or it closes. */
  componentDidDisappear() {}

  /** The store's, where people write: it saves or asks before the screen closes, also when a link leads home. */
  get wayOut(): Guard | undefined {
    return this.#stores.find(({ wayOut }) => wayOut)?.wayOut
  }

  /**
   * The title bar, the back key and the swipe all lead here. Only a screen that leads elsewhere than back overrides it,
   * and closes itself by `handlerBack`.
   */
  leave(): void {
    if (this.wayOut?.isGuarded) background(this.#ask(this.wayOut), 'leaving a screen')
    else this.handlerBack()
  }

  async #ask(wayOut: Guard) {
    if (await wayOut.mayLeave()) this.handlerBack()
  }

  /**
   * False while the screen can simply be closed: an iPhone's finger may then pull it away. A screen that overrides `leave`
   * counts as guarded, unless it overrides this, too. What this reads has to be observable.
   */
  get isGuarded(): boolean {
    return this.leave !== basePage.prototype.leave || this.wayOut?.isGuarded === true
  }

  /** For a back key that does something else than the title bar; true keeps it from closing the screen. */
  hardwareBackPress(): boolean {
    if (!this.isGuarded) return false
    this.leave()
    return true
  }

  /** A button of the top bar. */
  navigationButtonPressed({ buttonId }: { buttonId: string }) {
    if (buttonId === 'back') this.leave()
  }

  /** Closes the screen. */
  handlerBack = () => Router.closeScreen(this.props.componentId)

  getNavigationStatusBarHeight = () => safeArea.getInsets().top

  override render() {
    return (
      <View style={styles.fill} onLayout={() => refreshLayoutScale()}>
        <Observer>
          {() => {
            // Every length in a layout hangs on it.
            getLayoutScaleWidth()
            return <>{this._render()}</>
          }}
        </Observer>
      </View>
    )
  }
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
