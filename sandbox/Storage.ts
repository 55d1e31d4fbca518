import { createHash, createHmac } from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'
import { createLog } from '../src/core/log'
import { MINUTE } from '../src/core/time'
import { percentDecoded } from '../src/services/requests/UrlParamUtil'
import { contentType } from './Files'
import { partOf } from './partOf'
import { randomText } from './randomText'

const log = createLog('Sandbox')

/** `<bucket>.storage-<region>.<domain>`: the app builds such hosts for uploads outside China. */
const STORAGE_HOST = /^[a-z0-9-]+\.storage-[a-z0-9-]+\./
export const REGION = 'local'
export const BUCKET = 'badge'

interface Credentials {
  accessKeyId: string
  accessKeySecret: string
  sessionToken: string
}

const hmac = (key: string | Buffer, text: string) => createHmac('sha256', key).update(text).digest()
const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')

/** Error codes of the storage service. */
type Refusal = 'AccessDenied' | 'SignatureDoesNotMatch' | 'ExpiredToken' | 'RequestTimeTooSkewed'

/** Maximum difference between the clocks of phone and server. */
const SKEW = 15 * MINUTE

/** The object storage. Uploads need credentials, downloads don't. */
export class Storage {
  readonly #folder?: string
  #objects = new Map<string, Uint8Array>()
  #issued = new Map<string, Credentials>()

  constructor(folder?: string) {
    this.#folder = folder && path.join(folder, 'objects')
  }

  /** True for requests to the storage, by host or by path. */
  owns = ({ host, pathname }: URL): boolean => STORAGE_HOST.test(host) || pathname.startsWith('/storage/')

  issue(): Credentials {
    const credentials = {
      accessKeyId: randomText(),
      accessKeySecret: randomText(),
      sessionToken: randomText(),
    }
    this.#issued.set(credentials.sessionToken, credentials)
    return credentials
  }

  has(key: string): boolean {
    const file = this.#file(key)
    return file ? fs.existsSync(file) : this.#objects.has(key)
  }

  read(key: string): Uint8Array | undefined {
    const file = this.#file(key)
    if (!file) return this.#objects.get(key)
    return fs.existsSync(file) ? fs.readFileSync(file) : undefined
  }

  write(key: string, bytes: Uint8Array): void {
    const file = this.#file(key)
    if (!file) return void this.#objects.set(key, bytes)
    fs.mkdirSync(path.dirname(file), { recursive: true })
    fs.writeFileSync(file, bytes)
  }

  /** Hashed: a key with `..` must not lead out of the folder. */
  #file = (key: string) => this.#folder && path.join(this.#folder, sha256(key))

  answer = async (request: Request): Promise<Response> => {
    const url = new URL(request.url)
    const key = percentDecoded(url.pathname.replace(STORAGE_HOST.test(url.host) ? /^\// : /^\/storage\//, ''))
    if (request.method === 'PUT') {
      const refusal = this.#check(request, url)
      if (refusal) {
        log.warn('upload refused', { reason: refusal })
        return new Response(`<Error><Code>${refusal}</Code></Error>`, { status: 403 })
      }
      this.write(key, new Uint8Array(await request.arrayBuffer()))
      return new Response(null)
    }
    const bytes = this.read(key)
    if (!bytes) return new Response('<Error><Code>NoSuchKey</Code></Error>', { status: 404 })
    // An uploaded page runs no scripts.
    const headers = new Headers({ 'content-type': contentType(key), 'content-security-policy': 'sandbox' })
    return partOf(request, headers, bytes.length, (from, to) => Uint8Array.from(bytes.subarray(from, to)))
  }

  /** Outside China uploads are signed (AWS Signature Version 4); in China the uploader only sends its token. */
  #check({ headers }: Request, url: URL): Refusal | undefined {
    const header = (name: string) => headers.get(name) ?? ''
    const credentials = this.#issued.get(header('x-amz-security-token') || header('x-oss-security-token'))
    if (!credentials) return 'ExpiredToken'
    if (header('x-oss-security-token')) return
    const date = header('x-amz-date')
    const sentAt = Date.parse(date.replace(/^(....)(..)(..T..)(..)(..Z)$/, '$1-$2-$3:$4:$5'))
    if (!(Math.abs(sentAt - Date.now()) <= SKEW)) return 'RequestTimeTooSkewed'
    const names = ['host', 'x-amz-content-sha256', 'x-amz-date', 'x-amz-security-token']
    // Browsers can't reach the signed host, which doesn't exist: they upload here, and name it in this header.
    const host = header('x-storage-host') || url.host
    const objectPath = STORAGE_HOST.test(url.host) ? url.pathname : url.pathname.replace(/^\/storage/, '')
    const canonical = [
      'PUT',
      objectPath,
      '',
      ...names.map(name => `${name}:${name === 'host' ? host : header(name)}`),
      '',
      names.join(';'),
      'UNSIGNED-PAYLOAD',
    ].join('\n')
    const scope = `${date.slice(0, 8)}/${REGION}/s3/aws4_request`
    const signingKey = [REGION, 's3', 'aws4_request'].reduce(
      hmac,
      hmac(`AWS4${credentials.accessKeySecret}`, date.slice(0, 8)),
    )
    const signature = hmac(
      signingKey,
      ['AWS4-HMAC-SHA256', date, scope, sha256(canonical)].join('\n'),
    ).toString('hex')
    const expected = `AWS4-HMAC-SHA256 Credential=${credentials.accessKeyId}/${scope}, SignedHeaders=${names.join(';')}, Signature=${signature}`
    if (!header('authorization')) return 'AccessDenied'
    return header('authorization') === expected ? undefined : 'SignatureDoesNotMatch'
  }
}
