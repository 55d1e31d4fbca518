import { isProgrammerError } from './isProgrammerError'

/** Fields of a log line: ids, counts and codes only. Never names, tokens, or what people write or say. */
export type Facts = Record<string, unknown>

interface Log {
  info(message: string, facts?: Facts): void
  warn(message: string, facts?: Facts): void
  error(message: string, facts?: Facts): void
  /**
   * Also reports the error to the app's developers, as all levels do with errors of the engine (`isProgrammerError`).
   * For code that can only fail through a mistake in the app.
   */
  fault(message: string, facts: Facts & { error: unknown }): void
}

type Level = Exclude<keyof Log, 'fault'>
type Sink = (level: Level, line: string) => void

/** Further targets besides the console, such as the day's chat log file. */
const sinks = new Set<Sink>()

export function addLogSink(sink: Sink) {
  sinks.add(sink)
  return () => void sinks.delete(sink)
}

type FaultSink = (error: unknown, line: string) => void
const faultSinks = new Set<FaultSink>()

/** The sink also gets the log line without the error, which leads to the place that caught it. */
export function addFaultSink(sink: FaultSink) {
  faultSinks.add(sink)
  return () => void faultSinks.delete(sink)
}

/** `JSON.stringify` turns an error into "{}", so its stack is written instead, followed by its cause. */
function readable(_field: string, value: unknown) {
  if (!(value instanceof Error)) return value
  const words = value.stack ?? `${value.name}: ${value.message}`
  return value.cause ? [words, value.cause] : words
}

function factsText(facts: Facts | undefined): string {
  if (!facts) return ''
  try {
    return ` ${JSON.stringify(facts, readable)}`
  } catch {
    return ` ${Object.keys(facts)}`
  }
}

/**
 * Development builds log the objects themselves, so that the console can expand them. Release builds log the
 * same text as the log file: other apps may read a phone's console, and an error may quote the server on a
 * user.
 */
const isForDevelopers = typeof __DEV__ === 'undefined' || __DEV__

/** One logger per file; `tag` opens each line: `[Router] screen not registered {name: …}`. */
export function createLog(tag: string): Log {
  const write = (level: Level) => (message: string, facts?: Facts) => {
    const line = `[${tag}] ${message}${factsText(facts)}`
    if (facts && isForDevelopers) console[level](`[${tag}] ${message}`, facts)
    else console[level](line)
    for (const sink of sinks) sink(level, line)
  }
  const fault = (message: string, facts: Facts) => {
    write('error')(message, facts)
    const { error, ...others } = facts
    const line = `[${tag}] ${message}${Object.keys(others).length ? factsText(others) : ''}`
    for (const sink of faultSinks) sink(error, line)
  }
  /** A mistake in the app's own code is always reported, however well the app can go on. */
  const orFault = (level: Level) => (message: string, facts?: Facts) =>
    facts && isProgrammerError(facts.error) ? fault(message, facts) : write(level)(message, facts)
  return {
    info: orFault('info'),
    warn: orFault('warn'),
    error: orFault('error'),
    fault,
  }
}

/** The last four characters: full ids don't belong in logs. */
export const shortId = (id: unknown): string => `…${String(id ?? '').slice(-4)}`
