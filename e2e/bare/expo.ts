import fs from 'node:fs'
import path from 'node:path'
import { fileURLToPath } from 'node:url'
import type { OS } from './systemModules'

class Part {
  addListener = () => ({ remove() {} })
  removeListener() {}
  removeAllListeners() {}
  cancel = () => {}
}

/** A file or folder. */
class Entry extends Part {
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
  create = () => fs.mkdirSync(this.place, { recursive: true })
  delete = () => fs.rmSync(this.place, { recursive: true })
  write = async (text: string, { append = false } = {}) =>
    fs.writeFileSync(this.place, text, { flag: append ? 'a' : 'w' })
  move = async (to: Entry) => fs.renameSync(this.place, to.place)
  listAsRecords = () =>
    fs.readdirSync(this.place).map(name => ({ isDirectory: false, uri: path.join(this.uri, name) }))
}

/** Android's `java.net.URI` refuses other addresses. */
const isEncoded = (url: string) => !/[\s|\\^`{}<>"]|%(?![\da-f]{2})/i.test(url)

const downloads = (system: OS) =>
  class extends Part {
    #isCancelled = false

    override cancel = () => {
      this.#isCancelled = true
    }

    async start(url: string, to: Entry, { sessionType = 'background' }) {
      const never = new Promise<never>(() => {})
      // The system may defer background downloads for any time.
      if (sessionType === 'background') return never
      if (system === 'android' && !isEncoded(url)) throw new Error(`URISyntaxException: ${url}`)
      const answer = await fetch(url)
      // Android leaves a cancelled download without a word.
      if (this.#isCancelled && system === 'android') return never
      if (this.#isCancelled) throw new Error('cancelled')
      if (!answer.ok) throw new Error(`${url}: ${answer.status}`)
      fs.writeFileSync(to.place, new Uint8Array(await answer.arrayBuffer()))
      return to.uri
    }
  }

class Reply extends Part {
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
    this.#reply = reply
  }

  async start(url: string, { method, headers }: RequestInit, body?: BodyInit) {
    this.#reply.answer = await fetch(url, { method, headers, body })
  }
}

/** Expo's native modules, as far as a conversation needs them. Files are written to `folder`. */
export function expo(folder: string, system: OS) {
  const granted = async () => ({ granted: true, status: 'granted' })
  const module = (parts: object) => Object.assign(new Part(), parts)
  return {
    ...{ EventEmitter: Part, SharedObject: Part, SharedRef: Part, NativeModule: Part },
    uuidv4: () => crypto.randomUUID(),
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    modules: {
      ExpoApplication: module({ nativeApplicationVersion: '1.9.29', nativeBuildVersion: '1' }),
      ExpoAsset: module({}),
      ExpoAudio: module({ AudioPlayer: Part, AudioRecorder: Part, setAudioModeAsync: async () => {} }),
      ExpoCamera: module({ getCameraPermissionsAsync: granted, requestCameraPermissionsAsync: granted }),
      ExpoClipboard: module({ getStringAsync: async () => '' }),
      ExpoImageManipulator: module({}),
      ExponentImagePicker: module({ getMediaLibraryPermissionsAsync: granted }),
      ExponentConstants: module({}),
      ExpoFetchModule: module({ NativeRequest: Request, NativeResponse: Reply }),
      ExpoLocalization: module({
        getLocales: () => [{ languageTag: 'en-US' }],
        getCalendars: () => [{ timeZone: 'Europe/Lisbon' }],
      }),
      ExpoNetwork: module({ getNetworkStateAsync: async () => ({ isConnected: true, type: 'WIFI' }) }),
      FileSystem: module({
        ...{ FileSystemFile: Entry, FileSystemDirectory: Entry, FileSystemDownloadTask: downloads(system) },
        ...{ FileSystemUploadTask: Part, FileSystemWatcher: Part },
        info: (uri: string) => ({ exists: new Entry(uri).exists }),
        cacheDirectory: `file://${folder}/caches`,
        documentDirectory: `file://${folder}/documents`,
      }),
    },
  }
}
