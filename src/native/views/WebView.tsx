import { type ReactElement, type Ref, useImperativeHandle, useRef, useState } from 'react'
import { NativeModules, StyleSheet, View } from 'react-native'
import { WebView as NativeWebView } from 'react-native-webview'
import { isIOS } from '../platform'

export interface WebPageState {
  url: string
  /** The page's address until its title is known. */
  title: string
  canGoBack: boolean
}

export interface PageMessage {
  /** Text that the page has sent by `window.ReactNativeWebView.postMessage`. */
  data: string
  /** Address or origin of the page that sent it. */
  url: string
}

export interface WebViewHandle {
  goBack(): void
  /** Also restores a page whose process has ended. */
  reload(): void
  injectJavaScript(script: string): void
}

export interface WebViewProps {
  ref?: Ref<WebViewHandle>
  url: string
  /** Sent as the Referer header, if its characters are allowed there. */
  referer?: string
  /** Runs in every page once it has loaded. */
  script: string
  /** Called before anything is loaded, also for addresses of other apps; false blocks it. */
  allows(request: { url: string }): boolean
  onMessage(message: PageMessage): void
  onNavigation(state: WebPageState): void
  onLoadEnd(): void
  /** Called when the page's process has ended. The view is blank until `reload`. */
  onGone(): void
  renderError(): ReactElement
}

/** Printable ASCII without spaces: a line break would inject another header. */
const HEADER_WORD = /^[!-~]+$/

/** An older iOS host has to be prepared for web pages. */
const prepare = () => {
  if (isIOS) NativeModules.CommonRNModule?.adapterRCTWebview?.()
}

/** A web page inside the app. */
export function WebView({
  ref,
  url,
  referer,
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
  /** Android can't use a view whose page process has ended: a new one opens the last address. */
  const [life, setLife] = useState({ number: 0, url, isGone: false })
  const isGone = useRef(false)
  useImperativeHandle(ref, () => ({
    goBack: () => view.current?.goBack(),
    reload() {
      if (isGone.current) setLife(({ number }) => ({ number: number + 1, url: shown.current, isGone: false }))
      else view.current?.reload()
      isGone.current = false
    },
    injectJavaScript: code => view.current?.injectJavaScript(`${code};true`),
  }))
  if (life.isGone) return <View style={styles.page} />
  return (
    <NativeWebView<object>
      key={life.number}
      ref={view}
      source={{ uri: life.url, headers: HEADER_WORD.test(referer ?? '') ? { Referer: referer } : undefined }}
      // The library ignores other addresses, unless the host lists their schemes.
      originWhitelist={['*']}
      injectedJavaScript={`${script};true`}
      domStorageEnabled
      // Android would tell pages the exact place without a question.
      geolocationEnabled={false}
      // Otherwise Android opens links to new windows in the phone's browser; iOS opens them here.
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
        setLife(last => ({ ...last, isGone: true }))
        onGone()
      }}
      renderError={renderError}
    />
  )
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'white' } })
