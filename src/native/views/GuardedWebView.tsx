import { StyleSheet } from 'react-native'
import { WebView } from 'react-native-webview'
import type { PageMessage } from './WebView'

export interface GuardedWebViewProps {
  url: string
  /** Runs in the page itself once it has been read, not in its frames. */
  script: string
  /** Asked before anything is loaded. Androids ask about the page alone, and don't say so. */
  allows(request: { url: string; isTopFrame?: boolean }): boolean
  onMessage(message: PageMessage): void
  onLoadEnd(): void
  /** The page couldn't be loaded, or its process has ended. */
  onFail(): void
}

/** One page that can neither be left nor open others. */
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
    javaScriptCanOpenWindowsAutomatically={false}
    setSupportMultipleWindows
    // Without a listener an Android hands a page's links to new windows to the phone's browser.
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
