import { useEffect } from 'react'
import { Keyboard, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { BaseModal } from '../../navigation/BaseModal'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { FlowButton, type FlowProps } from './FlowParts'
import { colors, S } from './loginLook'

/** Asks before the sheet closes while a provider's account is being linked. */
export function LeaveLinkingDialog({ vm }: FlowProps) {
  // The keyboard would cover the dialog's buttons, and a number pad has no key that closes it.
  useEffect(() => Keyboard.dismiss(), [])
  return (
    <BaseModal backdropColor={Palette.backdrop} onBackPress={vm.continueBinding}>
      <View style={styles.screen}>
        <View role="alertdialog" testID="LeaveLinkingDialog" style={styles.card}>
          <Announcement
            announceOnMount
            text={`${t('globalLoginFlow.exit.title')}, ${t('globalLoginFlow.exit.message')}`}
          />
          <Text role="heading" style={styles.title}>
            {t('globalLoginFlow.exit.title')}
          </Text>
          <Text style={styles.message}>{t('globalLoginFlow.exit.message')}</Text>
          <FlowButton
            testID="continue-linking"
            title={t('globalLoginFlow.exit.btn_continue')}
            onPress={vm.continueBinding}
          />
          <FlowButton
            isQuiet
            testID="leave-linking"
            title={t('globalLoginFlow.exit.btn_leave')}
            onPress={vm.close}
          />
        </View>
      </View>
    </BaseModal>
  )
}

const styles = responsiveStyles(() => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: S(24) },
  card: {
    width: '100%',
    maxWidth: 430,
    padding: S(24),
    borderRadius: S(24),
    backgroundColor: colors.card,
  },
  title: { fontSize: S(20), lineHeight: S(28), fontWeight: '700', textAlign: 'center', color: colors.text },
  message: {
    marginTop: S(8),
    marginBottom: S(12),
    fontSize: S(15),
    lineHeight: S(22),
    textAlign: 'center',
    color: colors.muted,
  },
}))
