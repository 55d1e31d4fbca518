import { AppConfig } from '../config/AppConfig'
import { Colors } from '../look/Colors'
import { appStack } from './appStack'
import { OrientationPolicy } from './OrientationPolicy'
import { PageRegistrar } from './PageRegistrar'
import type { PageOptions } from './toolkit/PageOptions'

/** What every screen starts from. */
const { navBarBackgroundColor, navBarTextColor, screenBackgroundColor } = Colors.navBarColors
const DEFAULT_OPTIONS: PageOptions = {
  topBar: { background: { color: navBarBackgroundColor }, title: { color: navBarTextColor } },
  layout: { orientation: ['portrait', 'landscape'], componentBackgroundColor: screenBackgroundColor },
}

/** Sets the home screen as the root of everything, and tells who waits for that. */
class HomeRoot {
  #handlers = new Set<() => void>()

  /** Runs after every root that is set, not only the first. */
  registerTabFinishSetupHandler = (handler: () => void) => void this.#handlers.add(handler)

  /** At the start, and again when everything that is open has to go. Resolves once the screen stands. */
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
