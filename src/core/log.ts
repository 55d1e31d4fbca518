/** Facts that may stand in a log: ids, counts and codes. Never what people write or say, names or tokens. */
export type Facts = Record<string, unknown>

interface Log {
  info(message: string, facts?: Facts): void
  warn(message: string, facts?: Facts): void
  error(message: string, facts?: Facts): void
}

type Level = keyof Log
type Sink = (level: Level, line: string) => void

/** Where lines go besides the console; the chat log file of the day takes its part here. */
const sinks = new Set<Sink>()

export function addLogSink(sink: Sink) {
  sinks.add(sink)
  return () => void sinks.delete(sink)
}

/** Errors have no fields of their own to show: what they tell is their stack, or what they make of themselves as JSON. */
const readable = (_field: string, value: unknown) =>
  value instanceof Error ? (value.stack ?? `${value.name}: ${value.message}`) : value

function factsText(facts: Facts | undefined): string {
  if (!facts) return ''
  try {
    return ` ${JSON.stringify(facts, readable)}`
  } catch {
    return ` ${Object.keys(facts)}`
  }
}

/**
 * Developers get the facts themselves, to open them. A phone keeps its console's lines for others to read, so there an
 * error tells no more than in the file: it may hold what a server said about somebody.
 */
const isForDevelopers = typeof __DEV__ === 'undefined' || __DEV__

/** One named logger a file: `[Router] screen not registered {name: …}`. */
export function createLog(tag: string): Log {
  const write = (level: Level) => (message: string, facts?: Facts) => {
    const line = `[${tag}] ${message}${factsText(facts)}`
    if (facts && isForDevelopers) console[level](`[${tag}] ${message}`, facts)
    else console[level](line)
    for (const sink of sinks) sink(level, line)
  }
  return { info: write('info'), warn: write('warn'), error: write('error') }
}

/** An id that may be logged: its last four characters. */
export const shortId = (id: unknown): string => `…${String(id ?? '').slice(-4)}`
