import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { LatestTask } from '../../core/LatestTask'
import { createLog } from '../../core/log'
import type { Files } from '../../native/files/files'
import { solvable, toastError } from '../../services/Toast'

const log = createLog('FileDownload')

interface DownloadHost {
  readonly files: Pick<Files, 'caches' | 'download' | 'remove'>
  /** Requests permission to save to the gallery where the phone needs one, and explains a refusal. */
  maySave(): Promise<boolean>
  /** Saves the file to the phone's gallery and reports the result to the user. */
  save(path: string): Promise<void>
}

/** Milliseconds between two updates of the progress. */
const STEP = 200

/** Downloads a file to the phone's gallery and reports the progress. */
export class FileDownload {
  /** Bytes received. */
  written = 0
  /** Progress from 0 to 1; 0 while the total size is unknown. */
  part = 0
  readonly #host: DownloadHost
  readonly #current = new LatestTask()

  constructor(host: DownloadHost) {
    this.#host = host
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /**
   * Cancels a download that is in progress. `onArrived` fires once the file is downloaded; copying it to the gallery
   * may take longer. It doesn't fire after a refused permission or a failure.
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
          // The gallery has its own copy: the downloaded file is deleted.
          background(
            save(path).finally(() => files.remove(path)),
            'saving a download',
          )
        },
      )
    } catch (error) {
      if (solvable(error)) toastError(error)
      else log.warn('the file did not arrive', { error })
      this.#report(0, 0)
    }
  }

  /** Cancels the download and deletes the partial file. */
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
