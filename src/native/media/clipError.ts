/** Gives all errors the same form, with a message even if the host has none. */
export function clipError(event: { message?: string; url?: string }, kind: 'play' | 'preload') {
  const message = event.message || (kind === 'play' ? 'SideMaskVideo error' : 'SideMaskVideo preload error')
  return { nativeEvent: { message, url: event.url ?? '', error: { localizedDescription: message } } }
}
