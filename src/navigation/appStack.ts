import { PageRegistrar } from './PageRegistrar'
import { NavigationStack } from './toolkit/NavigationStack'

/** The app's only navigation stack. Screens don't use it directly, but open others through `Router`. */
export const appStack = new NavigationStack(PageRegistrar.classOf)
