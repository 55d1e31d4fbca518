import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

export interface StorageCredentials {
  accessKeyId: string
  accessKeySecret: string
  stsToken: string
  region: string
}

const PAYLOAD = 'UNSIGNED-PAYLOAD'

const sign = (key: Uint8Array, text: string) => hmac(sha256, key, utf8ToBytes(text))

/**
 * Returns the headers for an upload to S3-compatible storage: AWS Signature Version 4 with an unsigned payload.
 * @param path already encoded, with a leading "/"
 */
export function storageSignature(
  host: string,
  path: string,
  credentials: StorageCredentials,
  now: Date,
): Record<string, string> {
  const { accessKeyId, accessKeySecret, stsToken, region } = credentials
  const date = now.toISOString().replace(/[-:]|\.\d+/g, '')
  const day = date.slice(0, 8)
  const headers = {
    'x-amz-content-sha256': PAYLOAD,
    'x-amz-date': date,
    'x-amz-security-token': stsToken,
  }
  const signed = Object.entries({ host, ...headers })
  const names = signed.map(([name]) => name).join(';')
  const request = ['PUT', path, '', ...signed.map(pair => pair.join(':')), '', names, PAYLOAD].join('\n')
  const scope = `${day}/${region}/s3/aws4_request`
  const text = ['AWS4-HMAC-SHA256', date, scope, bytesToHex(sha256(utf8ToBytes(request)))].join('\n')
  const key = [day, region, 's3', 'aws4_request'].reduce(sign, utf8ToBytes(`AWS4${accessKeySecret}`))
  const signature = bytesToHex(sign(key, text))
  return {
    ...headers,
    Authorization: `AWS4-HMAC-SHA256 Credential=${accessKeyId}/${scope}, SignedHeaders=${names}, Signature=${signature}`,
  }
}
