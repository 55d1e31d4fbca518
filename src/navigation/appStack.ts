import { PageRegistrar } from './PageRegistrar'
import { NavigationStack } from './toolkit/NavigationStack'

/** The app's one stack of screens. Screens don't touch it: they open others through `Router`. */
export const appStack = new NavigationStack(PageRegistrar.classOf)
