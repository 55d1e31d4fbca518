import { useState } from 'react'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import {
  getLanguageShortLabel,
  LanguageSelectorSheet,
} from '../../../components/sheets/LanguageSelectorSheet'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { UserCenter } from '../../../services/account/UserCenter'
import { switchLanguage } from '../../../services/switchLanguage'
import type { HomeState } from '../ChatScreenModel'

/** Only for guests: signed-in users change the language in the settings. */
export const canSwitchLanguage = ({ isLoggedIn }: HomeState) =>
  !isLoggedIn && MarketConfig.supportsLanguageSwitch && MarketConfig.supportedLanguages.length > 0

/** Shows the app's language, and opens the list of the others. */
export function LanguageButton({ isLandscape }: { isLandscape: boolean }) {
  const [isOpen, setOpen] = useState(false)
  const language = UserCenter.getLanguageKey()
  return (
    <>
      <DebounceButton
        testID="language"
        accessibilityLabel={t('chat.language_selector.title')}
        activeOpacity={0.8}
        style={styles.disc}
        onPress={() => setOpen(true)}
      >
        <Text style={styles.label}>{getLanguageShortLabel(language)}</Text>
      </DebounceButton>
      {isOpen && (
        <LanguageSelectorSheet
          isLandscape={isLandscape}
          selectedLanguage={language}
          supportedLanguages={MarketConfig.supportedLanguages}
          onClose={() => setOpen(false)}
          onSelect={language => {
            setOpen(false)
            background(switchLanguage(language), 'switch the language')
          }}
        />
      )}
    </>
  )
}

const styles = responsiveStyles(() => ({
  disc: {
    width: W(76),
    height: W(76),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: W(38),
    borderWidth: 1,
    borderColor: alpha(Palette.light, 0.16),
    backgroundColor: alpha(Palette.page, 0.42),
  },
  label: { fontSize: W(26), fontWeight: '600', color: Palette.text },
}))
