import { androidVersion, isAndroid } from '../phone/address'

type Choice<T> = { ios?: T; android?: T; native?: T; default?: T }

const OS = isAndroid ? 'android' : 'ios'

/** The simulated system. react-native-web itself still runs as "web". */
const Platform = {
  OS,
  Version: OS === 'android' ? androidVersion : '18.0',
  isPad: false,
  isTV: false,
  isTesting: false,
  constants: { Brand: OS === 'android' ? 'simulator' : '', Fingerprint: 'simulator' },
  select: <T>(choice: Choice<T>) => (OS in choice ? choice[OS] : (choice.native ?? choice.default)),
}
export default Platform
