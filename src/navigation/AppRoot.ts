import { AppConfig } from '../config/AppConfig'
import { Colors } from '../look/Colors'
import { appStack } from './appStack'
import { OrientationPolicy } from './OrientationPolicy'
import { PageRegistrar } from './PageRegistrar'
import type { PageOptions } from './toolkit/PageOptions'

/** Default options of every screen. */
const { navBarBackgroundColor, navBarTextColor, screenBackgroundColor } = Colors.navBarColors
const DEFAULT_OPTIONS: PageOptions = {
  topBar: { background: { color: navBarBackgroundColor }, title: { color: navBarTextColor } },
  layout: { orientation: ['portrait', 'landscape'], componentBackgroundColor: screenBackgroundColor },
}

/** Sets the home screen as the root of the app, and calls the functions that wait for it. */
class HomeRoot {
  #handlers = new Set<() => void>()

  /** `handler` runs whenever the root was set, not only the first time. */
  registerTabFinishSetupHandler = (handler: () => void) => void this.#handlers.add(handler)

  /**
   * Sets the root: at the start, and whenever all open screens have to close. Resolves once the home screen is shown.
   */
  async initTab() {
    await PageRegistrar.load('ChatPage')
    const orientation = OrientationPolicy.prepareRootOrientation('ChatPage')
    appStack.setDefaultOptions(DEFAULT_OPTIONS)
    await appStack.setRoot(AppConfig.MIRVANE_TAB_COMPONENT_ID, {
      name: 'ChatPage',
      options: { layout: { orientation } },
    })
    for (const handler of this.#handlers) handler()
  }
}

export const AppRoot = new HomeRoot()
