import { useSyncExternalStore } from 'react'
import Dimensions from './Dimensions'

const listen = (tell: () => void) => Dimensions.addEventListener('change', tell).remove

/** react-native-web's hook unsubscribes with a function that React Native has removed. */
export default () => useSyncExternalStore(listen, () => Dimensions.get('window'))
