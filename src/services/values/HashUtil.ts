import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** The digest of a text or of bytes: 32 lower-case digits, or its 16 bytes. It names things and protects nothing. */
export function MD5(input: string | number[], asBytes?: false): string
export function MD5(input: string | number[], asBytes: true): number[]
export function MD5(input: string | number[], asBytes = false): string | number[] {
  const digest = md5(typeof input === 'string' ? utf8ToBytes(input) : Uint8Array.from(input))
  return asBytes ? [...digest] : bytesToHex(digest)
}
