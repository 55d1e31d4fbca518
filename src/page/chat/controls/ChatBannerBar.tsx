import { Image, View } from 'react-native'
import arrow from '../../../assets/chat/arrow_right_white24.png'
import bell from '../../../assets/chat/chat_noti.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { overScene } from '../../../look/overScene'
import { alpha, Palette } from '../../../look/Palette'

/** One-line notice above the role's words. */
export const ChatBannerBar = ({ text, onPress }: { text: string; onPress(): void }) => (
  <DebounceButton
    testID="banner"
    accessibilityLabel={text}
    activeOpacity={0.85}
    style={styles.reach}
    onPress={onPress}
  >
    <View style={styles.pill}>
      <Image source={bell} style={styles.bell} />
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
      <Image source={arrow} style={styles.arrow} />
    </View>
  </DebounceButton>
)

const styles = responsiveStyles(() => ({
  reach: { alignSelf: 'stretch', paddingHorizontal: W(32), paddingBottom: W(16) },
  pill: {
    height: W(56),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(10),
    paddingHorizontal: W(20),
    borderRadius: W(28),
    borderWidth: PIXEL,
    borderColor: alpha(Palette.light, 0.2),
    backgroundColor: alpha(Palette.light, 0.1),
  },
  bell: { width: W(36), height: W(35) },
  text: { flex: 1, fontSize: W(26), color: Palette.text, ...overScene() },
  arrow: { width: W(24), height: W(24) },
}))
