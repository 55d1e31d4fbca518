import { useRef } from 'react'
import { View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { LanguageOptions } from '../../i18n/SourceTextI18n'
import type { LanguageKey } from '../../i18n/texts'
import { bottomSapce, PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { BaseActionSheet } from './BaseActionSheet'
import { SheetHandle } from './SheetHandle'

/** Keeps the order of the given keys; unknown languages are left out. */
const getSupportedLanguageOptions = (languages?: readonly string[]) =>
  (Array.isArray(languages) ? languages : []).flatMap(
    language => LanguageOptions.find(({ key }) => key === language) ?? [],
  )

/** Returns a short code such as "EN", for round buttons. */
export const getLanguageShortLabel = (language: string): string =>
  getSupportedLanguageOptions([language])[0]?.shortLabel ?? 'EN'

interface LanguageSelectorSheetProps {
  selectedLanguage: string
  supportedLanguages: readonly string[]
  isLandscape?: boolean
  /** Fires after the sheet has closed, also for the current language. */
  onSelect?: (language: LanguageKey) => void
  onClose?: () => void
}

/** Lists the app's languages, each by its native name. */
export function LanguageSelectorSheet({
  selectedLanguage,
  supportedLanguages,
  isLandscape,
  onSelect,
  onClose,
}: LanguageSelectorSheetProps) {
  const sheet = useRef<BaseModalHandle>(null)
  const close = () => sheet.current?.hide(onClose)
  return (
    <BaseActionSheet
      ref={sheet}
      scrollable
      scaleContent
      isLandscape={isLandscape}
      testID="LanguageSelectorSheet"
      onBackdropPress={close}
    >
      {({ landscape }) => (
        <View style={{ paddingBottom: landscape ? 0 : bottomSapce() + W(20) }}>
          <SheetHandle />
          <Text role="heading" style={styles.title}>
            {t('chat.language_selector.title')}
          </Text>
          {getSupportedLanguageOptions(supportedLanguages).map(({ key, label }) => {
            const isSelected = key === selectedLanguage
            return (
              <DebounceButton
                key={key}
                testID={`language-${key}`}
                accessibilityLabel={label}
                accessibilityRole="radio"
                aria-checked={isSelected}
                activeOpacity={0.6}
                style={styles.row}
                onPress={() => sheet.current?.hide(() => onSelect?.(key))}
              >
                <Text style={[styles.label, isSelected && styles.selected]}>{label}</Text>
                {isSelected && <Text style={styles.selected}>✓</Text>}
              </DebounceButton>
            )
          })}
          <DebounceButton style={styles.cancel} onPress={close}>
            <Text style={styles.cancelText}>{t('common.title.cancel')}</Text>
          </DebounceButton>
        </View>
      )}
    </BaseActionSheet>
  )
}

const styles = responsiveStyles(() => ({
  title: {
    marginTop: W(16),
    marginBottom: W(20),
    fontSize: W(34),
    fontWeight: '600',
    textAlign: 'center',
    color: Palette.text,
  },
  row: {
    height: W(92),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginHorizontal: W(40),
    borderBottomWidth: PIXEL,
    borderColor: alpha(Palette.light, 0.12),
  },
  label: { fontSize: W(30), color: Palette.textQuiet },
  selected: { fontSize: W(30), fontWeight: 'bold', color: Palette.text },
  cancel: {
    height: W(88),
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: W(32),
    marginHorizontal: W(40),
    borderRadius: W(44),
    backgroundColor: alpha(Palette.light, 0.1),
  },
  cancelText: { fontSize: W(30), color: Palette.text },
}))
