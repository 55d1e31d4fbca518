import { Image, type ImageSourcePropType, ScrollView, useWindowDimensions, View } from 'react-native'
import pan from '../../../../assets/chat/touch/guide_pan.png'
import pinch from '../../../../assets/chat/touch/guide_pinch.png'
import poke from '../../../../assets/chat/touch/guide_poke.png'
import rub from '../../../../assets/chat/touch/guide_rub.png'
import { Text } from '../../../../components/basic/Text'
import { MainButton } from '../../../../components/buttons/MainButton'
import { useDialog } from '../../../../components/dialogs/useDialog'
import { SafeAreaOverlay } from '../../../../components/safeArea/SafeAreaOverlay'
import { WWImage } from '../../../../components/WWImage'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import { BaseModal } from '../../../../navigation/BaseModal'

interface InteractionTutorialProps {
  /** Picture of the current role, shown behind each gesture. */
  avatarUrl: string
  onClose(): void
}

const TILES: [id: string, picture: ImageSourcePropType, title: string, description: string][] = [
  ['poke', poke, '轻点', '轻点或连点可互动部位'],
  ['rub', rub, '抚摸', '按住并来回滑动'],
  ['pinch', pinch, '缩放', '双指捏合或张开'],
  ['pan', pan, '移动', '双指同向滑动'],
]

/** From this width on, all four gestures fit side by side. */
const WIDE = 600
/**
 * Greatest width as a multiple of the window's height: in a wider card the texts under the pictures would be cut off.
 */
const WORDS_SEEN = 1.45

/** Explains the four gestures of the touch interaction. */
export const InteractionTutorial = observer(function InteractionTutorial({
  avatarUrl,
  onClose,
}: InteractionTutorialProps) {
  const { modal, hideThen } = useDialog()
  const { width, height } = useWindowDimensions()
  const isWide = width > height && width >= WIDE
  const close = hideThen(onClose)
  return (
    <BaseModal ref={modal} backdropColor={alpha(Palette.night, 0.74)} onBackPress={close}>
      <SafeAreaOverlay includeAndroidInsets contentStyle={styles.centre}>
        <View
          role="dialog"
          accessibilityLabel={FitStr('互动指南')}
          onAccessibilityEscape={close}
          testID="interaction-tutorial"
          style={[styles.card, { maxWidth: isWide ? Math.min(840, WORDS_SEEN * height) : 444 }]}
        >
          <Text role="heading" style={styles.title}>
            {FitStr('互动指南')}
          </Text>
          <ScrollView style={styles.scroll} contentContainerStyle={styles.tiles}>
            {TILES.map(([id, picture, title, description]) => (
              <View
                key={id}
                accessible
                role="img"
                accessibilityLabel={`${FitStr(title)}: ${FitStr(description)}`}
                testID={`interaction-tutorial-${id}`}
                style={isWide ? styles.quarter : styles.half}
              >
                <View style={styles.cell}>
                  <WWImage source={{ uri: avatarUrl }} style={styles.role} />
                  <Image source={picture} style={styles.gesture} />
                </View>
                <Text style={styles.name}>{FitStr(title)}</Text>
                <Text style={styles.description}>{FitStr(description)}</Text>
              </View>
            ))}
          </ScrollView>
          <MainButton testID="interaction-tutorial-close" title={FitStr('知道了')} onPress={close} />
        </View>
      </SafeAreaOverlay>
    </BaseModal>
  )
})

const styles = responsiveStyles(() => ({
  centre: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: W(42),
    paddingVertical: W(20),
  },
  card: {
    width: '100%',
    maxHeight: '100%',
    padding: W(32),
    paddingTop: W(36),
    borderRadius: W(40),
    backgroundColor: Palette.card,
  },
  title: {
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '700',
    color: Palette.text,
    textAlign: 'center',
  },
  scroll: { flexGrow: 0, marginTop: W(28), marginBottom: W(36) },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', rowGap: W(32), justifyContent: 'space-between' },
  half: { width: '48%' },
  quarter: { width: '23.5%' },
  cell: { aspectRatio: 1, borderRadius: W(24), overflow: 'hidden', backgroundColor: Palette.well },
  /** Shows the role's whole head as large as it fits. */
  role: { width: '100%', height: '100%', opacity: 0.8, transform: [{ scale: 1.32 }, { translateY: '9%' }] },
  gesture: { position: 'absolute', width: '100%', height: '100%' },
  name: { marginTop: W(16), fontSize: W(28), lineHeight: W(40), fontWeight: '700', color: Palette.text },
  description: { fontSize: W(24), lineHeight: W(32), color: Palette.textQuiet },
}))
