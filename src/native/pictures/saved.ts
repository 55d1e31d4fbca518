import { withStorageFullError } from '../files/StorageFullError'

/** Waits until the host has saved something. Rejects if the result is false, too; the user may read the message. */
export const saved = (result: Promise<unknown>): Promise<void> =>
  withStorageFullError(async () => {
    if ((await result) === false) throw new Error('保存失败')
  })
