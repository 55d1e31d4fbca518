/** In characters. Android's storage has this limit; that of browsers is lower. */
const ROOM = 6 * 1024 * 1024

/** For Node, and for browsers without storage: lasts until the page closes. */
const memory = new Map<string, string>()
const inMemory = {
  getItem: (key: string) => memory.get(key) ?? null,
  setItem(key: string, value: string) {
    let size = key.length + value.length
    for (const [other, kept] of memory) if (other !== key) size += other.length + kept.length
    if (size > ROOM) throw new Error('database or disk is full (code 13 SQLITE_FULL)')
    memory.set(key, value)
  },
  removeItem: (key: string) => void memory.delete(key),
  keys: () => [...memory.keys()],
}
const inBrowser = {
  getItem: (key: string) => localStorage.getItem(key),
  setItem: (key: string, value: string) => localStorage.setItem(key, value),
  removeItem: (key: string) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage),
}
function mayKeep() {
  try {
    return typeof document !== 'undefined' && localStorage.length >= 0
  } catch {
    return false
  }
}
/** Small values of the simulated phone: those of the app, and those of the system. */
export const localEntries = mayKeep() ? inBrowser : inMemory
