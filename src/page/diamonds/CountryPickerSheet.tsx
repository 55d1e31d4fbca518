import { Image, View } from 'react-native'
import region from '../../assets/diamonds/region.png'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { BottomSheetModal } from '../../components/sheets/BottomSheetModal'
import { SheetHandle } from '../../components/sheets/SheetHandle'
import { t } from '../../i18n/KeyedI18n'
import { bottomSapce, PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import type { Country } from '../../services/recharge/internationalRecharge'
import { countryLabel, countryName, currencyName } from './countryLabel'

interface CountryPickerSheetProps {
  visible: boolean
  countries: readonly Country[]
  selected?: string
  /** Doesn't close the sheet: the owner has to set `visible`. */
  onSelect(country: Country): void
  onClose(): void
}

/** Chooses the country whose prices are shown. */
export function CountryPickerSheet({
  visible,
  countries,
  selected,
  onSelect,
  onClose,
}: CountryPickerSheetProps) {
  return (
    <BottomSheetModal scrollable isVisible={visible} backdropOpacity={0.6} onBackdropPress={onClose}>
      <View testID="CountryPickerSheet" style={[styles.sheet, { paddingBottom: bottomSapce() }]}>
        <SheetHandle />
        <View style={styles.header}>
          <Text role="heading" style={styles.title}>
            {t('myDiamond.title.select_country_or_region')}
          </Text>
          <Image source={region} style={styles.icon} />
        </View>
        <Text style={styles.note}>{t('myDiamond.title.prices_are_shown_in_the')}</Text>
        {countries.map(country => {
          const isSelected = country.countryCode === selected
          return (
            <DebounceButton
              key={country.countryCode}
              testID={`country-${country.countryCode}`}
              accessibilityRole="radio"
              accessibilityLabel={countryLabel(country)}
              aria-checked={isSelected}
              activeOpacity={0.7}
              style={[styles.row, isSelected && styles.selected]}
              onPress={() => onSelect(country)}
            >
              <View style={styles.words}>
                <Text style={[styles.name, isSelected && styles.light]}>{countryName(country)}</Text>
                <Text style={[styles.currency, isSelected && styles.light]}>{currencyName(country)}</Text>
              </View>
              {isSelected && <Text style={styles.light}>✓</Text>}
            </DebounceButton>
          )
        })}
        <DebounceButton testID="country-cancel" activeOpacity={0.7} style={styles.cancel} onPress={onClose}>
          <Text style={styles.name}>{t('common.title.cancel')}</Text>
        </DebounceButton>
      </View>
    </BottomSheetModal>
  )
}

const CHOSEN_GROUND = '#3B396B'
const CHOSEN_NAME = '#D3C6FF'

const styles = responsiveStyles(() => ({
  sheet: {
    paddingHorizontal: W(42),
    borderTopLeftRadius: W(40),
    borderTopRightRadius: W(40),
    backgroundColor: Palette.card,
  },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: W(24) },
  title: { flexShrink: 1, fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  icon: { width: W(36), height: W(36) },
  note: {
    marginTop: W(8),
    marginBottom: W(20),
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.textQuiet,
  },
  row: {
    minHeight: W(112),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(16),
    paddingVertical: W(16),
    paddingHorizontal: W(32),
    borderRadius: W(24),
  },
  selected: { backgroundColor: CHOSEN_GROUND },
  words: { flex: 1 },
  name: { fontSize: W(32), lineHeight: W(46), color: Palette.text },
  currency: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  light: { fontWeight: '700', color: CHOSEN_NAME },
  cancel: {
    height: W(112),
    marginTop: W(16),
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: PIXEL,
    borderColor: alpha(Palette.light, 0.12),
  },
}))
