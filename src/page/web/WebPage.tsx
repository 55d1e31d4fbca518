import { useEffect, useState } from 'react'
import { Linking, StyleSheet, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import type { ButtonProps } from '../../components/buttons/Button'
import { KeyboardAvoidingSpacer } from '../../components/keyboard/KeyboardAvoidingSpacer'
import { SafeArea } from '../../components/safeArea/SafeArea'
import { useRetryOnReconnect } from '../../components/useRetryOnReconnect'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { gallery } from '../../native/pictures/gallery'
import { isIOS } from '../../native/platform'
import { WebView, type WebViewProps } from '../../native/views/WebView'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import type { Screens } from '../../navigation/Screens'
import type { PageOptions } from '../../navigation/toolkit/PageOptions'
import { PermissionManager } from '../../services/PermissionManager'
import { FileUtil } from '../../services/saved/FileUtil'
import { BottomButtonBar } from './BottomButtonBar'
import { LOAD_SCRIPT } from './bridge'
import { buttonsOf } from './topBarButtons'
import { WebPageVM } from './WebPageVM'

type Props = Screens['WebPage'] & { bottomBtn?: ButtonProps }

/** Shows a web page in the app. */
export class WebPage extends basePage<Props> {
  static override pageName = 'WebPage'
  static override options = ({ title, url, showCloseButton, orderDetail }: Props): PageOptions => ({
    topBar: {
      visible: true,
      title: { text: title || url, color: Palette.dark },
      background: { color: Palette.text },
      leftButtons: buttonsOf(showCloseButton ? 'close' : 'back'),
      rightButtons: orderDetail ? buttonsOf('saveImage') : [],
    },
    statusBar: { style: 'dark' },
    layout: { componentBackgroundColor: Palette.paper },
  })

  readonly vm = new WebPageVM(this.props, {
    close: this.handlerBack,
    goHome: () => Router.runPopToRootAction(),
    isInSight: () => Router.isInSight(this.props.componentId),
    run: address => Router.runURIAction(address),
    openElsewhere: address => Linking.openURL(address),
    setTopBar: topBar => Router.mergeOptions(this.props.componentId, { topBar }),
    maySave: () => PermissionManager.checkMediaSavePermission(),
    saveImage: async image => void (await gallery.saveImage(await FileUtil.saveBase64Image(image))),
  })

  override componentDidDisappear() {
    super.componentDidDisappear()
    this.vm.stopVideo()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.vm.end()
  }

  override leave() {
    this.vm.goBack()
  }

  override get isGuarded() {
    return this.vm.isInSteps
  }

  override navigationButtonPressed({ buttonId }: { buttonId: string }) {
    this.vm.press(buttonId)
  }

  override _render() {
    const { vm } = this
    const { url, customWXReferer, bottomBtn } = this.props
    return (
      <SafeArea edges={bottomBtn && !isIOS ? SIDES : EDGES} style={styles.page}>
        <Page
          ref={vm.setWebViewRef}
          url={url}
          referer={customWXReferer}
          script={LOAD_SCRIPT}
          allows={vm.onShouldStartLoadWithRequest}
          onMessage={vm.onMessage}
          onNavigation={vm.onNavigationStateChange}
          onLoadEnd={vm.onLoadEnd}
          onGone={vm.onGone}
          reload={vm.willReloadWebView}
          isBroken={vm.hasFailed}
        />
        {bottomBtn && <BottomButtonBar isBottom withoutBottomSpace={isIOS} btns={[bottomBtn]} />}
        {/* iPhones' web views make room by themselves. */}
        {!isIOS && <KeyboardAvoidingSpacer />}
      </SafeArea>
    )
  }
}

interface PageProps extends Omit<WebViewProps, 'renderError'> {
  reload(): void
  /** The page has loaded, but shows nothing. */
  isBroken: boolean
}

/** Loads a page again once the phone is back online after a failure. */
function Page({ reload, isBroken, ...page }: PageProps) {
  const [hasFailed, setFailed] = useState(false)
  useRetryOnReconnect(hasFailed, reload)
  const failure = <Failure reload={reload} appears={setFailed} />
  return (
    <View style={styles.page}>
      <WebView {...page} renderError={() => failure} />
      {isBroken && failure}
    </View>
  )
}

interface FailureProps {
  reload(): void
  appears(isVisible: boolean): void
}

/** Covers a page that couldn't be loaded. */
function Failure({ reload, appears }: FailureProps) {
  useEffect(() => {
    appears(true)
    return () => appears(false)
  }, [appears])
  return (
    <View style={styles.failure}>
      <Text style={styles.explanation}>{t('webPage.text.oops_something_went_wrong_with')}</Text>
      <TouchableOpacity style={styles.reload} onPress={reload}>
        <Text style={styles.reloadText}>{t('common.text.reload')}</Text>
      </TouchableOpacity>
    </View>
  )
}

/** Without "top": the top bar already respects that inset. */
const EDGES = ['bottom', 'left', 'right'] as const
/** For Android with a button bar, which adds the bottom inset itself. */
const SIDES = ['left', 'right'] as const
const RELOAD_EDGE = '#C9CDD4'

const styles = responsiveStyles(() => ({
  page: { flex: 1, backgroundColor: Palette.paper },
  failure: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.paper,
  },
  explanation: { fontSize: W(30), lineHeight: W(46), textAlign: 'center', color: Palette.ink },
  reload: {
    marginTop: W(64),
    paddingVertical: W(18),
    paddingHorizontal: W(48),
    borderWidth: 1,
    borderRadius: W(44),
    borderColor: RELOAD_EDGE,
  },
  reloadText: { fontSize: W(30), color: Palette.ink },
}))
