import { settings } from '../../config/settings'

/** Shows a shared picture or film to whoever has no app. */
const PAGE = `${settings.webOrigin}/share_media`

/** @param objectKey as the server gave it; a whole address isn't one */
export function buildMediaShareUrl(source = '', objectKey = ''): string {
  const key = String(objectKey ?? '').trim()
  const named = key && !/^https?:\/\//i.test(key) ? `&object_key=${encodeURIComponent(key)}` : ''
  return `${PAGE}?source=${encodeURIComponent(source)}${named}`
}
