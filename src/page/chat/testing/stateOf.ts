/** Returns all that a store and its parts hold, by path. Private fields can't be seen. */
export function stateOf(store: object): Record<string, unknown> {
  const state: Record<string, unknown> = {}
  const look = (value: unknown, path: string) => {
    if (typeof value === 'function') return
    if (typeof value !== 'object' || value === null) {
      state[path] = value
      return
    }
    const entries =
      'entries' in value ? [...(value as Map<unknown, unknown>).entries()] : Object.entries(value)
    for (const [name, part] of entries) look(part, `${path}.${name}`)
  }
  look(store, 'home')
  return state
}
