import type { ImageURISource } from 'react-native'
import { isIOS } from '../platform'

/** Name of the iOS launch screen's picture in the host; Android has none. */
export const launchPicture: ImageURISource | null = isIOS ? { uri: 'LaunchBackgroundGlobal' } : null
