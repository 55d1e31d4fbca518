import { reaction } from 'mobx'
import { createRef } from 'react'
import { Image, View } from 'react-native'
import more from '../../../assets/media/icon_more.png'
import { ActionBar } from '../../../components/ActionBar'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { ShareActionSheet } from '../../../components/media/ShareActionSheet'
import { SafeAreaLayout } from '../../../components/safeArea/SafeAreaLayout'
import { SafeAreaFooter, SafeAreaHeader } from '../../../components/safeArea/SafeAreaOverlay'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import type { FilmPlayerHandle } from '../../../native/media/FilmPlayer'
import { orientation } from '../../../native/orientation'
import { isAndroid } from '../../../native/platform'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { basePage } from '../../../navigation/basePage'
import { OrientationPolicy } from '../../../navigation/OrientationPolicy'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { FilmStage } from './FilmStage'
import { PlayBar } from './PlayBar'
import { ShortDramaPlayerVM } from './ShortDramaPlayerVM'

/** Plays a short drama full screen; wide ones can be turned to landscape. */
export class ShortDramaPlayerPage extends basePage<Screens['ShortDramaPlayerPage']> {
  static override pageName = 'ShortDramaPlayerPage'
  static override options = { layout: { componentBackgroundColor: Palette.dark }, eventTitle: '短剧播放器' }

  readonly #player = createRef<FilmPlayerHandle>()
  readonly #vm = new ShortDramaPlayerVM(this.props, {
    seek: time => this.#player.current?.seek(time),
    leave: () => this.#close(),
  })
  /** Older Android hosts can't lock landscape: the screen then follows the phone's rotation. */
  readonly #followsHand = isAndroid && !orientation.supportsLandscapeRight()

  override start() {
    const { componentId } = this.props
    const end = this.#vm.start()
    this.#turn('portrait')
    const stopWatching = reaction(
      () => this.#vm.areControlsShown,
      visible => Router.mergeOptions(componentId, { statusBar: { visible, style: 'light' } }),
    )
    return () => {
      stopWatching()
      end()
      OrientationPolicy.clearOrientationRequest(componentId)
    }
  }

  override componentDidDisappear() {
    super.componentDidDisappear()
    this.#vm.pause()
  }

  /** In landscape the first press returns to portrait, the second one leaves. */
  override leave() {
    if (!this.isGuarded) return this.#close()
    this.#turn('portrait')
    // In split screen and on tablets the rotation may be ignored. Counting as upright, the page is left by the next
    // press.
    this.#vm.turned(false)
  }

  override get isGuarded() {
    return this.#vm.isLandscape && !this.#followsHand
  }

  #turn(way: 'portrait' | 'right') {
    OrientationPolicy.requestOrientation(this.props.componentId, this.#followsHand ? 'auto' : way)
  }

  #close() {
    this.#turn('portrait')
    this.handlerBack()
  }

  _render() {
    const vm = this.#vm
    return (
      <View
        style={styles.page}
        onLayout={({ nativeEvent: { layout } }) => vm.turned(layout.width > layout.height)}
      >
        <SafeAreaLayout>
          {({ width, height }) => (
            <FilmStage
              ref={this.#player}
              vm={vm}
              cover={this.props.coverUri}
              width={width}
              height={height}
              onTurn={vm.isLandscape || this.#followsHand ? undefined : () => this.#turn('right')}
            />
          )}
        </SafeAreaLayout>
        {vm.areControlsShown && this.#controls()}
        {vm.isSheetOpen && (
          <ShareActionSheet actions={vm.actions} onPress={vm.act} onCancel={vm.closeSheet} />
        )}
        <ScreenAlertView alert={vm.alert} />
      </View>
    )
  }

  #controls() {
    const vm = this.#vm
    return (
      <>
        <LinearGradient colors={DOWN} style={[styles.haze, styles.upper]} />
        <SafeAreaHeader style={styles.bar}>
          <ActionBar
            title={t('shortDramaPlayer.title.drama_player')}
            menuNodes={
              <DebounceButton
                testID="more"
                accessibilityLabel={t('shortDramaPlayer.text.more')}
                activeOpacity={0.7}
                onPress={vm.openSheet}
              >
                <Image source={more} style={styles.more} />
              </DebounceButton>
            }
          />
        </SafeAreaHeader>
        {vm.state !== 'failed' && (
          <>
            <LinearGradient colors={UP} style={[styles.haze, styles.lower]} />
            <SafeAreaFooter style={styles.foot}>
              <PlayBar vm={vm} />
            </SafeAreaFooter>
          </>
        )}
      </>
    )
  }
}

const DOWN = [alpha(Palette.dark, 0.66), 'transparent']
const UP = ['transparent', alpha(Palette.dark, 0.76)]

const styles = responsiveStyles(() => ({
  page: { flex: 1, backgroundColor: Palette.dark },
  haze: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  upper: { top: 0, height: W(190) },
  lower: { bottom: 0, height: W(230) },
  bar: { position: 'absolute', left: 0, right: 0, top: 0 },
  more: { width: W(40), height: W(40) },
  foot: { position: 'absolute', left: W(42), right: W(42), bottom: 0 },
}))
