import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** Returns the hash as 32 lower-case hexadecimal digits or as 16 bytes. For identifiers only: MD5 isn't secure. */
export function MD5(input: string | number[], asBytes?: false): string
export function MD5(input: string | number[], asBytes: true): number[]
export function MD5(input: string | number[], asBytes = false): string | number[] {
  const digest = md5(typeof input === 'string' ? utf8ToBytes(input) : Uint8Array.from(input))
  return asBytes ? [...digest] : bytesToHex(digest)
}
