import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import type { WebViewProps } from '../../../src/native/views/WebView'
import { isAndroid } from '../../phone/address'
import { adjustToKeyboard, focusedField, keyboardEvents } from '../../phone/keyboard'
import AppState from '../../react-native/AppState'

/** The parts of the page's window that this view uses. */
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
 * An iframe in place of the native web view. Pages of the sandbox support everything. Browsers allow no access to pages
 * of other origins: for those the title is the host name, and neither the message bridge nor intercepted links work.
 */
export function WebView({ ref, url, script, renderError, ...listeners }: WebViewProps) {
  const [{ pages, load }, show] = useState({ pages: [url], load: 0 })
  const [hasFailed, setFailed] = useState(false)
  const [isGone, setGone] = useState(false)
  const frame = useRef<HTMLIFrameElement>(null)
  const tell = useRef(listeners)
  tell.current = listeners
  const address = pages.at(-1)!
  const pageWindow = () => (frame.current?.contentWindow ?? undefined) as PageWindow | undefined

  /**
   * Opens each page in a new iframe, so that the browser's own history has no entry for it and the bridge exists from
   * the start.
   */
  const open = (next: string[]) => {
    setFailed(false)
    setGone(false)
    show(({ load }) => ({ pages: next, load: load + 1 }))
  }
  /** As on phones, a failed load has ended, too. */
  const fail = () => {
    setFailed(true)
    tell.current.onLoadEnd()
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

  // With little memory a phone ends web views first, which leaves them white.
  useEffect(() => {
    const app = AppState.addEventListener('memoryWarning', () => {
      setGone(true)
      tell.current.onGone()
    })
    return () => app.remove()
  }, [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: must run once for each iframe
  useLayoutEffect(() => {
    const page = pageWindow()
    if (!page) return
    if (!navigator.onLine) return fail()
    // The initial empty window is kept for the page if that has the same origin.
    page.ReactNativeWebView = {
      postMessage(data) {
        // Android reports only the origin.
        const { href, origin } = page.location
        tell.current.onMessage({ data: String(data), url: isAndroid ? origin : href })
      },
    }
  }, [load])

  // An iPhone's web view makes room for the keyboard itself, Android's doesn't. Both show the field.
  // biome-ignore lint/correctness/useExhaustiveDependencies: must run once for each iframe
  useEffect(() => {
    const stop = frame.current && adjustToKeyboard(frame.current)
    const stopListening = keyboardEvents.on('moved', () => {
      const field = focusedField()
      if (field?.ownerDocument === frame.current?.contentDocument) field?.scrollIntoView({ block: 'nearest' })
    })
    return () => {
      stop?.()
      stopListening()
      // A page that goes with its focus tells nobody.
      document.dispatchEvent(new FocusEvent('focusout'))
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
      // Forwards the escape key, which is the phone's back key, while the page has the focus.
      page.document.addEventListener(
        'keydown',
        event => event.key === 'Escape' && window.dispatchEvent(new KeyboardEvent('keydown', event)),
      )
      // The phone's keyboard follows the focus.
      for (const type of ['focusin', 'focusout'])
        page.document.addEventListener(type, () =>
          frame.current?.dispatchEvent(new FocusEvent(type, { bubbles: true })),
        )
      tell.current.onNavigation({ ...state, title: page.document.title })
      page.eval(script)
    } catch {
      const { host } = new URL(address, location.href)
      // For an address of the same origin this error means that the browser shows its own error page.
      if (host === location.host) return fail()
      tell.current.onNavigation({ ...state, title: host })
    }
    tell.current.onLoadEnd()
  }

  if (hasFailed) return renderError()
  if (isGone) return <div style={STYLE} />
  return <iframe key={load} ref={frame} src={address} title="Web page" style={STYLE} onLoad={arrived} />
}

const STYLE = { flex: 1, minHeight: 0, border: 0, background: 'white' } as const
