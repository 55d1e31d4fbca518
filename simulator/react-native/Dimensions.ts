import type { ScaledSize } from 'react-native'
import { Emitter } from '../../src/core/Emitter'

type Sizes = { window: ScaledSize; screen: ScaledSize }

/** The monitor is not the phone's screen: "screen" answers what "window" answers. */
const measure = (): ScaledSize =>
  typeof document === 'undefined'
    ? { width: 390, height: 844, scale: 3, fontScale: 1 }
    : { width: innerWidth, height: innerHeight, scale: devicePixelRatio, fontScale: 1 }

type Listener = (sizes: Sizes) => void

const events = new Emitter<{ change: [Sizes] }>()
const subscriptions = new Map<Listener, () => void>()

let size = measure()
if (typeof document !== 'undefined')
  window.addEventListener('resize', () => {
    size = measure()
    events.emit('change', { window: size, screen: size })
  })

export default {
  get: (_name: keyof Sizes) => size,
  set() {},
  addEventListener(name: 'change', listener: Listener) {
    const remove = events.on(name, listener)
    subscriptions.set(listener, remove)
    return { remove }
  },
  /** The old way, in which react-native-web's own hook stops listening. */
  removeEventListener(_name: 'change', listener: Listener) {
    subscriptions.get(listener)?.()
    subscriptions.delete(listener)
  },
}
