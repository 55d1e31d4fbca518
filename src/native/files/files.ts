import { Directory, File, FileMode, Paths } from 'expo-file-system'
import { isAndroid } from '../platform'
import { fileAddress, filePath, sharedFolderOf, webAddress } from './fileAddress'
import { explainWriteError, withStorageFullError } from './StorageFullError'
import { BEGINNING, refuseWebPage } from './webPage'

export interface FileFacts {
  name: string
  /** In bytes. */
  size: number
  /** Milliseconds since the epoch. */
  modifiedAt: number
}

export interface DownloadOptions {
  headers?: Record<string, string>
  signal?: AbortSignal
  /** `total` is -1 while the size is unknown. */
  onProgress?(written: number, total: number): void
}

type UploadOptions = Pick<DownloadOptions, 'headers' | 'signal'>

/**
 * The phone's files, by path or by address; "content://" addresses of Android can only be read. Missing folders are
 * created on writing, and existing files are overwritten. What can't be written whole leaves no file; on a full phone it
 * rejects with `StorageFullError`.
 */
export interface Files {
  /** Folder that the system may clear when space runs short. No "/" at the end. */
  readonly caches: string
  /** Folder whose files stay until the app deletes them. No "/" at the end. */
  readonly documents: string
  /**
   * Folder from which the phone's gallery can read pictures: on Android one outside the app's private folders, on iOS
   * `caches`. No "/" at the end.
   */
  readonly shared: string
  /** Moves a file into `shared` and resolves with its path there, or with the old one if it can't be moved. */
  share(path: string): Promise<string>
  /** Resolves with undefined if there is no such file. */
  stat(path: string): Promise<FileFacts | undefined>
  /** Returns the files directly in a folder; none if the folder doesn't exist. */
  list(folder: string): Promise<FileFacts[]>
  /**
   * Reads the whole file, or its first `length` bytes, with a negative `length` its last: a video may not fit into
   * memory.
   */
  read(path: string, length?: number): Promise<Uint8Array>
  readText(path: string): Promise<string>
  write(path: string, contents: string | Uint8Array): Promise<void>
  writeBase64(path: string, contents: string): Promise<void>
  append(path: string, text: string): Promise<void>
  move(from: string, to: string): Promise<void>
  copy(from: string, to: string): Promise<void>
  /** Deletes a file, or a folder with its contents. Missing ones are ignored. */
  remove(path: string): Promise<void>
  /**
   * Resolves with the size once the whole file is there. Rejects if the response is empty, a web page or not successful,
   * and then leaves no file.
   */
  download(url: string, path: string, options?: DownloadOptions): Promise<number>
  /**
   * Sends a file as the body of a PUT request. Resolves with the response, whatever its status. Phones follow
   * redirects.
   */
  upload(path: string, url: string, options?: UploadOptions): Promise<{ status: number; body: string }>
}

const fileAt = (path: string) => new File(fileAddress(filePath(path)))
const pathOf = (folder: Directory) => filePath(folder.uri).replace(/\/$/, '')

/** Returns a file after creating the folder for it. */
function writable(path: string) {
  const file = fileAt(path)
  file.parentDirectory.create({ intermediates: true, idempotent: true })
  return file
}

/**
 * Deletes the file if `write` fails, which may have written a part. `size` returns how many bytes the whole file needs;
 * less than 1 if that is unknown.
 */
async function whole<Result>(
  path: string,
  write: (file: File) => Promise<Result>,
  size = () => 0,
): Promise<Result> {
  try {
    return await write(writable(path))
  } catch (error) {
    const file = fileAt(path)
    // iPhones download into a temporary file, and delete it after a failure.
    const written = file.exists ? file.size : 0
    const reason = explainWriteError(error, Math.max(0, size() - written))
    if (file.exists) file.delete()
    throw reason
  }
}

/**
 * Writes through a handle. On a full disk the module's `write` ignores on Android what doesn't fit, and ends the app on
 * iOS when it appends.
 */
async function put(file: File, mode: FileMode, contents: string | Uint8Array) {
  const bytes = typeof contents === 'string' ? new TextEncoder().encode(contents) : contents
  if (!file.exists) file.create()
  const handle = file.open(mode)
  try {
    if (bytes.length) await handle.writeBytes(bytes)
  } finally {
    handle.close()
  }
}

