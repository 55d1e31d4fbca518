import dayjs from 'dayjs'
import { AsyncLock } from '../../core/AsyncLock'
import type { Files } from '../../native/files/files'
import { isIOS } from '../../native/platform'
import { exportFile } from '../../native/sharing/exportFile'

interface DayFileOptions {
  /** In the app's documents. Must be used for nothing else: other files in it are deleted. */
  folder: string
  /** Prefix of the file names. */
  prefix: string
  /** File name for exports, without the date. */
  exportedAs: string
  /** Number of daily files to keep. */
  days: number
  /** First line of each day, and after each start of the app. */
  heading?(): string
}

/** Appends lines to a file for each day. Failed writes are ignored. */
export class DayFile {
  readonly #files: Files
  readonly #options: DayFileOptions
  readonly #folder: string
  /** Keeps lines in order, and writes apart from deleting old files. */
  readonly #lock = new AsyncLock()
  /** Lines waiting for the next write. */
  #lines: string[] = []
  #preparedDay = ''

  constructor(place: Files, options: DayFileOptions) {
    this.#files = place
    this.#options = options
    this.#folder = `${place.documents}/${options.folder}`
  }

  /** Adds a line with the current time, even if the write is delayed. */
  write(line: string) {
    this.#lines.push(`[${dayjs().format('YYYY-MM-DD HH:mm:ss.SSS')}] ${line}\n`)
    if (this.#lines.length > 1) return
    void this.#run(async () => {
      const lines = this.#lines.splice(0).join('')
      await this.#files.append(await this.#todaysFile(), lines)
    })
  }

  /** Creates today's file if necessary, and resolves with its path. */
  prepare = (): Promise<string | undefined> => this.#run(() => this.#todaysFile())

  /** Resolves with today's lines; empty if there are none. */
  read = (): Promise<string> =>
    this.#lock.synchronized(async () => {
      const path = `${this.#folder}/${this.#name}`
      return (await this.#files.stat(path)) ? this.#files.readText(path) : ''
    })

  /** Lets the user choose where to save today's file. Rejects with a message for the user. */
  async export(): Promise<void> {
    const path = await this.prepare()
    if (!path || !(await this.#files.stat(path))) throw new Error('日志文件不存在')
    if (!isIOS) throw new Error('导出日志暂仅支持 iOS')
    if (!exportFile) throw new Error('当前版本暂不支持导出日志')
    await exportFile(path, `${this.#options.exportedAs}-${dayjs().format('YYYY-MM-DD')}.log`)
  }

  #run = <Result>(step: () => Promise<Result>): Promise<Result | undefined> =>
    this.#lock.synchronized(step).catch(() => undefined)

  get #name() {
    return `${this.#options.prefix}_${dayjs().format('YYYY-MM-DD')}.log`
  }

  async #todaysFile(): Promise<string> {
    const [name, day] = [this.#name, dayjs().format('YYYY-MM-DD')]
    const path = `${this.#folder}/${name}`
    if (day === this.#preparedDay) return path
    const { days, prefix } = this.#options
    const others = (await this.#files.list(this.#folder))
      .map(file => file.name)
      .filter(other => other !== name)
    const isOurs = (other: string) => other.startsWith(`${prefix}_`) && other.endsWith('.log')
    const kept = others
      .filter(isOurs)
      .sort()
      .reverse()
      .slice(0, days - 1)
    const old = others.filter(other => !kept.includes(other))
    await Promise.allSettled(old.map(other => this.#files.remove(`${this.#folder}/${other}`)))
    this.#preparedDay = day
    const { heading } = this.#options
    await this.#files.append(path, heading ? `${heading()}\n` : '')
    return path
  }
}
