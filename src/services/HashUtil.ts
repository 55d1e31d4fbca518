import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** 32 lower-case digits. Names files and compares values; it protects nothing. */
export const MD5 = (text: string): string => bytesToHex(md5(utf8ToBytes(text)))
