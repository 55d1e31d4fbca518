import { BackHandler } from 'react-native'
import { isAndroid } from '../platform'
import { restart } from './restart'

/** Ends the app. iOS lets nobody but people do that: there it starts anew. */
export const quit = () => (isAndroid ? BackHandler.exitApp() : restart())
