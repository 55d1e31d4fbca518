import { appEvents } from '../../core/AppEvents'
import { freeSpace } from './freeSpace'

/** Systems refuse to write before the last byte is taken. */
const RESERVE = 10 * 1024 * 1024

/** Source text of the message for the user. */
export const STORAGE_IS_FULL = '手机存储空间不足，请清理后重试'

export class StorageFullError extends Error {
  constructor(cause: unknown) {
    super(STORAGE_IS_FULL, { cause })
  }
}

export const hasFreeSpace = (bytes = 0): boolean => !(freeSpace() < bytes + RESERVE)

/** Tells the app that something wasn't written. Returns the error to throw. */
export function reportStorageFull(cause: unknown): StorageFullError {
  appEvents.emit('STORAGE_FULL')
  return new StorageFullError(cause)
}

/**
 * Returns the reason why `bytes` couldn't be written: `StorageFullError`, or else the error itself. Asks for the free
 * space, since iPhones translate their messages.
 */
export const explainWriteError = (error: unknown, bytes?: number): unknown =>
  error instanceof StorageFullError || hasFreeSpace(bytes) ? error : reportStorageFull(error)

/** Runs something that writes to the phone's storage. Rejects with `StorageFullError` if that is full. */
export async function withStorageFullError<Result>(write: () => Promise<Result>): Promise<Result> {
  try {
    return await write()
  } catch (error) {
    throw explainWriteError(error)
  }
}
