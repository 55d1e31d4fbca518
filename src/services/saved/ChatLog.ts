import { addLogSink } from '../../core/log'
import { type Files, files } from '../../native/files/files'
import { DayFile } from './DayFile'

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
    this.#stop ??= addLogSink((level, line) => this.#file.write(`[${level.toUpperCase()}] ${line}`))
    return this.#file.prepare()
  }

  async exportTodayLog(): Promise<void> {
    await this.prepare()
    await this.#file.export()
  }
}

export const ChatLog = new DayLog(files)
