/*
 * Imitates Expo's native modules on Node: files live in a real folder, downloads and requests use
 * `fetch`, and the microphone is a timer. `expo` assembles them around one `Disk`, through which
 * written contents pass so that a full disk can be played. Where iOS and Android differ in
 * failing, the classes branch on `system`. Most of them extend `Part`, which gives them event
 * methods that do nothing.
 */
import fs from 'node:fs'
import path from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'
import { type Disk, demand } from './Disk'
import type { OS } from './systemModules'

/**
 * The empty base of all native objects here. It is also used as it is for classes that only have
 * to exist, such as `AudioPlayer`.
 */
class Part {
  addListener = () => ({ remove() {} })
  removeListener() {}
  removeAllListeners() {}
  cancel = () => {}
}

/** A file or folder on the phone's disk. */
abstract class Entry extends Part {
  uri: string

  constructor(uri: string) {
    super()
    this.uri = uri
  }

  get place() {
    return fileURLToPath(this.uri)
  }

  get exists() {
    return fs.existsSync(this.place)
  }

  get size() {
    return fs.statSync(this.place).size
  }

  validatePath() {}
}

const foldersOn = (disk: Disk) =>
  class extends Entry {
    /**
     * Makes missing parents as well, and accepts a folder that is already there.
     */
    create = () => fs.mkdirSync(this.place, { recursive: true })
    delete = () => disk.remove(this.place)

    /** A method of the class, since Expo's own folder calls it by `super`. */
    listAsRecords() {
      return fs.readdirSync(this.place, { withFileTypes: true }).map(entry => ({
        isDirectory: entry.isDirectory(),
        uri: pathToFileURL(path.join(this.place, entry.name)).href,
      }))
    }
  }

/**
 * Files as the phones' module treats them, also on a full disk.
 * @param end called where the module ends the app
 */
const filesOn = (disk: Disk, system: OS, end: (reason: string) => void) =>
  class extends Entry {
    override get size() {
      return fs.statSync(this.place).size
    }

    get lastModified() {
      return fs.statSync(this.place).mtimeMs
    }

    /**
     * The flag "wx" makes this throw if the file exists, so creating never empties a file.
     */
    create = () => fs.writeFileSync(this.place, '', { flag: 'wx' })
    delete = () => disk.remove(this.place)
    bytes = async () => new Uint8Array(fs.readFileSync(this.place))
    text = async () => fs.readFileSync(this.place, 'utf8')
    move = async (to: Entry) => fs.renameSync(this.place, to.place)
    copy = async (to: Entry) => demand(system, disk.write(to.place, fs.readFileSync(this.place), 'w'))

    write = async (contents: string | Uint8Array, { append = false } = {}) => {
      const isText = typeof contents === 'string'
      // Looked up before the write, which may itself create the file.
      const mustExist = append && this.exists
      const isWhole = disk.write(this.place, isText ? Buffer.from(contents) : contents, append ? 'a' : 'w')
      // iOS raises an exception that no code of the app can catch.
      if (!isWhole && system === 'ios' && mustExist) end('it appended to a file on a full disk')
      // Android doesn't look how many bytes were taken.
      if (isText || system === 'ios') demand(system, isWhole)
    }

    open = (mode: 'r' | 'wa' | 'wt') => {
      // Empties the file on opening; it throws if there is none.
      if (mode === 'wt') fs.truncateSync(this.place)
      let offset = 0
      return {
        get offset() {
          return offset
        },
        set offset(place: number) {
          offset = place
        },
        readBytes: async (length: number) => (await this.bytes()).slice(offset, offset + length),
        writeBytes: async (bytes: Uint8Array) => demand(system, disk.write(this.place, bytes)),
        close() {},
      }
    }
  }

/** Edited pictures: all have the same contents. Android saves what fits, and takes that for success; iOS all or none. */
function pictures(disk: Disk, system: OS) {
  const edited = {
    ...{ width: 400, height: 400, release() {} },
    async saveAsync() {
      // Edits land in the cache folder under random names, so one edit doesn't overwrite another.
      const folder = `${disk.folder}/caches/ImageManipulator`
      fs.mkdirSync(folder, { recursive: true })
      const place = `${folder}/${crypto.randomUUID()}.jpg`
      // Each pair of hex digits is one byte, so a picture takes 2 + 100,000 + 2 = 100,004 bytes of
      // the disk's room.
      const isWhole = disk.write(place, Buffer.from(`ffd8${'20'.repeat(100_000)}ffd9`, 'hex'))
      if (system === 'ios' && !isWhole) {
        // Removes the part that was written before the failure is passed on, so no torn picture
        // stays behind.
        disk.remove(place)
        demand(system, false)
      }
      return { uri: `file://${place}`, width: 400, height: 400 }
    },
  }
  const work = { crop() {}, resize() {}, release() {}, renderAsync: async () => edited }
  return { manipulate: () => work }
}

