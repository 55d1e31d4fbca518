import { Image, StyleSheet } from 'react-native'
import close from '../../assets/chat/icon_fullScreen_close.png'
import { RemoteImage } from '../../components/basic/RemoteImage'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { DelayedSpinner } from '../../components/DelayedSpinner'
import { SafeAreaOverlay } from '../../components/safeArea/SafeAreaOverlay'
import { ensureCachedPreviewVideoFile } from '../../components/segments/PreviewVideoCache'
import { SegmentVideo } from '../../components/segments/SegmentVideo'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { pictureAddress } from '../../native/files/fileAddress'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import type { Screens } from '../../navigation/Screens'
import { toast } from '../../services/Toast'
import { DriftingMedium } from './DriftingMedium'
import { MediaFullScreenVM } from './MediaFullScreenVM'

/** Shows a moment's picture or video full screen. A tap toggles the controls. */
export class MediaFullScreenPage extends basePage<Screens['MediaFullScreenPage']> {
  static override pageName = 'MediaFullScreenPage'
  static override options = { layout: { componentBackgroundColor: Palette.dark } }

  readonly #vm = this.attachStore(new MediaFullScreenVM(this.props))

  #tapped = () => {
    this.#vm.toggleClose()
    Router.mergeOptions(this.props.componentId, {
      statusBar: { visible: this.#vm.isCloseShown, style: 'light' },
    })
  }

  _render() {
    const { mediaUri = '', coverUri } = this.props
    const { isVideo, isLoading, localUri, isCloseShown, segments } = this.#vm
    return (
      <>
        <DriftingMedium onTap={this.#tapped}>
          {coverUri && (
            <RemoteImage source={{ uri: pictureAddress(coverUri) }} fadeDuration={0} style={styles.fill} />
          )}
          {!isVideo && mediaUri !== '' && (
            <RemoteImage
              source={{ uri: pictureAddress(mediaUri) }}
              fadeDuration={0}
              style={styles.fill}
              onError={() => toast(t('chat.album.image_load_failed'))}
            />
          )}
          {localUri !== '' && (
            <SegmentVideo
              uri={localUri}
              firstUrl={mediaUri}
              {...segments}
              prepare={ensureCachedPreviewVideoFile}
              style={styles.fill}
              onError={this.#vm.unplayable}
              onDamaged={this.#vm.dropFile}
            />
          )}
        </DriftingMedium>
        {isLoading && <DelayedSpinner color={Palette.text} />}
        {isCloseShown && (
          <SafeAreaOverlay includeAndroidInsets>
            <DebounceButton
              testID="close"
              accessibilityLabel={t('common.btn.return')}
              activeOpacity={0.75}
              hitSlop={W(20)}
              style={controls.close}
              onPress={this.handlerBack}
            >
              <Image source={close} style={controls.icon} />
            </DebounceButton>
          </SafeAreaOverlay>
        )}
      </>
    )
  }
}

const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill, resizeMode: 'cover' },
})

const controls = responsiveStyles(() => ({
  close: {
    position: 'absolute',
    top: W(18),
    right: W(28),
    width: W(60),
    height: W(60),
    justifyContent: 'center',
    alignItems: 'center',
  },
  icon: { width: W(52), height: W(52) },
}))
