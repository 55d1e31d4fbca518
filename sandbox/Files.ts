import { createHash } from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'
import { partOf } from './partOf'

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.map': 'application/json',
  '.json': 'application/json',
  '.css': 'text/css; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.webp': 'image/webp',
  '.gif': 'image/gif',
  '.ico': 'image/x-icon',
  '.mp4': 'video/mp4',
  '.webm': 'video/webm',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.m4a': 'audio/mp4',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
}

export const contentType = (name: string): string =>
  TYPES[path.extname(name).toLowerCase()] ?? 'application/octet-stream'

/** File names with a content hash: they can be cached forever. */
const LASTING = /-[\da-f]{32}\./

/** Serves the files of one folder, and nothing outside it. */
export class Files {
  readonly #folder: string
  #sums = new Map<string, { changed: number; sum: string }>()

  constructor(folder: string) {
    this.#folder = path.resolve(folder)
  }

  /** Returns the absolute path of a file that exists in the folder. */
  find(name: string): string | undefined {
    const file = path.join(this.#folder, name)
    if (!file.startsWith(this.#folder + path.sep)) return
    // `statSync` alone throws for names that no file can have, such as very long ones.
    return fs.existsSync(file) && fs.statSync(file).isFile() ? file : undefined
  }

  read(name: string): Uint8Array | undefined {
    const file = this.find(name)
    return file === undefined ? undefined : fs.readFileSync(file)
  }

  /** Returns the MD5 by which the app caches a file. */
  md5(name: string): string {
    const file = this.find(name)
    // Uploads never change, so a hash of the key is enough.
    if (!file) return name.startsWith('/storage/') ? createHash('md5').update(name).digest('hex') : ''
    const changed = fs.statSync(file).mtimeMs
    const known = this.#sums.get(file)
    if (known?.changed === changed) return known.sum
    const sum = createHash('md5').update(fs.readFileSync(file)).digest('hex')
    this.#sums.set(file, { changed, sum })
    return sum
  }

  /** Serves a file as browsers need it: whole, as a range (to seek in a video), or 304. */
  answer(name: string, request: Request): Response | undefined {
    const file = this.find(name)
    if (!file) return
    const { size, mtimeMs } = fs.statSync(file)
    const headers = new Headers({
      'content-type': contentType(file),
      'cache-control': LASTING.test(name) ? 'max-age=31536000, immutable' : 'no-cache',
      etag: `"${size.toString(36)}-${Math.round(mtimeMs).toString(36)}"`,
    })
    if (request.headers.get('if-none-match') === headers.get('etag'))
      return new Response(null, { status: 304, headers })
    return partOf(request, headers, size, (from, to) => fs.readFileSync(file).subarray(from, to))
  }
}
