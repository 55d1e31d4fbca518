import { BackHandler } from 'react-native'
import { isAndroid } from '../platform'
import { restart } from './restart'

/** Ends the app. iOS doesn't allow that to apps: there the script is restarted. */
export const quit = () => (isAndroid ? BackHandler.exitApp() : restart())
