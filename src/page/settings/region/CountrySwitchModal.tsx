import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { DialogButton } from '../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../components/dialogs/ModalCard'
import { useDialog } from '../../../components/dialogs/useDialog'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

interface CountrySwitchModalProps {
  /** Names of the regions. */
  from: string
  to: string
  onConfirm: () => void
  onClose: () => void
  onTerms: () => void
  onPrivacy: () => void
}

/** Confirms a change of region, and warns of what it affects. */
export function CountrySwitchModal({
  from,
  to,
  onConfirm,
  onClose,
  onTerms,
  onPrivacy,
}: CountrySwitchModalProps) {
  const { modal, hideThen } = useDialog()
  return (
    <ModalCard
      ref={modal}
      testID="CountrySwitchModal"
      width={611}
      backdropColor={Palette.backdrop}
      title={t('countrySwitchModal.title.do_you_want_to_shop', { values: { to } })}
      style={styles.card}
      onBackPress={hideThen(onClose)}
    >
      <Text style={[styles.words, styles.warning]}>
        {t('countrySwitchModal.text.item_availability_prices_shipping_fees')}
      </Text>
      <DialogButton
        title={t('countrySwitchModal.title.switch_to_to', { values: { to } })}
        style={[styles.button, styles.red]}
        onPress={hideThen(onConfirm)}
      />
      <DialogButton
        kind="cancel"
        title={t('countrySwitchModal.title.stay_in_from', { values: { from } })}
        style={styles.button}
        onPress={hideThen(onClose)}
      />
      <Text style={styles.words}>{t('countrySwitchModal.text.by_continuing_you_agree_to')}</Text>
      {(
        [
          ['countrySwitchModal.text.terms_of_use', onTerms],
          ['countrySwitchModal.text.privacy_policy', onPrivacy],
        ] as const
      ).map(([key, read]) => (
        <DebounceButton key={key} accessibilityRole="link" onPress={hideThen(read)}>
          <Text style={[styles.words, styles.link]}>{t(key)}</Text>
        </DebounceButton>
      ))}
    </ModalCard>
  )
}

const RED = '#D40000'
const LINK = '#1D5FD1'

const styles = responsiveStyles(() => ({
  card: { paddingHorizontal: W(40), gap: W(20) },
  words: { fontSize: W(24), lineHeight: W(36), textAlign: 'center', color: Palette.inkQuiet },
  warning: { color: RED },
  // Stacked buttons, as high as those that stand side by side in other dialogs.
  button: { alignSelf: 'stretch', flexGrow: 0, flexShrink: 0, flexBasis: W(88) },
  red: { backgroundColor: RED },
  link: { color: LINK },
}))
