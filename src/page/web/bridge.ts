import { isRecord } from '../../core/isRecord'
import { parseJson } from '../../core/parseJson'

/** What a page may ask of the app. */
type PageRequest =
  | { action: 'goBackPage' | 'share' | 'initData' }
  /** Runs an address of the app, or of the web. */
  | { action: 'goRoute'; jumpUrl?: string }
  /** A picture for the gallery, as Base64 with or without "data:…," in front. */
  | { action: 'saveImage'; image: string }
  | { action: 'load'; title: string }
  /** What no page of ours says. */
  | { action: 'unknown' }

/** What the app tells a page. */
type AppMessage = { action: 'saveImage' } | { action: 'orderDetail'; data: unknown; language?: string }

const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined)

/** Reads a page's words; nothing for what is no message at all. */
export function readRequest(data: string): PageRequest | undefined {
  const words = parseJson(data)
  if (!isRecord(words)) return
  const { action } = words
  if (action === 'goBackPage' || action === 'share' || action === 'initData') return { action }
  if (action === 'goRoute') return { action, jumpUrl: textOf(words.jumpUrl) }
  const image = textOf(words.image)
  if (action === 'saveImage' && image) return { action, image }
  const title = textOf(words.title)
  // A page without a title leaves the one that the screen was opened with.
  if (action === 'load' && title) return { action, title }
  return { action: 'unknown' }
}

/** A script that hands a message to the page. Whatever the message holds, in there it is text and no script. */
export const messageScript = (message: AppMessage) =>
  `window.postMessage(${JSON.stringify(JSON.stringify(message))}, '*')`

/** Tells the app each page's title once the page is complete. */
export const LOAD_SCRIPT = `(() => {
  const tell = () => ReactNativeWebView.postMessage(JSON.stringify({ action: 'load', title: document.title }))
  if (document.readyState === 'complete') tell()
  else addEventListener('load', tell)
})()`

export const PAUSE_SCRIPT = `document.querySelectorAll('video').forEach(video => video.pause())`
