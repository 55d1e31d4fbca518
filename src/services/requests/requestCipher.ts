import { gcm } from '@noble/ciphers/aes.js'
import { bytesToHex, bytesToUtf8, hexToBytes, utf8ToBytes } from '@noble/ciphers/utils.js'

// The sandbox imports this file, too: don't import anything that needs a phone.

const NONCE_LENGTH = 12

/**
 * Encrypts a request or a response with AES-GCM. Returns hexadecimal text: the nonce, then the ciphertext with its tag.
 * @param key 32 bytes as hexadecimal digits
 * @param nonce 12 random bytes as hexadecimal digits; must never repeat
 */
export function encryptText(text: string, key: string, nonce: string): string {
  return nonce + bytesToHex(gcm(hexToBytes(key), hexToBytes(nonce)).encrypt(utf8ToBytes(text)))
}

/** Throws if the text was encrypted with another key or has been altered. */
export function decryptText(encrypted: string, key: string): string {
  const bytes = hexToBytes(encrypted)
  return bytesToUtf8(
    gcm(hexToBytes(key), bytes.subarray(0, NONCE_LENGTH)).decrypt(bytes.subarray(NONCE_LENGTH)),
  )
}
