import { filePath } from '../../../src/native/files/fileAddress'
import type { FileFacts, Files } from '../../../src/native/files/files'
import { hasFreeSpace, reportStorageFull } from '../../../src/native/files/StorageFullError'
import { BEGINNING, refuseWebPage } from '../../../src/native/files/webPage'
import { isAndroid } from '../../../src/native/platform'
import { moduleFailure } from '../../phone/moduleFailure'

interface Entry {
  data: Blob
  modifiedAt: number
}

/** Stores files by path. Folders exist only as common beginnings of paths. */
interface Disk {
  get(path: string): Promise<Entry | undefined>
  /** Replaces a file by the result of `make`, as one transaction. */
  change(path: string, make: (before?: Blob) => Blob): Promise<void>
  /** Deletes the file, or all files in the folder. */
  remove(path: string): Promise<void>
  /** Returns all files in a folder and its subfolders. */
  below(folder: string): Promise<[path: string, entry: Entry][]>
}

/** For Node, and for browsers without storage: files last until the page closes. */
function memory(): Disk {
  const entries = new Map<string, Entry>()
  return {
    get: async path => entries.get(path),
    change: async (path, make) =>
      void entries.set(path, { data: make(entries.get(path)?.data), modifiedAt: Date.now() }),
    async remove(path) {
      for (const name of [...entries.keys()])
        if (name === path || name.startsWith(`${path}/`)) entries.delete(name)
    },
    below: async folder => [...entries].filter(([path]) => path.startsWith(`${folder}/`)),
  }
}

const answer = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

const PROBE = 'probe'

async function openDatabase() {
  const request = indexedDB.open('phone-files', 1)
  request.onupgradeneeded = () => request.result.createObjectStore('files')
  const database = await answer(request)
  // In a private window, Safari's database opens but can't store files.
  const files = database.transaction('files', 'readwrite').objectStore('files')
  await answer(files.put(new Blob(['']), PROBE))
  files.delete(PROBE)
  return database
}

/**
 * Uses IndexedDB: other file storage of browsers isn't available over plain HTTP, over which phones may open the page.
 */
function inDatabase(database: IDBDatabase): Disk {
  const store = (mode: IDBTransactionMode) => database.transaction('files', mode).objectStore('files')
  const inside = (folder: string) => IDBKeyRange.bound(`${folder}/`, `${folder}0`, false, true)
  return {
    get: async path => answer<Entry | undefined>(store('readonly').get(path)),
    async change(path, make) {
      const files = store('readwrite')
      const before = await answer<Entry | undefined>(files.get(path))
      await answer(files.put({ data: make(before?.data), modifiedAt: Date.now() } satisfies Entry, path))
    },
    async remove(path) {
      const files = store('readwrite')
      await Promise.all([answer(files.delete(path)), answer(files.delete(inside(path)))])
    },
    async below(folder) {
      const files = store('readonly')
      const [paths, entries] = await Promise.all([
        answer(files.getAllKeys(inside(folder))),
        answer<Entry[]>(files.getAll(inside(folder))),
      ])
      return paths.map((path, index) => [String(path), entries[index]!])
    },
  }
}

const disk = openDatabase().then(inDatabase, memory)

/**
 * Blob URLs by path. They are never revoked: a player may still use one after its file was replaced, which works on
 * phones, too.
 */
const shown = new Map<string, string>()

const facts = (path: string, { data, modifiedAt }: Entry): FileFacts => ({
  name: path.slice(path.lastIndexOf('/') + 1),
  size: data.size,
  modifiedAt,
})

async function open(address: string) {
  const entry = await (await disk).get(filePath(address))
  if (!entry) throw new Error('There is no such file')
  return entry.data
}

async function change(address: string, make: (before?: Blob) => Blob) {
  if (!hasFreeSpace())
    throw reportStorageFull(moduleFailure('FileSystemFile', 'write', 'No space left on device'))
  const path = filePath(address)
  await (await disk).change(path, make)
  shown.delete(path)
}
async function save(address: string, data: Blob) {
  await change(address, () => data)
  // Creates the URL at once: a view that needs it might have to wait for a database that is busy with videos.
  if (data.type.startsWith('image/')) shown.set(filePath(address), URL.createObjectURL(data))
}

