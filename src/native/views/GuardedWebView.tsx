import { StyleSheet } from 'react-native'
import { WebView } from 'react-native-webview'
import type { PageMessage } from './WebView'

export interface GuardedWebViewProps {
  url: string
  /** Runs in the page once it has loaded, but not in its frames. */
  script: string
  /** Called before anything is loaded. Android only asks about the page itself, and without `isTopFrame`. */
  allows(request: { url: string; isTopFrame?: boolean }): boolean
  onMessage(message: PageMessage): void
  onLoadEnd(): void
  /** Called if the page couldn't be loaded, or its process has ended. */
  onFail(): void
}

/** Shows a single web page, which can neither be left nor open others. */
export const GuardedWebView = ({
  url,
  script,
  allows,
  onMessage,
  onFail,
  ...events
}: GuardedWebViewProps) => (
  <WebView<object>
    {...events}
    source={{ uri: url }}
    originWhitelist={['https://*', 'about:blank', 'about:srcdoc']}
    injectedJavaScript={`${script};true`}
    injectedJavaScriptForMainFrameOnly
    domStorageEnabled
    // Android would tell pages the exact place without a question.
    geolocationEnabled={false}
    javaScriptCanOpenWindowsAutomatically={false}
    setSupportMultipleWindows
    // Without a listener, Android opens links to new windows in the phone's browser.
    onOpenWindow={() => {}}
    mixedContentMode="never"
    thirdPartyCookiesEnabled
    sharedCookiesEnabled={false}
    style={styles.page}
    onShouldStartLoadWithRequest={allows}
    onMessage={({ nativeEvent }) => onMessage(nativeEvent)}
    onError={onFail}
    onHttpError={onFail}
    onContentProcessDidTerminate={onFail}
    onRenderProcessGone={onFail}
  />
)

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } })
