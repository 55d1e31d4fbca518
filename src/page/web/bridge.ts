import { isRecord } from '../../core/isRecord'
import { parseJson } from '../../core/parseJson'

/** Messages from a page to the app. */
type PageRequest =
  | { action: 'goBackPage' | 'share' | 'initData' }
  /** `jumpUrl` is an app link or a web address. */
  | { action: 'goRoute'; jumpUrl?: string }
  /** `image` is Base64, with or without a "data:…," prefix. */
  | { action: 'saveImage'; image: string }
  | { action: 'load'; title: string }
  /** Sent by the script below, from pages of others, too: nothing can be seen on the page. */
  | { action: 'empty' }
  /** Any other message; it is ignored. */
  | { action: 'unknown' }

/** Messages from the app to a page. */
type AppMessage = { action: 'saveImage' } | { action: 'orderDetail'; data: unknown; language?: string }

const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined)

/** Parses a page's message. Undefined if it isn't a JSON object. */
export function readRequest(data: string): PageRequest | undefined {
  const words = parseJson(data)
  if (!isRecord(words)) return
  const { action } = words
  if (action === 'goBackPage' || action === 'share' || action === 'initData' || action === 'empty')
    return { action }
  if (action === 'goRoute') return { action, jumpUrl: textOf(words.jumpUrl) }
  const image = textOf(words.image)
  if (action === 'saveImage' && image) return { action, image }
  const title = textOf(words.title)
  // Without a title, the one given by the opening screen stays.
  if (action === 'load' && title) return { action, title }
  return { action: 'unknown' }
}

/** Returns a script that posts the message to the page. Encoded twice, so that its contents can't run as code. */
export const messageScript = (message: AppMessage) =>
  `window.postMessage(${JSON.stringify(JSON.stringify(message))}, '*')`

/**
 * Sends the page's title to the app once the page has loaded, or that the page is empty: gateways answer so, and web
 * views show white. Web views put even an empty text into a "pre". A page that leads on by itself may be empty.
 */
export const LOAD_SCRIPT = `(() => {
  const isEmpty = () => /^text/.test(document.contentType) && !document.documentElement.textContent.trim() &&
    !document.querySelector('script, [http-equiv=refresh i], body :not(pre)')
  const tell = () => ReactNativeWebView.postMessage(
    JSON.stringify({ action: isEmpty() ? 'empty' : 'load', title: document.title }))
  if (document.readyState === 'complete') tell()
  else addEventListener('load', tell)
})()`

export const PAUSE_SCRIPT = `document.querySelectorAll('video').forEach(video => video.pause())`
