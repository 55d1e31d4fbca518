import { gcm } from '@noble/ciphers/aes.js'
import { bytesToHex, bytesToUtf8, hexToBytes, utf8ToBytes } from '@noble/ciphers/utils.js'

// App and sandbox both import this file: it stands on nothing that only a phone has.

const NONCE_LENGTH = 12

/**
 * Encrypts the text of a request or a reply with AES-GCM. The result is one text of hexadecimal digits: the nonce,
 * then the ciphertext with its tag.
 * @param key 32 bytes as hexadecimal digits
 * @param nonce 12 random bytes as hexadecimal digits; never the same twice
 */
export function encryptText(text: string, key: string, nonce: string): string {
  return nonce + bytesToHex(gcm(hexToBytes(key), hexToBytes(nonce)).encrypt(utf8ToBytes(text)))
}

/** Fails when the text was encrypted with another key, or changed on its way. */
export function decryptText(encrypted: string, key: string): string {
  const bytes = hexToBytes(encrypted)
  return bytesToUtf8(
    gcm(hexToBytes(key), bytes.subarray(0, NONCE_LENGTH)).decrypt(bytes.subarray(NONCE_LENGTH)),
  )
}
