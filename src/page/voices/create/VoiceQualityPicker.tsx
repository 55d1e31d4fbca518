import { Image, View } from 'react-native'
import marked from '../../../assets/common/sel44.png'
import unmarked from '../../../assets/common/unsel44.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { DiamondIcon } from '../../../components/DiamondIcon'
import { FormSection } from '../../../components/FormSection'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import type { Quality } from './sampleRules'

/** Source texts, translated when rendered. */
const OPTIONS = [
  { quality: 0, title: '免费版', note: '支持大于10秒、小于2分钟的样音，免费生成音色' },
  { quality: 1, title: '高保真版', note: '中英文样音需大于10秒，其他语言需至少2分钟，最长10分钟' },
] as const

interface VoiceQualityPickerProps {
  qualityType: Quality
  /** Price of the high-fidelity quality; undefined while it is unknown. */
  diamondCount?: number
  onChange(quality: Quality): void
}

/** Chooses between the free and the high-fidelity quality. */
export const VoiceQualityPicker = ({ qualityType, diamondCount, onChange }: VoiceQualityPickerProps) => (
  <FormSection title={t('voiceCreate.text.sound_quality_selection')} contentStyle={styles.card}>
    {OPTIONS.map(({ quality, title, note }) => (
      <DebounceButton
        key={quality}
        testID={`quality-${quality}`}
        accessibilityRole="radio"
        accessibilityLabel={[FitStr(title), quality && diamondCount, FitStr(note)].filter(Boolean).join(', ')}
        aria-checked={quality === qualityType}
        activeOpacity={0.8}
        style={[styles.option, quality === qualityType && styles.chosen]}
        onPress={() => onChange(quality)}
      >
        <View style={styles.words}>
          <View style={styles.head}>
            <Text style={styles.title}>{FitStr(title)}</Text>
            {quality === 1 && diamondCount !== undefined && (
              <>
                <DiamondIcon />
                <Text style={styles.title}>{diamondCount}</Text>
              </>
            )}
          </View>
          <Text style={styles.note}>{FitStr(note)}</Text>
        </View>
        <Image source={quality === qualityType ? marked : unmarked} style={styles.mark} />
      </DebounceButton>
    ))}
  </FormSection>
)

const styles = responsiveStyles(() => ({
  card: { flexDirection: 'column', flexWrap: 'nowrap', paddingTop: W(32), rowGap: W(20) },
  option: {
    padding: W(24),
    borderRadius: W(20),
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(20),
    borderColor: Palette.field,
    backgroundColor: Palette.field,
  },
  chosen: { borderColor: Palette.accent },
  words: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'center', columnGap: W(8) },
  title: { fontSize: W(30), lineHeight: W(44), fontWeight: '600', color: Palette.text },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: alpha(Palette.text, 0.75) },
  mark: { width: W(44), height: W(44) },
}))
