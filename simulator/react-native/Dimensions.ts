import type { ScaledSize } from 'react-native'
import { Emitter } from '../../src/core/Emitter'

type Sizes = { window: ScaledSize; screen: ScaledSize }

/** "screen" equals "window": the real screen is the computer's. */
const measure = (): ScaledSize =>
  typeof document === 'undefined'
    ? { width: 390, height: 844, scale: 3, fontScale: 1 }
    : { width: innerWidth, height: innerHeight, scale: devicePixelRatio, fontScale: 1 }

const events = new Emitter<{ change: [Sizes] }>()

let size = measure()
if (typeof document !== 'undefined')
  window.addEventListener('resize', () => {
    size = measure()
    events.emit('change', { window: size, screen: size })
  })

export default {
  get: (_name: keyof Sizes) => size,
  addEventListener: (name: 'change', listener: (sizes: Sizes) => void) => ({
    remove: events.on(name, listener),
  }),
}
