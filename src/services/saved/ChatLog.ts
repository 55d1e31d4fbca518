import { BaseConfig } from '../../config/BaseConfig'
import { MarketConfig } from '../../config/MarketConfig'
import { addLogSink } from '../../core/log'
import { type Files, files } from '../../native/files/files'
import { OS, systemVersionName } from '../../native/platform'
import { DayFile } from './DayFile'

/** Returns the file name for a log line: a full path or address may contain personal data. */
export const logBasename = (path = ''): string => path.trim().split('?')[0]!.split('/').pop()!

const heading = () => {
  const { appVersion, nativeVersion } = BaseConfig
  return `Version ${appVersion}, host ${nativeVersion}, ${OS} ${systemVersionName}, ${MarketConfig.market}`
}

/**
 * Writes the app's log to a daily file that the user can send after a problem in the chat. Only today's file is kept.
 */
export class DayLog {
  readonly #file: DayFile
  #stop?: () => void

  constructor(place: Files) {
    this.#file = new DayFile(place, {
      folder: 'chat_logs',
      prefix: 'chat',
      exportedAs: 'chat-log',
      days: 1,
      heading,
    })
  }

  /** Starts copying log lines to the file. Resolves with its path. */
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
