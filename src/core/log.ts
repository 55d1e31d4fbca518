/** Facts that may stand in a log: ids, counts and codes. Never what people write or say, names or tokens. */
export type Facts = Record<string, unknown>

interface Log {
  info(message: string, facts?: Facts): void
  warn(message: string, facts?: Facts): void
  error(message: string, facts?: Facts): void
}

type Level = keyof Log

/** Where lines go besides the console; the chat log file of the day takes its part here. */
const sinks = new Set<(level: Level, tag: string, message: string, facts?: Facts) => void>()

export function addLogSink(sink: (level: Level, tag: string, message: string, facts?: Facts) => void) {
  sinks.add(sink)
  return () => void sinks.delete(sink)
}

/** One named logger a file: `[Router] screen not registered {name: …}`. */
export function createLog(tag: string): Log {
  const write = (level: Level) => (message: string, facts?: Facts) => {
    if (facts) console[level](`[${tag}] ${message}`, facts)
    else console[level](`[${tag}] ${message}`)
    for (const sink of sinks) sink(level, tag, message, facts)
  }
  return { info: write('info'), warn: write('warn'), error: write('error') }
}

/** An id that may be logged: its last four characters. */
export const shortId = (id: unknown): string => `…${String(id ?? '').slice(-4)}`
