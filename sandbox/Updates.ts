import { createHash } from 'node:crypto'
import { ed25519 } from '@noble/curves/ed25519.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import type { Files } from './Files'

/** No secret: only simulated phones install these packages. */
const SECRET_KEY = new Uint8Array(32).fill(7)

/** Faults that a package can have: wrong signature, changed script, crash at the start. */
export const FAULTS = ['forged', 'damaged', 'crashing'] as const
type Fault = (typeof FAULTS)[number]

/** Matches the version in the app's script. */
const VERSION = /appVersion:["'][\d.]+["']/

interface Package {
  packageHash: string
  manifest: string
  signature: string
  script: string
}

/** The update service. Makes a newer script from the one that is served. */
export class Updates {
  readonly #app?: Files
  #newest?: Package
  /** Answer to the version check for the native app, which phones in China request. */
  #hostApp: object = { open: false }

  constructor(app?: Files) {
    this.#app = app
  }

  /** Offers the same script to all phones under another version. */
  release(version: string, fault?: Fault) {
    const page = Buffer.from(this.#app?.read('phone.html') ?? []).toString()
    const shipped = page.match(/<template id="shipped">(.*?)<\/template>/s)?.[1] ?? ''
    const sources = [...shipped.matchAll(/src="([^"]+)"/g)].map(([, src]) => src!)
    const read = (src: string) => Buffer.from(this.#app?.read(src.slice(1)) ?? []).toString()
    const main = sources.find(src => VERSION.test(read(src)))
    if (!main) throw new Error('There is no app to make a newer one of')
    const text = read(main).replace(VERSION, `appVersion:'${version}'`)
    const script = fault === 'crashing' ? `throw new Error('A script that does not start');${text}` : text
    // Covers the whole package, with its fault.
    const packageHash = createHash('sha256').update(`${fault}${script}`).digest('hex')
    const integrityOf = (code: string) => `sha256-${createHash('sha256').update(code).digest('base64')}`
    const manifest = JSON.stringify({
      base: sources.join(),
      scripts: sources.map(src =>
        src === main
          ? { src: `/codePush/${packageHash}.js`, integrity: integrityOf(script) }
          : { src, integrity: integrityOf(read(src)) },
      ),
    })
    const key = fault === 'forged' ? new Uint8Array(32).fill(8) : SECRET_KEY
    const signature = bytesToHex(ed25519.sign(sha256(utf8ToBytes(manifest)), key))
    this.#newest = { packageHash, manifest, signature, script: fault === 'damaged' ? `${script}\n` : script }
    return { packageHash }
  }

  /** Offers a newer native app to phones in China; `isForced` makes them install it. */
  offerApp(version: string, isForced = false) {
    const forced = { force_update: true, force_update_version: version }
    this.#hostApp = { open: true, version, content: version, ...(isForced && forced) }
  }

  answer({ pathname, searchParams, origin }: URL): Response | undefined {
    if (/^\/download\/(android|ios)NativeCheck$/.test(pathname))
      return Response.json({ code: 0, data: this.#hostApp, message: 'success' })
    const [, name] = pathname.match(/^\/codePush\/(.+)$/) ?? []
    if (!name) return
    if (name === 'originInfo')
      return Response.json({ deploymentKey: searchParams.get('key'), serverUrl: 'https://updates.invalid' })
    const newest = this.#newest
    if (name === 'newest')
      return Response.json(
        newest
          ? { packageHash: newest.packageHash, downloadUrl: `${origin}/codePush/${newest.packageHash}` }
          : null,
      )
    if (!newest) return
    const { packageHash, manifest, signature, script } = newest
    if (name === packageHash) return Response.json({ manifest, signature })
    if (name === `${packageHash}.js`)
      return new Response(script, { headers: { 'content-type': 'text/javascript; charset=utf-8' } })
  }
}