/** Android's `java.net.URI` refuses other addresses. */
const isEncoded = (url: string) => !/[\s|\\^`{}<>"]|%(?![\da-f]{2})/i.test(url)

const downloads = (disk: Disk, system: OS) =>
  class extends Part {
    #isCancelled = false

    override cancel = () => {
      // Only sets a flag. The request goes on, and `start` looks at the flag once the answer has
      // arrived.
      this.#isCancelled = true
    }

    /**
     * Background is the default, so a caller has to name another session type to get a file at
     * all.
     */
    async start(url: string, to: Entry, { sessionType = 'background' }) {
      // A promise that never settles: whoever awaits it hangs, without a result or an error.
      const never = new Promise<never>(() => {})
      // The system may defer background downloads for any time.
      if (sessionType === 'background') return never
      if (system === 'android' && !isEncoded(url)) throw new Error(`URISyntaxException: ${url}`)
      const answer = await fetch(url)
      // Android leaves a cancelled download without a word.
      if (this.#isCancelled && system === 'android') return never
      if (this.#isCancelled) throw new Error('cancelled')
      if (!answer.ok) throw new Error(`${url}: ${answer.status}`)
      demand(system, disk.write(to.place, new Uint8Array(await answer.arrayBuffer()), 'w'))
      return to.uri
    }
  }

/** The microphone hears a loud second every 50 milliseconds. */
class AudioStream extends Part {
  /**
   * Does nothing until `start` replaces it, so stopping a stream that never started is harmless.
   */
  #stop = () => {}
  #listener = (_heard: { data: ArrayBuffer; sampleRate: number }) => {}

  /**
   * Holds one listener, and a new one takes its place. Without an argument the present one stays.
   */
  override addListener = (_event?: string, listener = this.#listener) => {
    this.#listener = listener
    return { remove() {} }
  }

  async start() {
    const sampleRate = 16_000
    // 16,000 samples of 16 bits are 32,000 bytes, one second at this rate.
    const data = new Int16Array(sampleRate).fill(9000).buffer
    // Looks the listener up at each tick, so one added after the start is heard too. At 20 ticks a
    // second, 20 seconds of sound arrive per second.
    const timer = setInterval(() => this.#listener({ data, sampleRate }), 50)
    this.#stop = () => clearInterval(timer)
  }

  stop = () => this.#stop()
  release() {}
}

class Reply extends Part {
  /**
   * Empty until `Request.start` has its answer; until then `status` and `text()` give `undefined`.
   */
  answer?: Response

  get status() {
    return this.answer?.status
  }

  text = () => this.answer?.text()
}

class Request extends Part {
  readonly #reply: Reply

  constructor(reply: Reply) {
    super()
    // The caller makes the reply and passes it in, so both sides hold the same object and `start`
    // can fill it.
    this.#reply = reply
  }

  async start(url: string, { method, headers }: RequestInit, body?: BodyInit) {
    this.#reply.answer = await fetch(url, { method, headers, body })
  }
}

/**
 * Expo's native modules, as far as the stories need them.
 * @param end called where a module ends the app
 */
export function expo(disk: Disk, system: OS, end: (reason: string) => void) {
  const granted = async () => ({ granted: true, status: 'granted' })
  // Copies property descriptors, not values, onto a `Part`. A plain copy would read
  // `availableDiskSpace` once and freeze it; this way the getter stays live.
  const module = (parts: object) =>
    Object.defineProperties(new Part(), Object.getOwnPropertyDescriptors(parts))
  return {
    ...{ EventEmitter: Part, SharedObject: Part, SharedRef: Part, NativeModule: Part },
    uuidv4: () => crypto.randomUUID(),
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    modules: {
      ExpoApplication: module({ nativeApplicationVersion: '1.9.29', nativeBuildVersion: '1' }),
      ExpoAsset: module({}),
      ExpoAudio: module({
        AudioPlayer: Part,
        AudioRecorder: Part,
        AudioStream,
        setAudioModeAsync: async () => {},
      }),
      ExpoCamera: module({ getCameraPermissionsAsync: granted, requestCameraPermissionsAsync: granted }),
      ExpoClipboard: module({ getStringAsync: async () => '' }),
      ExpoImageManipulator: module(pictures(disk, system)),
      ExponentImagePicker: module({ getMediaLibraryPermissionsAsync: granted }),
      ExponentConstants: module({}),
      ExpoFetchModule: module({ NativeRequest: Request, NativeResponse: Reply }),
      ExpoKeepAwake: module({ activate: async () => {}, deactivate: async () => {} }),
      ExpoLocalization: module({
        // Language and time zone are fixed, so they don't depend on the computer that runs this.
        getLocales: () => [{ languageTag: 'en-US' }],
        getCalendars: () => [{ timeZone: 'Europe/Lisbon' }],
      }),
      ExpoNetwork: module({ getNetworkStateAsync: async () => ({ isConnected: true, type: 'WIFI' }) }),
      FileSystem: module({
        ...{ FileSystemFile: filesOn(disk, system, end), FileSystemDirectory: foldersOn(disk) },
        ...{ FileSystemDownloadTask: downloads(disk, system), FileSystemUploadTask: Part },
        FileSystemWatcher: Part,
        info(uri: string) {
          // Without an entry this yields `undefined` and doesn't throw, so the answer is `exists:
          // false` with `isDirectory: null`.
          const facts = fs.statSync(fileURLToPath(uri), { throwIfNoEntry: false })
          return { exists: facts !== undefined, isDirectory: facts?.isDirectory() ?? null }
        },
        get availableDiskSpace() {
          // Read from the disk at each access, so it follows what has been written or removed
          // since.
          return disk.room
        },
        cacheDirectory: `file://${disk.folder}/caches`,
        documentDirectory: `file://${disk.folder}/documents`,
      }),
    },
  }
}
