import type { ScreenTable } from './navigation/PageRegistrar'
import type { ScreenName } from './navigation/Screens'

/** Every screen that is built, by its registered name. Its code runs when it is first opened. */
export const screens: ScreenTable & Partial<Record<ScreenName, unknown>> = {
  ChatPage: () => require('./page/chat/ChatPage').ChatPage,
}

/** Dialogs that open from anywhere, through `Router.runCommonModalAction` or their own `push`. */
export const modals: ScreenTable = {}