const factsOf = (file: File): FileFacts => ({
  name: file.name,
  size: file.size,
  modifiedAt: file.lastModified ?? 0,
})

/** In a background session iOS would start whenever it likes, and wait for a lost network instead of failing. */
const SESSION = 'foreground'

const caches = pathOf(Paths.cache)
const documents = pathOf(Paths.document)

/** Rejects as soon as the signal aborts: on Android a cancelled download may never settle. */
async function untilAborted<T>(work: Promise<T>, signal?: AbortSignal): Promise<T> {
  let stop = () => {}
  const aborted = new Promise<never>((_resolve, reject) => {
    stop = () => reject(new Error('The download was cancelled'))
  })
  signal?.addEventListener('abort', stop)
  return Promise.race([work, aborted]).finally(() => signal?.removeEventListener('abort', stop))
}

/** Undefined if the app can't write there: on iOS, and on Androids without shared storage. */
function sharedFolder(): Directory | undefined {
  const path = isAndroid && sharedFolderOf(documents)
  const folder = path ? new Directory(fileAddress(path)) : undefined
  return folder?.exists ? folder : undefined
}

export const files: Files = {
  caches,
  documents,
  get shared() {
    const folder = sharedFolder()
    return folder ? pathOf(folder) : caches
  },
  async share(path) {
    const folder = sharedFolder()
    if (!folder) return path
    const file = fileAt(path)
    try {
      // Moved into the folder, not to a path: there a file that doesn't exist yet counts as write-protected.
      await file.move(folder)
      return filePath(file.uri)
    } catch {
      // Hosts that copy pictures can read the private file, too.
      return path
    }
  },
  async stat(path) {
    const file = fileAt(path)
    return file.exists ? factsOf(file) : undefined
  },
  async list(path) {
    const folder = new Directory(fileAt(path).uri)
    return folder.exists ? folder.list().flatMap(item => (item instanceof File ? factsOf(item) : [])) : []
  },
  async read(path, length) {
    const file = fileAt(path)
    if (length === undefined) return file.bytes()
    const handle = file.open(FileMode.ReadOnly)
    try {
      if (length < 0) handle.offset = Math.max(0, file.size + length)
      return await handle.readBytes(Math.abs(length))
    } finally {
      handle.close()
    }
  },
  readText: async path => fileAt(path).text(),
  write: (path, contents) =>
    whole(
      path,
      file => put(file, FileMode.Truncate, contents),
      () => contents.length,
    ),
  writeBase64: (path, contents) =>
    whole(
      path,
      async file => file.write(contents, { encoding: 'base64' }),
      () => contents.length,
    ),
  append: (path, text) => withStorageFullError(() => put(writable(path), FileMode.Append, text)),
  move: (from, to) => withStorageFullError(() => fileAt(from).move(writable(to), { overwrite: true })),
  copy: (from, to) => whole(to, file => fileAt(from).copy(file, { overwrite: true })),
  async remove(path) {
    const { isDirectory, exists } = Paths.info(fileAt(path).uri)
    if (exists) (isDirectory ? new Directory(fileAt(path).uri) : fileAt(path)).delete()
  },
  download(url, path, { headers, signal, onProgress } = {}) {
    let total = 0
    return whole(
      path,
      async file => {
        if (file.exists) file.delete()
        const task = File.createDownloadTask(webAddress(url), file, {
          headers,
          signal,
          sessionType: SESSION,
          onProgress({ bytesWritten, totalBytes }) {
            total = totalBytes
            onProgress?.(bytesWritten, totalBytes)
          },
        })
        await untilAborted(task.downloadAsync(), signal)
        if (!file.size) throw new Error('The download is empty')
        refuseWebPage(await files.read(path, BEGINNING))
        return file.size
      },
      () => (signal?.aborted ? 0 : total),
    )
  },
  upload: (path, url, { headers, signal } = {}) =>
    fileAt(path)
      .createUploadTask(url, { httpMethod: 'PUT', headers, signal, sessionType: SESSION })
      .uploadAsync(),
}