async function remove(address: string) {
  const path = filePath(address)
  await (await disk).remove(path)
  for (const name of [...shown.keys()]) if (name === path || name.startsWith(`${path}/`)) shown.delete(name)
}

/** Returns the URL with which the browser can show a file; other addresses are returned unchanged. */
export async function addressOf(path: string): Promise<string> {
  if (!/^((file:\/\/)?\/|content:)/.test(path)) return path
  const known = shownAddressOf(path)
  if (known) return known
  const made = URL.createObjectURL(await open(path))
  shown.set(filePath(path), made)
  return made
}

/** Like `addressOf`, but synchronous; undefined for files that haven't been shown yet. */
export const shownAddressOf = (path: string) => shown.get(filePath(path))

export const files: Files = {
  caches: '/phone/caches',
  documents: '/phone/documents',
  shared: isAndroid ? '/phone/shared' : '/phone/caches',
  async share(path) {
    const shared = `${files.shared}/${path.split('/').pop()}`
    if (shared !== filePath(path)) await files.move(path, shared)
    return shared
  },
  async stat(address) {
    const path = filePath(address)
    const entry = await (await disk).get(path)
    return entry && facts(path, entry)
  },
  async list(address) {
    const folder = filePath(address)
    const below = await (await disk).below(folder)
    return below
      .filter(([path]) => !path.slice(folder.length + 1).includes('/'))
      .map(([path, entry]) => facts(path, entry))
  },
  // Some versions of Node take an infinite end for 0.
  async read(path, length = Number.MAX_SAFE_INTEGER) {
    const data = await open(path)
    return new Uint8Array(await (length < 0 ? data.slice(length) : data.slice(0, length)).arrayBuffer())
  },
  readText: async path => (await open(path)).text(),
  write: (path, contents) => save(path, new Blob([contents as BlobPart])),
  writeBase64: (path, contents) =>
    save(path, new Blob([Uint8Array.from(atob(contents), character => character.charCodeAt(0))])),
  append: (path, text) => change(path, before => new Blob(before ? [before, text] : [text])),
  async move(from, to) {
    await save(to, await open(from))
    await remove(from)
  },
  copy: async (from, to) => save(to, await open(from)),
  remove,
  async download(url, path, { headers, signal, onProgress } = {}) {
    await remove(path)
    const response = await fetch(url, { headers, signal })
    if (!response.ok) throw moduleFailure('FileSystemDownloadTask', 'start', `HTTP ${response.status}`)
    const total = Number(response.headers.get('content-length') ?? -1)
    let written = 0
    const counted = response.body?.pipeThrough(
      new TransformStream<Uint8Array, Uint8Array>({
        transform(chunk, out) {
          written += chunk.length
          onProgress?.(written, total)
          out.enqueue(chunk)
        },
      }),
    )
    const type = response.headers.get('content-type') ?? ''
    const data = await new Response(counted, { headers: { 'content-type': type } }).blob()
    signal?.throwIfAborted()
    if (!data.size) throw new Error('The download is empty')
    refuseWebPage(new Uint8Array(await data.slice(0, BEGINNING).arrayBuffer()))
    await save(path, data)
    return data.size
  },
  async upload(path, address, { headers, signal } = {}) {
    const url = new URL(address)
    // The global market's storage is simulated: its host doesn't exist, and the sandbox accepts the file instead.
    const isNameOnly = url.host.endsWith('.sandbox.invalid')
    const reply = await fetch(isNameOnly ? `/storage${url.pathname}` : address, {
      method: 'PUT',
      body: await open(path),
      headers: { ...headers, ...(isNameOnly && { 'x-storage-host': url.host }) },
      signal,
    })
    return { status: reply.status, body: await reply.text() }
  },
}
