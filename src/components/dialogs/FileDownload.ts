import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { Latest } from '../../core/Latest'
import { createLog } from '../../core/log'
import type { Files } from '../../native/files/files'

const log = createLog('FileDownload')

/** What the download needs of the phone. */
interface DownloadHost {
  readonly files: Pick<Files, 'caches' | 'download' | 'remove'>
  /** Asks people where the phone wants that, and tells them what a refusal means. */
  maySave(): Promise<boolean>
  /** Puts the file into the phone's gallery and tells people how that went. */
  save(path: string): Promise<void>
}

/** People can't read faster. */
const STEP = 200

/** Brings one file to the phone's gallery, and tells how far it is. */
export class FileDownload {
  /** Bytes that have arrived. */
  written = 0
  /** From 0 to 1; 0 while nobody knows how much will come. */
  part = 0
  readonly #host: DownloadHost
  readonly #current = new Latest()

  constructor(host: DownloadHost) {
    this.#host = host
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /**
   * Replaces a download that is under way. `onArrived` follows once the file is on the phone; the gallery may take
   * longer. After a refusal or a failure nothing follows.
   */
  async start(url: string, onArrived: () => void): Promise<void> {
    const { files, maySave, save } = this.#host
    const path = `${files.caches}/${url.split(/[?#]/)[0]!.split(/[\\/]/).pop()}`
    this.#report(0, 0)
    try {
      await this.#current.run(
        async (signal, wait) => {
          if (!(await wait(maySave()))) return
          let next = 0
          const onProgress = (written: number, total: number) => {
            const now = performance.now()
            if (signal.aborted || now < next) return
            next = now + STEP
            this.#report(written, total)
          }
          const size = await wait(files.download(url, path, { signal, onProgress }))
          this.#report(size, size)
          return path
        },
        arrived => {
          if (!arrived) return
          onArrived()
          // The gallery has a copy of its own.
          background(
            save(path).finally(() => files.remove(path)),
            'saving a download',
          )
        },
      )
    } catch (error) {
      log.warn('the file did not arrive', { error })
      this.#report(0, 0)
    }
  }

  /** Half a file is no file: nothing of it stays. */
  stop() {
    this.#current.cancel()
  }

  #report(written: number, total: number) {
    runInAction(() => {
      this.written = written
      this.part = total > 0 ? Math.min(1, written / total) : 0
    })
  }
}
