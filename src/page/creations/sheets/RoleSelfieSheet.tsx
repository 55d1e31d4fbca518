import { View } from 'react-native'
import { RemoteImage } from '../../../components/basic/RemoteImage'
import { Text } from '../../../components/basic/Text'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { VideoTierSlider } from '../../../components/media/VideoTierSlider'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { Wallet } from '../../../services/diamonds/Wallet'
import type { Creations } from '../Creations'
import { CreationSheet, OrderButton } from './CreationSheet'

/** Orders a short film that the role takes of itself in the current scene and outfit. */
export const RoleSelfieSheet = observer(function RoleSelfieSheet({ creations }: { creations: Creations }) {
  const { pictures } = creations
  const isBusy = pictures.roleSelfieSubmitting
  return (
    <CreationSheet
      testID="RoleSelfieSheet"
      isVisible={pictures.showRoleSelfieGenerateModal}
      title={t('chat.role_selfie.title')}
      isBusy={isBusy}
      order={
        <OrderButton
          price={pictures.selfiePrice}
          onRetry={creations.prices.generateDiamondCostLoading ? undefined : creations.askForPrices}
          isBusy={isBusy}
          balance={diamondsText()}
          onPress={() => background(pictures.onGenerateRoleSelfie(), 'order a selfie')}
        />
      }
      onClose={pictures.closeRoleSelfieGenerateModal}
    >
      <Text style={styles.note}>{t('chat.role_selfie.description')}</Text>
      <View style={styles.picture}>
        {pictures.backgroundImage !== '' && (
          <RemoteImage source={{ uri: pictures.backgroundImage }} resizeMode="cover" style={styles.scene} />
        )}
        <LinearGradient
          colors={SHADE}
          locations={[0.34, 0.72]}
          start={LEFT}
          end={RIGHT}
          style={styles.scene}
        />
        {pictures.roleSelfieClothingUrl !== '' && (
          <RemoteImage
            source={{ uri: pictures.roleSelfieClothingUrl }}
            resizeMode="contain"
            style={styles.role}
          />
        )}
        <View style={styles.words}>
          <Text style={styles.heading}>{t('chat.role_selfie.preview.title')}</Text>
          <Text style={styles.caption}>{t('chat.role_selfie.preview.description')}</Text>
        </View>
      </View>
      <FilmLength creations={creations} isBusy={isBusy} />
    </CreationSheet>
  )
})

export const diamondsText = () =>
  t('chat.user_photo_picker.diamond_balance', {
    values: { diamondBalance: Wallet.balance ?? NO_FIGURE },
  })

/** Slider for the length of the role's films, on which the price depends. */
export const FilmLength = observer(function FilmLength({
  creations,
  isBusy,
}: {
  creations: Creations
  isBusy: boolean
}) {
  const { tier } = creations.pictures
  return (
    <VideoTierSlider
      value={tier.seconds}
      disabled={!tier.ready || isBusy}
      onChange={tier.select}
      style={styles.length}
    />
  )
})

const SHADE = [alpha(Palette.night, 0), alpha(Palette.night, 0.74)]

const styles = responsiveStyles(() => ({
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  picture: {
    aspectRatio: 666 / 440,
    marginTop: W(28),
    borderRadius: W(32),
    overflow: 'hidden',
    backgroundColor: Palette.well,
  },
  scene: { position: 'absolute', width: '100%', height: '100%' },
  // In parts of the picture, which is narrower in landscape.
  role: { position: 'absolute', left: '-28%', bottom: '-59%', width: '111%', aspectRatio: 1 },
  words: {
    position: 'absolute',
    left: '56%',
    right: W(16),
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    rowGap: W(8),
  },
  heading: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  caption: { fontSize: W(26), lineHeight: W(36), color: Palette.textSoft },
  length: { marginTop: W(36) },
}))
