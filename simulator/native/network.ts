/*
 * Tells the listener the browser's online state at once and after each change; any connection
 * counts as Wi-Fi.
 */
import type { Network } from '../../src/native/network'

export const network: Network = {
  watch(listener) {
    const tell = () => {
      // Where `onLine` is undefined, the phone counts as online.
      const isConnected = navigator.onLine !== false
      listener({ isConnected, type: isConnected ? 'wifi' : 'none' })
    }
    tell()
    if (typeof window === 'undefined') return () => {}
    window.addEventListener('online', tell)
    window.addEventListener('offline', tell)
    return () => {
      window.removeEventListener('online', tell)
      window.removeEventListener('offline', tell)
    }
  },
}
