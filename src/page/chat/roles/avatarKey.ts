import { withoutSignature } from '../../../services/values/signedUrls'

/** Combines two 32-bit hashes, which is fast and makes collisions unlikely. */
function hash(text: string) {
  let fnv = 2166136261
  let djb2 = 5381
  for (let at = 0; at < text.length; at++) {
    const unit = text.charCodeAt(at)
    fnv = Math.imul(fnv ^ unit, 16777619) >>> 0
    djb2 = (Math.imul(djb2, 33) + unit) >>> 0
  }
  return `${fnv.toString(36)}_${djb2.toString(36)}`
}

function extensionOf(signature: string) {
  if (signature.includes('format,webp')) return 'webp'
  const [, extension = ''] = signature.split('?', 1)[0]!.match(/\.([^./]+)$/) ?? []
  const known = ['png', 'jpg', 'jpeg', 'webp', 'gif']
  return known.find(one => one === extension.toLowerCase()) ?? 'img'
}

/** Returns the file name of a cached picture; empty without a picture. */
export function avatarKey(url: unknown): string {
  const signature = withoutSignature(url)
  return signature && `avatar_${hash(signature)}.${extensionOf(signature)}`
}
