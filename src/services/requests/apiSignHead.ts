import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

// The sandbox imports this file, too: don't import anything that needs a phone.

interface SignedRequest {
  /** The body's JSON text exactly as sent; empty without a body. For a GET the JSON text of its parameters. */
  body: string
  nonce: string
  /** As passed by the caller, before a query was added. */
  url: string
  /** Milliseconds since the epoch. */
  time: string
}

/** Returns the headers that sign a request. */
export function apiSignHead({ body, nonce, url, time }: SignedRequest, key: string) {
  const text = `body=${body}&key=${key}&time=${time}&url=${url}&nonce=${nonce}`
  return { time, sign: bytesToHex(hmac(sha256, utf8ToBytes(key), utf8ToBytes(text))) }
}
