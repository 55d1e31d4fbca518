import type { ImageURISource } from 'react-native'
import { isIOS } from '../platform'

/** What an iPhone shows while the app starts, by its name in the host. Other phones have no such picture. */
export const launchPicture: ImageURISource | null = isIOS ? { uri: 'LaunchBackgroundGlobal' } : null
