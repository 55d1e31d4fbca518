import { useSyncExternalStore } from 'react'
import Dimensions from './Dimensions'

const listen = (tell: () => void) => Dimensions.addEventListener('change', tell).remove

/** react-native-web's hook stops listening in a way that phones no longer know. */
export default () => useSyncExternalStore(listen, () => Dimensions.get('window'))
