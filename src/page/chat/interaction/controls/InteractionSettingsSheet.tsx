import { Image, View } from 'react-native'
import close from '../../../../assets/chat/touch/close.png'
import guide from '../../../../assets/chat/touch/guide.png'
import more from '../../../../assets/chat/touch/more.png'
import { Text } from '../../../../components/basic/Text'
import { TouchableOpacity } from '../../../../components/basic/TouchableOpacity'
import { useDialog } from '../../../../components/dialogs/useDialog'
import { Sheet } from '../../../../components/sheets/Sheet'
import { SheetHandle } from '../../../../components/sheets/SheetHandle'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { bottomSapce, PIXEL, responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import type { HapticMode } from '../../../touch/haptics/hapticsProfile'

interface InteractionSettingsSheetProps {
  /** Null until loaded. */
  mode: HapticMode | null
  onSelect(mode: HapticMode): void
  onClose(): void
  onOpenGuide(): void
}

const OPTIONS: [mode: HapticMode, text: string][] = [
  ['off', '关闭'],
  ['less', '轻柔'],
  ['gentle', '标准'],
]

/** Strength of haptics, and a link to the guide. The role stays visible. */
export const InteractionSettingsSheet = observer(function InteractionSettingsSheet({
  mode,
  onSelect,
  onClose,
  onOpenGuide,
}: InteractionSettingsSheetProps) {
  const { modal, hideThen } = useDialog()
  return (
    <Sheet
      ref={modal}
      label={FitStr('互动设置')}
      testID="interaction-settings"
      backdropOpacity={0.12}
      surfaceStyle={[styles.surface, { paddingBottom: bottomSapce() }]}
      onDismiss={hideThen(onClose)}
    >
      <SheetHandle />
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          {FitStr('互动设置')}
        </Text>
        <TouchableOpacity
          testID="interaction-haptic-close"
          accessibilityLabel={FitStr('关闭互动设置')}
          style={styles.close}
          onPress={hideThen(onClose)}
        >
          <Image source={close} style={styles.icon} />
        </TouchableOpacity>
      </View>
      <Text style={styles.label}>{FitStr('互动触感')}</Text>
      <View role="radiogroup" accessibilityLabel={FitStr('互动触感')} style={styles.track}>
        {OPTIONS.map(([option, text]) => {
          const isChosen = option === mode
          return (
            <TouchableOpacity
              key={option}
              testID={`interaction-haptic-${option}`}
              accessibilityRole="radio"
              accessibilityLabel={FitStr(text)}
              aria-checked={isChosen}
              style={[styles.option, isChosen && styles.chosen]}
              onPress={() => onSelect(option)}
            >
              <Text numberOfLines={1} style={[styles.choice, isChosen && styles.chosenText]}>
                {FitStr(text)}
                {isChosen && ' ✓'}
              </Text>
            </TouchableOpacity>
          )
        })}
      </View>
      <View style={styles.line} />
      <TouchableOpacity
        testID="interaction-settings-guide"
        accessibilityLabel={FitStr('互动说明')}
        style={styles.row}
        onPress={hideThen(onOpenGuide)}
      >
        <Image source={guide} style={styles.icon} />
        <Text style={styles.rowText}>{FitStr('互动说明')}</Text>
        <Image source={more} style={styles.more} />
      </TouchableOpacity>
    </Sheet>
  )
})

const styles = responsiveStyles(() => ({
  surface: {
    paddingHorizontal: W(42),
    borderTopLeftRadius: W(40),
    borderTopRightRadius: W(40),
    backgroundColor: Palette.card,
  },
  head: { height: W(88), flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  close: { width: 44, height: 44, marginRight: -W(20), alignItems: 'center', justifyContent: 'center' },
  icon: { width: W(40), height: W(40) },
  label: { marginTop: W(12), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  track: {
    height: W(93),
    marginTop: W(12),
    padding: W(10),
    borderRadius: W(47),
    flexDirection: 'row',
    backgroundColor: Palette.well,
  },
  option: {
    flex: 1,
    borderRadius: W(37),
    borderWidth: PIXEL,
    borderColor: 'transparent',
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: { backgroundColor: alpha(Palette.accent, 0.4), borderColor: Palette.chosen },
  choice: { fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  chosenText: { fontWeight: '600', color: Palette.text },
  line: { height: PIXEL, marginTop: W(32), backgroundColor: Palette.line },
  row: { height: W(112), flexDirection: 'row', alignItems: 'center', gap: W(20) },
  rowText: { flex: 1, fontSize: W(32), lineHeight: W(46), color: Palette.text },
  more: { width: W(32), height: W(32), opacity: 0.4 },
}))
