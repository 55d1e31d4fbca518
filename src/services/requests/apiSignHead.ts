import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

// App and sandbox both import this file: it stands on nothing that only a phone has.

interface SignedRequest {
  /** The JSON text of the body, exactly as it is sent; empty when there is none. A GET signs its parameters. */
  body: string
  nonce: string
  /** As the caller gave it, before a query was added. */
  url: string
  /** Milliseconds since the epoch. */
  time: string
}

/** The headers that prove that a request comes from the app. */
export function apiSignHead({ body, nonce, url, time }: SignedRequest, key: string) {
  const text = `body=${body}&key=${key}&time=${time}&url=${url}&nonce=${nonce}`
  return { time, sign: bytesToHex(hmac(sha256, utf8ToBytes(key), utf8ToBytes(text))) }
}
