import { addLogSink, type Facts } from '../../core/log'
import { type Files, files } from '../../native/files/files'
import { DayFile } from './DayFile'

/** Errors have no fields of their own to show: what they tell is their stack. */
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

/** The name of a file, for log lines: a whole path or address may tell more than it should. */
export const logBasename = (path = ''): string => path.trim().split('?')[0]!.split('/').pop()!

/** What the app logs, in a file of the day that people can send when the chat went wrong. Only today's file is kept. */
export class DayLog {
  readonly #file: DayFile
  #stop?: () => void

  constructor(place: Files) {
    this.#file = new DayFile(place, { folder: 'chat_logs', prefix: 'chat', exportedAs: 'chat-log', days: 1 })
  }

  /** From now on the app's log lines go to the file too. Resolves with its path. */
  prepare(): Promise<string | undefined> {
    this.#stop ??= addLogSink((level, tag, message, facts) =>
      this.#file.write(`[${level.toUpperCase()}] [${tag}] ${message}${factsText(facts)}`),
    )
    return this.#file.prepare()
  }

  async exportTodayLog(): Promise<void> {
    await this.prepare()
    await this.#file.export()
  }
}

export const ChatLog = new DayLog(files)
