import { type ReactElement, type Ref, useImperativeHandle, useRef, useState } from 'react'
import { NativeModules, StyleSheet } from 'react-native'
import { WebView as NativeWebView } from 'react-native-webview'
import { isIOS } from '../platform'

export interface WebPageState {
  url: string
  /** The address itself while the page hasn't told its title. */
  title: string
  canGoBack: boolean
}

export interface PageMessage {
  /** What the page said through `window.ReactNativeWebView.postMessage`. */
  data: string
  /** Who said it: the address of the page, or its origin. */
  url: string
}

export interface WebViewHandle {
  goBack(): void
  /** Also brings back a page that has gone. */
  reload(): void
  /** Runs a script in the page that is shown. */
  injectJavaScript(script: string): void
}

export interface WebViewProps {
  ref?: Ref<WebViewHandle>
  url: string
  /** Sent along as the page that leads here, if it is a word that a header may hold. */
  referer?: string
  /** Of the app's own links: they are asked about too. */
  scheme: string
  /** Runs in every page once it has been read. */
  script: string
  /** Asked before anything is loaded. */
  allows(request: { url: string }): boolean
  onMessage(message: PageMessage): void
  onNavigation(state: WebPageState): void
  onLoadEnd(): void
  /** Memory was short, and the system ended the page: where it stood is white. */
  onGone(): void
  renderError(): ReactElement
}

/** Nothing that could end the line. */
const HEADER_WORD = /^[!-~]+$/

/** Older hosts need to be told that there will be web pages. */
const prepare = () => {
  if (isIOS) NativeModules.CommonRNModule?.adapterRCTWebview?.()
}

/** A page of the web inside the app. */
export function WebView({
  ref,
  url,
  referer,
  scheme,
  script,
  allows,
  onMessage,
  onNavigation,
  onLoadEnd,
  onGone,
  renderError,
}: WebViewProps) {
  useState(prepare)
  const view = useRef<NativeWebView<object>>(null)
  const shown = useRef(url)
  /** An Android's view is of no use once its page has gone: another one begins where that one was. */
  const [life, setLife] = useState({ number: 0, url })
  const isGone = useRef(false)
  useImperativeHandle(ref, () => ({
    goBack: () => view.current?.goBack(),
    reload() {
      if (isGone.current) setLife({ number: life.number + 1, url: shown.current })
      else view.current?.reload()
      isGone.current = false
    },
    injectJavaScript: code => view.current?.injectJavaScript(`${code};true`),
  }))
  return (
    <NativeWebView<object>
      key={life.number}
      ref={view}
      source={{ uri: life.url, headers: HEADER_WORD.test(referer ?? '') ? { Referer: referer } : undefined }}
      originWhitelist={['http://*', 'https://*', `${scheme}://*`]}
      injectedJavaScript={`${script};true`}
      domStorageEnabled
      // Androids would hand links to a new window to the phone's browser; iPhones open them here.
      setSupportMultipleWindows={false}
      scalesPageToFit
      allowsInlineMediaPlayback
      mediaPlaybackRequiresUserAction={false}
      style={styles.page}
      onShouldStartLoadWithRequest={allows}
      onMessage={({ nativeEvent }) => onMessage(nativeEvent)}
      onNavigationStateChange={state => {
        shown.current = state.url
        onNavigation(state)
      }}
      onLoadEnd={onLoadEnd}
      onContentProcessDidTerminate={onGone}
      onRenderProcessGone={() => {
        isGone.current = true
        onGone()
      }}
      renderError={renderError}
    />
  )
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'white' } })
