import { settings } from '../../config/settings'

/** Web page that shows a shared picture or video to people without the app. */
const PAGE = `${settings.webOrigin}/share_media`

/** @param objectKey the server's key of the file; left out of the link if it is a web address */
export function buildMediaShareUrl(source = '', objectKey = ''): string {
  const key = String(objectKey ?? '').trim()
  const named = key && !/^https?:\/\//i.test(key) ? `&object_key=${encodeURIComponent(key)}` : ''
  return `${PAGE}?source=${encodeURIComponent(source)}${named}`
}
