import { Image, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { FontFamily } from '../../look/FontFamily'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { safeArea } from '../../native/safeArea'
import type { BarButton } from './PageOptions'
import type { StackedScreen } from './StackedScreen'

/** Top bar for the few screens that don't draw their own: a title in the middle, and buttons on both sides. */
export const TopBar = observer(({ screen }: { screen: StackedScreen }) => {
  const { title, leftButtons = [], rightButtons = [], background } = screen.options.topBar ?? {}
  const button = ({ id, text, icon, color }: BarButton) => (
    <TouchableOpacity
      key={id}
      testID={`TopBar_${id}`}
      accessibilityRole="button"
      accessibilityLabel={text ?? id}
      style={styles.button}
      onPress={() => screen.instance?.navigationButtonPressed?.({ buttonId: id })}
    >
      {icon ? (
        <Image source={icon} style={[styles.icon, !!color && { tintColor: color }]} resizeMode="contain" />
      ) : (
        <Text style={[styles.text, !!color && { color }]}>{text}</Text>
      )}
    </TouchableOpacity>
  )
  return (
    <View style={[styles.bar, { paddingTop: safeArea.getInsets().top, backgroundColor: background?.color }]}>
      <View style={styles.row}>
        <View style={styles.side}>{leftButtons.map(button)}</View>
        <Text
          style={[styles.title, !!title?.color && { color: title.color }]}
          numberOfLines={1}
          accessibilityRole="header"
        >
          {title?.text}
        </Text>
        <View style={[styles.side, styles.right]}>{rightButtons.map(button)}</View>
      </View>
    </View>
  )
})

const styles = responsiveStyles(() => ({
  bar: { zIndex: 1 },
  row: { height: W(88), flexDirection: 'row', alignItems: 'center' },
  side: { minWidth: W(120), flexDirection: 'row' },
  right: { justifyContent: 'flex-end' },
  button: { minWidth: W(88), height: W(88), alignItems: 'center', justifyContent: 'center' },
  icon: { width: W(44), height: W(44) },
  text: { color: Palette.text, fontSize: W(30) },
  title: {
    flex: 1,
    textAlign: 'center',
    color: Palette.text,
    fontSize: W(36),
    fontFamily: FontFamily.PingFangSCMedium,
  },
}))
