import { ActivityIndicator, Image, StyleSheet, View } from 'react-native'
import enhance from '../../../assets/outfits/enhance.png'
import failed from '../../../assets/outfits/failed.png'
import { ActionBar } from '../../../components/ActionBar'
import { Announcement } from '../../../components/Announcement'
import { RemoteImage } from '../../../components/basic/RemoteImage'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { SafeAreaFooter, SafeAreaHeader } from '../../../components/safeArea/SafeAreaOverlay'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import type { PageOptions } from '../../../navigation/toolkit/PageOptions'
import { CustomClothModal } from '../CustomClothModal'
import { CostumePreviewVM } from './CostumePreviewVM'
import { FigureInScene } from './FigureInScene'

/** Previews the role in a scene before the picture is used for an outfit. */
export class CostumePreviewPage extends basePage<Screens['CostumePreviewPage']> {
  static override pageName = 'CostumePreviewPage'
  static override options: PageOptions = {
    // Swipes move the figure instead.
    popGesture: false,
  }

  readonly #vm = this.retainStore(() => new CostumePreviewVM(this.props, this.handlerBack))

  override leave() {
    this.#vm.requestBack()
  }

  _render() {
    const vm = this.#vm
    const { isReady, tryOn, hasFailed, alert } = vm
    return (
      <View style={styles.page}>
        {!isReady && !hasFailed && (
          <RemoteImage
            source={{ uri: vm.request.imageUrl }}
            resizeMode="contain"
            blurRadius={12}
            style={[StyleSheet.absoluteFill, styles.source]}
          />
        )}
        {tryOn.status === 'success' && <FigureInScene vm={vm} />}
        {isReady && <LinearGradient colors={DOWN} style={[styles.haze, styles.upper]} />}
        {isReady && <LinearGradient colors={UP} style={[styles.haze, styles.lower]} />}
        {!isReady && this.#waiting()}
        <SafeAreaHeader style={styles.bar}>
          <ActionBar />
        </SafeAreaHeader>
        {isReady && this.#choices()}
        {this.#enhancement()}
        <ScreenAlertView alert={alert} />
      </View>
    )
  }

  #waiting() {
    const { hasFailed, tryOn, isSubmitting, skipPrice, requestSkip, again } = this.#vm
    const title = t(
      hasFailed
        ? 'costumePreview.text.couldn_t_generate_the_preview'
        : tryOn.status === 'success'
          ? 'costumePreview.text.loading_preview'
          : 'costumePreview.text.generating_preview',
    )
    const skip = t(isSubmitting ? 'costumePreview.btn.submitting' : 'costumePreview.text.skip_preview')
    return (
      <View style={styles.waiting}>
        <Announcement announceOnMount text={title} />
        {hasFailed ? (
          <Image source={failed} style={styles.mark} />
        ) : (
          <ActivityIndicator size="large" color={Palette.text} />
        )}
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {hasFailed && !!tryOn.reason && <Text style={styles.hint}>{tryOn.reason}</Text>}
        <Text style={styles.hint}>
          {t(
            hasFailed
              ? 'costumePreview.text.please_retry_or_skip_the'
              : 'costumePreview.text.please_keep_your_screen_unlocked',
          )}
        </Text>
        <View style={styles.ways}>
          <QuietButton
            testID="preview-skip"
            title={skip}
            diamonds={isSubmitting ? undefined : skipPrice}
            isDisabled={isSubmitting}
            onPress={requestSkip}
          />
          {hasFailed && (
            <MainButton
              testID="preview-again"
              title={t('costumePreview.text.preview_again')}
              isDisabled={isSubmitting}
              onPress={again}
            />
          )}
        </View>
      </View>
    )
  }

  #choices() {
    const { isSubmitting, enhancement, price, onConfirm } = this.#vm
    const isBusy = isSubmitting || enhancement.isPreparing
    return (
      <SafeAreaFooter style={styles.foot}>
        <View style={styles.choices}>
          <DebounceButton
            testID="preview-enhance"
            activeOpacity={0.7}
            disabled={isBusy}
            style={[styles.enhance, isBusy && styles.off]}
            onPress={() => void enhancement.open()}
          >
            <Image source={enhance} style={styles.icon} />
            <Text numberOfLines={1} style={styles.enhanceText}>
              {t('costumePreview.btn.ai_enhancement')}
            </Text>
          </DebounceButton>
          <View style={styles.confirm}>
            <MainButton
              testID="preview-confirm"
              title={t(isSubmitting ? 'costumePreview.btn.submitting' : 'identitySelect.btn.confirm')}
              // There is no room for both text and price.
              diamonds={isSubmitting ? undefined : price}
              first="price"
              isBusy={isSubmitting}
              onPress={() => void onConfirm()}
            />
          </View>
        </View>
        <Text style={styles.hint}>{t('costumePreview.text.the_background_is_for_preview')}</Text>
      </SafeAreaFooter>
    )
  }

  #enhancement() {
    const { enhancement, isSubmitting, price } = this.#vm
    if (!enhancement.isOpen) return null
    return (
      <CustomClothModal
        ref={sheet => {
          enhancement.sheet = sheet
        }}
        clothingDesc={enhancement.written ?? enhancement.prompt}
        customImageUrl={enhancement.referenceUrl}
        diamonds={price}
        submitting={isSubmitting || enhancement.isPreparing}
        onWrite={enhancement.write}
        onGenerate={words => void enhancement.generate(words)}
        onPickImage={() => void enhancement.pickReference()}
        onDeleteImage={enhancement.deleteReference}
        onClose={enhancement.closed}
      />
    )
  }
}

const DOWN = [alpha(Palette.night, 0.8), alpha(Palette.night, 0)]
const UP = [alpha(Palette.night, 0), alpha(Palette.night, 0.95)]

const styles = responsiveStyles(() => ({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Palette.well },
  source: { opacity: 0.35 },
  haze: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  upper: { top: 0, height: W(240) },
  lower: { bottom: 0, height: W(520) },
  bar: { position: 'absolute', left: 0, right: 0, top: 0 },
  waiting: {
    ...StyleSheet.absoluteFill,
    paddingHorizontal: W(64),
    alignItems: 'center',
    justifyContent: 'center',
    rowGap: W(20),
  },
  mark: { width: W(96), height: W(96) },
  title: {
    fontSize: W(36),
    lineHeight: W(52),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.text,
  },
  hint: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.textSoft },
  ways: { marginTop: W(28), flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: W(20) },
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  choices: {
    marginBottom: W(20),
    paddingHorizontal: W(42),
    flexDirection: 'row',
    alignSelf: 'center',
    columnGap: W(24),
    width: W(750),
  },
  enhance: {
    flex: 1,
    height: W(90),
    paddingHorizontal: W(16),
    borderRadius: W(45),
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(12),
    borderColor: alpha(Palette.light, 0.4),
    backgroundColor: alpha(Palette.night, 0.5),
  },
  off: { opacity: 0.5 },
  icon: { width: W(36), height: W(36) },
  enhanceText: {
    flexShrink: 1,
    fontSize: W(28),
    lineHeight: W(40),
    fontWeight: '600',
    color: Palette.text,
  },
  confirm: { flex: 1 },
}))
