import { useEffect, useState } from 'react'
import { Image, Keyboard, ScrollView, View } from 'react-native'
import glow from '../../assets/background/glow.png'
import { t } from '../../i18n/KeyedI18n'
import { bottomSapce, responsiveStyles } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { safeArea } from '../../native/safeArea'
import { DebounceButton } from '../buttons/DebounceButton'
import { KeyboardSpacer } from '../keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight'
import { BaseActionSheet } from '../sheets/BaseActionSheet'
import { EmailCaptchaModal } from './EmailCaptchaModal'
import { BindEmailPage, CodePage, ConfirmLinkPage, LoginPage } from './FlowPages'
import type { FlowProps } from './FlowParts'
import { GlobalLoginFlowVM } from './GlobalLoginFlowVM'
import { LeaveLinkingDialog } from './LeaveLinkingDialog'
import { LoginIcon } from './LoginIcon'
import type { LoginModalProps } from './LoginModal'
import { colors, S } from './loginLook'
import { PrivacyAgreementModal } from './PrivacyAgreementModal'
import { useSentCode } from './SentCode'

const PAGES = { login: LoginPage, bindEmail: BindEmailPage, code: CodePage, confirmLink: ConfirmLinkPage }

/** The sign-in sheet of all markets but China: fills the screen, one page per step. */
export const GlobalLoginFlow = observer(function GlobalLoginFlow(props: LoginModalProps) {
  const { ref, isLandscape, onBackdropPress } = props
  const onClose = () => {
    Keyboard.dismiss()
    onBackdropPress()
  }
  const given = { ...props, onClose }
  const [vm] = useState(() => new GlobalLoginFlowVM(given))
  vm.props = given
  useEffect(() => vm.start(), [vm])
  useSentCode(vm.sentCode)
  const keyboardHeight = useKeyboardHeight(true, { needsHelp: true })
  const { error } = vm
  // In landscape there is no room for both the keyboard and the error message.
  useEffect(() => {
    if (error && isLandscape) Keyboard.dismiss()
  }, [error, isLandscape])
  const Page = PAGES[vm.stage]
  return (
    <>
      <BaseActionSheet
        ref={ref}
        scaleContent
        isLandscape={isLandscape}
        keyboardHeight={keyboardHeight}
        testID="LoginModal"
        surfaceStyle={styles.sheet}
        onBackdropPress={vm.back}
      >
        {({ landscape, maxHeight }) => (
          <View
            style={landscape ? { maxHeight } : { height: maxHeight, paddingTop: safeArea.getInsets().top }}
          >
            <Image source={glow} style={styles.glow} />
            <Header vm={vm} />
            <ScrollView
              key={vm.stage}
              bounces={false}
              keyboardDismissMode="on-drag"
              keyboardShouldPersistTaps="handled"
              showsVerticalScrollIndicator={false}
              style={styles.scroll}
              contentContainerStyle={styles.page}
            >
              <Page vm={vm} />
            </ScrollView>
            {!landscape && <KeyboardSpacer height={keyboardHeight || bottomSapce()} />}
          </View>
        )}
      </BaseActionSheet>
      <EmailCaptchaModal challenge={vm.emailCaptcha} />
      <PrivacyAgreementModal
        visible={vm.showPrivacy}
        keyboardHeight={keyboardHeight}
        isLandscape={isLandscape}
        onAgree={vm.agreeAndContinue}
        onClose={vm.closePrivacy}
      />
      {vm.showExit && <LeaveLinkingDialog vm={vm} />}
    </>
  )
})

const Header = ({ vm }: FlowProps) => (
  <View style={styles.header}>
    <DebounceButton
      testID="global-login-back"
      accessibilityLabel={t('common.btn.return')}
      activeOpacity={0.7}
      style={styles.control}
      onPress={vm.back}
    >
      <LoginIcon name="back" size={S(24)} color={colors.text} />
    </DebounceButton>
    <DebounceButton
      testID="global-login-close"
      accessibilityLabel={t('homeStyleSetting.toggle.off')}
      activeOpacity={0.7}
      style={styles.control}
      onPress={vm.requestClose}
    >
      <LoginIcon name="close" size={S(22)} color={colors.text} />
    </DebounceButton>
  </View>
)

const styles = responsiveStyles(() => ({
  sheet: { borderTopLeftRadius: S(24), borderTopRightRadius: S(24), backgroundColor: colors.background },
  glow: { position: 'absolute', right: -S(60), top: -S(90), width: S(320), height: S(320), opacity: 0.7 },
  header: {
    height: S(44),
    paddingHorizontal: S(10),
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  control: { width: S(44), height: S(44), alignItems: 'center', justifyContent: 'center' },
  scroll: { flexShrink: 1, flexGrow: 1 },
  /** No wider than on a phone. */
  page: {
    width: '100%',
    maxWidth: S(390),
    alignSelf: 'center',
    paddingHorizontal: S(24),
    paddingBottom: S(24),
  },
}))
