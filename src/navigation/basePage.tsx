import { Observer } from 'mobx-react-lite'
import { Component, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { getLayoutScaleWidth, refreshLayoutScale } from '../look/LayoutScale'
import { Res } from '../look/Res'
import { safeArea } from '../native/safeArea'
import { Router } from './Router'
import type { PageOptions } from './toolkit/PageOptions'
import type { ScreenInstance } from './toolkit/StackedScreen'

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

  #end?: () => void
  #hasAppeared = false

  /** The screen's content. */
  abstract _render(): ReactNode

  /** Begins what the screen does while it is open, and returns what ends that. */
  start?(): () => void

  override componentDidMount() {
    this.#end = this.start?.()
  }
  override componentWillUnmount() {
    this.#end?.()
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

  /** The phone's back key, while the screen is in view; true keeps it from closing the screen. */
  hardwareBackPress(): boolean {
    return false
  }

  /** A button of the top bar. */
  navigationButtonPressed({ buttonId }: { buttonId: string }) {
    if (buttonId === 'back') this.handlerBack()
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
