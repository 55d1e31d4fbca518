import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import type { WebViewProps } from '../../../src/native/views/WebView'
import { isAndroid } from '../../phone/address'
import AppState from '../../react-native/AppState'

/** What a page finds in its window, and what the view needs of it. */
interface PageWindow {
  location: Location
  document: Document
  navigation?: EventTarget
  eval(script: string): void
  ReactNativeWebView?: { postMessage(data: string): void }
}

interface NavigateEvent extends Event {
  destination: { url: string; sameDocument: boolean }
  formData: FormData | null
}

/**
 * A frame in the place of a phone's web view. Pages of the sandbox do all that a phone's do; a browser lets nobody look
 * into pages of other origins, so those are called by their host, and have no links that come back here and no bridge.
 */
export function WebView({ ref, url, script, renderError, ...listeners }: WebViewProps) {
  const [{ pages, load }, show] = useState({ pages: [url], load: 0 })
  const [hasFailed, setFailed] = useState(false)
  const [isGone, setGone] = useState(false)
  const frame = useRef<HTMLIFrameElement>(null)
  const tell = useRef(listeners)
  tell.current = listeners
  const address = pages.at(-1)!
  const pageWindow = () => (frame.current?.contentWindow ?? undefined) as unknown as PageWindow | undefined

  /** Another frame for each page: it leaves no trace in the browser's own history, and has its bridge from the start. */
  const open = (next: string[]) => {
    setFailed(false)
    setGone(false)
    show(({ load }) => ({ pages: next, load: load + 1 }))
  }
  useImperativeHandle(ref, () => ({
    goBack: () => pages.length > 1 && open(pages.slice(0, -1)),
    reload: () => open(pages),
    injectJavaScript(code) {
      try {
        pageWindow()?.eval(code)
      } catch (error) {
        console.warn('[WebView] a script did not run', error)
      }
    },
  }))

  // The first that a phone takes back when memory is short: what is left is white.
  useEffect(() => {
    const app = AppState.addEventListener('memoryWarning', () => {
      setGone(true)
      tell.current.onGone()
    })
    return () => app.remove()
  }, [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: each frame begins once
  useLayoutEffect(() => {
    const page = pageWindow()
    if (!page) return
    if (!navigator.onLine) return setFailed(true)
    // The window of a frame that is still empty becomes the page's, if that is of the same origin.
    page.ReactNativeWebView = {
      postMessage(data) {
        // Android tells where a page is from, and no more.
        const { href, origin } = page.location
        tell.current.onMessage({ data: String(data), url: isAndroid ? origin : href })
      },
    }
  }, [load])

  const arrived = () => {
    const page = pageWindow()!
    const state = { url: address, canGoBack: pages.length > 1 }
    try {
      page.navigation?.addEventListener('navigate', event => {
        const { destination, formData } = event as NavigateEvent
        if (destination.sameDocument || formData) return
        event.preventDefault()
        if (tell.current.allows(destination)) open([...pages, destination.url])
      })
      // The back key works wherever the focus is.
      page.document.addEventListener(
        'keydown',
        event => event.key === 'Escape' && window.dispatchEvent(new KeyboardEvent('keydown', event)),
      )
      page.eval(script)
      tell.current.onNavigation({ ...state, title: page.document.title })
    } catch {
      const { host } = new URL(address, location.href)
      // Of our own pages only the browser's words about a failure can't be read.
      if (host === location.host) return setFailed(true)
      tell.current.onNavigation({ ...state, title: host })
    }
    tell.current.onLoadEnd()
  }

  if (hasFailed) return renderError()
  if (isGone) return <div style={STYLE} />
  return <iframe key={load} ref={frame} src={address} title="Web page" style={STYLE} onLoad={arrived} />
}

const STYLE = { flex: 1, minHeight: 0, border: 0, background: 'white' } as const
