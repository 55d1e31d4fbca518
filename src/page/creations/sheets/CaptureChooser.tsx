import { Image, type ImageSourcePropType, ScrollView, View } from 'react-native'
import beta from '../../../assets/chat/beta.png'
import camera from '../../../assets/chat/capture_camera.png'
import drama from '../../../assets/chat/choice_drama.png'
import selfie from '../../../assets/chat/choice_selfie.png'
import together from '../../../assets/chat/choice_together.png'
import { Text } from '../../../components/basic/Text'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { CloseBelow } from '../../../components/dialogs/DialogParts'
import { SafeArea } from '../../../components/safeArea/SafeArea'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { BaseModal } from '../../../navigation/BaseModal'
import type { Creations } from '../Creations'

/** The choice between selfie, group photo and short drama. */
export const CaptureChooser = observer(function CaptureChooser({ creations }: { creations: Creations }) {
  const { pictures, shortDrama, closeSelfieModal } = creations
  return (
    <BaseModal
      visible={creations.isChoosing}
      backdropColor={alpha(Palette.dark, 0.68)}
      onBackPress={closeSelfieModal}
    >
      <SafeArea style={styles.screen}>
        <ScrollView bounces={false} contentContainerStyle={styles.centre}>
          <View role="dialog" accessibilityLabel={t('chat.title.record_this_moment')} testID="CaptureChooser">
            <LinearGradient colors={GROUND} locations={[0, 0.46]} style={styles.card}>
              <Text role="heading" style={styles.title}>
                {t('chat.title.record_this_moment')}
              </Text>
              <Text style={styles.note}>{t('chat.text.choose_how_to_capture_your')}</Text>
              <Choice
                name="selfie"
                icon={selfie}
                title={t('chat.role_selfie.preview.title')}
                onPress={pictures.onRoleSelfiePress}
              />
              <Choice
                name="together"
                icon={together}
                title={t('chat.text.take_a_photo_with_me')}
                onPress={() => background(pictures.onTogetherPress(), 'choose a portrait')}
              />
              <Choice
                name="drama"
                icon={drama}
                title={t('chat.short_drama.title')}
                badge={beta}
                onPress={shortDrama.onShortDramaPress}
              />
            </LinearGradient>
            <View style={styles.camera}>
              <Image source={camera} style={styles.cameraPicture} />
            </View>
          </View>
          <CloseBelow onPress={closeSelfieModal} />
        </ScrollView>
      </SafeArea>
    </BaseModal>
  )
})

interface ChoiceProps {
  name: string
  icon: ImageSourcePropType
  title: string
  badge?: ImageSourcePropType
  onPress(): void
}

const Choice = ({ name, icon, title, badge, onPress }: ChoiceProps) => (
  <View style={styles.option}>
    <GradientButton
      testID={`capture-${name}`}
      accessibilityLabel={title}
      colors={QUIET_LIGHT}
      style={styles.choice}
      onPress={onPress}
    >
      <Image source={icon} style={styles.icon} />
      <Text numberOfLines={1} style={styles.choiceTitle}>
        {title}
      </Text>
    </GradientButton>
    {/* Outside of the button: on iOS a gradient cuts off what leaves it. */}
    {badge && (
      <View style={styles.badge}>
        <Image source={badge} style={styles.badgePicture} />
      </View>
    )}
  </View>
)

const GROUND = ['#3A3272', Palette.card]
const QUIET_LIGHT = ['#6A58C8', '#5442B4']

const styles = responsiveStyles(() => ({
  screen: { flex: 1 },
  centre: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: W(40) },
  card: {
    width: W(628),
    marginTop: W(110),
    paddingTop: W(116),
    paddingHorizontal: W(36),
    paddingBottom: W(40),
    borderRadius: W(48),
  },
  camera: { position: 'absolute', top: 0, left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  cameraPicture: { width: W(248), height: W(203) },
  title: {
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.text,
  },
  note: {
    marginTop: W(8),
    marginBottom: W(32),
    paddingHorizontal: W(60),
    fontSize: W(26),
    lineHeight: W(36),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  option: { marginTop: W(20) },
  choice: {
    height: W(104),
    paddingHorizontal: W(32),
    borderRadius: W(52),
    flexDirection: 'row',
    columnGap: W(16),
  },
  icon: { width: W(40), height: W(40) },
  choiceTitle: {
    flexShrink: 1,
    fontSize: W(30),
    lineHeight: W(42),
    fontWeight: '600',
    color: Palette.text,
  },
  badge: { position: 'absolute', right: W(26), top: -W(12), pointerEvents: 'none' },
  badgePicture: { width: W(64), height: W(30) },
}))
