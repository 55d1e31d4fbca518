import { Animated, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { Insets } from '../../../native/safeArea'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { Album } from './Album'
import { Glass, PartTitle } from './Glass'
import type { RoleDetailNewVM } from './RoleDetailNewVM'
import { RoleInfo } from './RoleInfo'
import { VoiceSample } from './VoiceSample'
import { wordsBegin } from './wordsBegin'

interface RoleStoryProps {
  vm: RoleDetailNewVM
  insets: Insets
  /** Of the window, in points. */
  height: number
  scrolled: Animated.Value
}

/** Scrolling part of the page. It begins below the portrait's face and covers the rest of it with the role's colour. */
export const RoleStory = observer(function RoleStory({ vm, insets, height, scrolled }: RoleStoryProps) {
  const { color, detailData: role } = vm
  const shades = ['00', '33', '80', 'FF'].map(alpha => color + alpha)
  return (
    <Animated.ScrollView
      testID="role-story"
      bounces={false}
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={32}
      onScroll={({ nativeEvent }) => scrolled.setValue(nativeEvent.contentOffset.y)}
    >
      <View style={{ height: wordsBegin(height) }} />
      <LinearGradient colors={shades} locations={SHADING} style={shadeOf(height)} />
      <View
        style={[
          styles.words,
          { backgroundColor: color, paddingLeft: W(30) + insets.left, paddingRight: W(30) + insets.right },
        ]}
      >
        <View style={styles.info}>
          <RoleInfo vm={vm} />
        </View>
        <VoiceSample vm={vm} />
        <Album vm={vm} />
        {!!role.aiCharacterDesc && (
          <>
            <PartTitle
              title={t('roleDetailNew.text.role_introduction')}
              tag={t('roleDetailNew.text.ai_generated_summary')}
            />
            <Glass>
              <Text style={styles.introduction}>{role.aiCharacterDesc}</Text>
            </Glass>
          </>
        )}
        <View style={{ height: W(190) + insets.bottom }} />
      </View>
    </Animated.ScrollView>
  )
})

/** On low windows the shade is shorter, so that it begins below the eyes as well. */
function shadeOf(height: number) {
  const shade = Math.min(W(620), Math.max(W(240), wordsBegin(height) + W(OVERLAP) - W(500)))
  return { height: shade, marginTop: W(OVERLAP) - shade, pointerEvents: 'none' } as const
}

/** Stops of the gradient: opaque where the facts begin. */
const SHADING = [0, 0.35, 0.65, 1]
/** Design units by which the name stands higher than the opaque part. */
const OVERLAP = 120

const styles = responsiveStyles(() => ({
  // Rounding would let a line of the portrait shine through.
  words: { marginTop: -1 },
  info: { marginTop: -W(OVERLAP), marginBottom: W(44) },
  introduction: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
}))
