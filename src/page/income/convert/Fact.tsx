import { Image, View } from 'react-native'
import copyIcon from '../../../assets/common/icon_copy_id.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { ListRow } from '../../../components/lists/ListRow'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

export type Tone = 'accent' | 'gold'

interface FactProps {
  label: string
  value: string
  tone?: Tone
  /** A symbol before the label. */
  glyph?: string
  onCopy?: () => void
}

/** A row with a label and a value. */
export const Fact = ({ label, value, tone, glyph, onCopy }: FactProps) => (
  <ListRow
    title={label}
    isTitleWhole
    iconNode={
      glyph && (
        <View aria-hidden style={styles.tile}>
          <Text style={[styles.glyph, tone && styles[tone]]}>{glyph}</Text>
        </View>
      )
    }
  >
    <Text selectable style={[styles.value, tone && styles[tone]]}>
      {value}
    </Text>
    {onCopy && (
      <DebounceButton
        testID="ingot-convert-copy-order-no"
        accessibilityLabel={t('ingotConvertDetail.btn.order_number')}
        hitSlop={10}
        onPress={() => onCopy()}
      >
        <Image source={copyIcon} style={styles.copy} />
      </DebounceButton>
    )}
  </ListRow>
)

const ACCENT = '#B9A5FF'

const styles = responsiveStyles(() => ({
  value: {
    flex: 1,
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'right',
    color: Palette.textSoft,
  },
  tile: {
    width: W(56),
    height: W(56),
    borderRadius: W(16),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.glass,
  },
  glyph: { fontSize: W(30), lineHeight: W(40), color: Palette.textSoft },
  accent: { color: ACCENT },
  gold: { color: Palette.gold },
  copy: { width: W(32), height: W(32), tintColor: Palette.textQuiet },
}))
