import dayjs from 'dayjs'
import { AsyncLock } from '../core/AsyncLock'
import { addLogSink, type Facts } from '../core/log'
import { exportFile } from '../native/exportFile'
import { type Files, files } from '../native/files'
import { isIOS } from '../native/platform'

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

/**
 * What the app logs, in a file of the day that people can send when the chat went wrong. Only today's file is kept.
 * A line that can't be written is lost; nobody waits for it.
 */
export class DayLog {
  readonly #files: Files
  readonly #folder: string
  /** One after the other, so that lines stay in order and no clean-up comes between. */
  readonly #lock = new AsyncLock()
  /** Lines that the next write takes along. */
  #lines: string[] = []
  #preparedDay = ''
  #stop?: () => void

  constructor(place: Files) {
    this.#files = place
    this.#folder = `${place.documents}/chat_logs`
  }

  /** From now on the app's log lines go to the file too. Resolves with its path. */
  prepare(): Promise<string | undefined> {
    this.#stop ??= addLogSink((level, tag, message, facts) => {
      const time = dayjs().format('YYYY-MM-DD HH:mm:ss.SSS')
      this.#write(`[${time}] [${level.toUpperCase()}] [${tag}] ${message}${factsText(facts)}\n`)
    })
    return this.#run(() => this.#todaysFile())
  }

  /** Opens the sheet in which people choose where to save today's file. Fails with words for them. */
  async exportTodayLog(): Promise<void> {
    const path = await this.prepare()
    if (!path || !(await this.#files.stat(path))) throw new Error('日志文件不存在')
    if (!isIOS) throw new Error('导出日志暂仅支持 iOS')
    if (!exportFile) throw new Error('当前版本暂不支持导出日志')
    await exportFile(path, `chat-log-${dayjs().format('YYYY-MM-DD')}.log`)
  }

  #write(line: string) {
    this.#lines.push(line)
    if (this.#lines.length > 1) return
    this.#run(async () => {
      const lines = this.#lines.splice(0).join('')
      await this.#files.append(await this.#todaysFile(), lines)
    })
  }

  #run = <Result>(step: () => Promise<Result>): Promise<Result | undefined> =>
    this.#lock.synchronized(step).catch(() => undefined)

  async #todaysFile(): Promise<string> {
    const day = dayjs().format('YYYY-MM-DD')
    const name = `chat_${day}.log`
    const path = `${this.#folder}/${name}`
    if (day === this.#preparedDay) return path
    const old = (await this.#files.list(this.#folder)).filter(file => file.name !== name)
    await Promise.allSettled(old.map(file => this.#files.remove(`${this.#folder}/${file.name}`)))
    this.#preparedDay = day
    await this.#files.append(path, '')
    return path
  }
}

export const ChatLog = new DayLog(files)
