import { useEffect, useRef, useState } from 'react'
import { Keyboard, View } from 'react-native'
import { AppConfig } from '../../config/AppConfig'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { bottomSapce, responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { Router } from '../../navigation/Router'
import { Text } from '../basic/Text'
import type { TextInput } from '../basic/TextInput'
import { DebounceButton } from '../buttons/DebounceButton'
import { GradientButton } from '../buttons/GradientButton'
import { useTypedText } from '../inputs/useTypedText'
import { KeyboardSpacer } from '../keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight'
import { BaseActionSheet } from '../sheets/BaseActionSheet'
import { AgreementCheckBox } from './AgreementCheckBox'
import type { LoginModalProps } from './LoginModal'
import { LoginPager } from './LoginPager'
import { MobileInput, PillInput } from './PillInput'
import { PolicyLinks } from './PolicyLinks'
import { PrivacyAgreementModal } from './PrivacyAgreementModal'
import { useSentCode } from './SentCode'
import { SmsCodeLoginVM } from './SmsCodeLoginVM'
import { VCodeInput } from './VCodeInput'

/** The sign-in sheet in China: phone number first, then the code from the text message. */
export const SmsCodeLogin = observer(function SmsCodeLogin(props: LoginModalProps) {
  const { ref, countryCode, editable, isLandscape, onBackdropPress } = props
  const [vm] = useState(() => new SmsCodeLoginVM(props))
  vm.props = props
  useEffect(() => vm.dispose, [vm])
  useSentCode(vm.sentCode)
  const keyboardHeight = useKeyboardHeight()
  const dismiss = () => {
    if (keyboardHeight) return Keyboard.dismiss()
    // Ignores a login that succeeds while the sheet is closing.
    vm.dispose()
    onBackdropPress()
  }
  return (
    <>
      <BaseActionSheet
        ref={ref}
        scaleContent
        // In portrait, too: otherwise a rotation would remount the pages and lose their state.
        scrollable
        isLandscape={isLandscape}
        keyboardHeight={keyboardHeight}
        testID="LoginModal"
        label={FitStr('手机号登录')}
        surfaceStyle={styles.sheet}
        onBackdropPress={dismiss}
      >
        {({ landscape, width }) => (
          <>
            <LoginPager
              // In landscape the sheet scales the design; upright it is as wide as the window.
              width={landscape ? W(750) : width}
              isSecond={vm.isCodeSent}
              onSwipeBack={vm.changeNumber}
              first={
                <NumberPage
                  vm={vm}
                  countryCode={countryCode}
                  editable={editable}
                  autoFocus={!landscape && !vm.isCodeSent}
                />
              }
              second={<CodePage vm={vm} countryCode={countryCode} />}
            />
            {!landscape && <KeyboardSpacer height={keyboardHeight || bottomSapce()} />}
          </>
        )}
      </BaseActionSheet>
      <PrivacyAgreementModal
        visible={vm.showPrivacyModal}
        keyboardHeight={keyboardHeight}
        isLandscape={isLandscape}
        onClose={vm.closePrivacy}
        onAgree={vm.agreeAndContinue}
      />
    </>
  )
})

interface PageProps {
  vm: SmsCodeLoginVM
  countryCode: string
}

interface NumberPageProps extends PageProps {
  editable?: boolean
  autoFocus: boolean
}

const NumberPage = observer(function NumberPage({ vm, countryCode, editable, autoFocus }: NumberPageProps) {
  const field = useRef<TextInput>(null)
  const wasSent = useRef(false)
  const inviteCode = useTypedText(vm.inviteCode, vm.changeInviteCode)
  useEffect(() => {
    if (wasSent.current && !vm.isCodeSent) field.current?.focus()
    wasSent.current = vm.isCodeSent
  }, [vm.isCodeSent])
  return (
    <View style={styles.page}>
      <Text
        role="heading"
        suppressHighlighting
        style={styles.title}
        onPress={AppConfig.IS_DEBUG ? () => Router.gotoPage('DebugPage') : undefined}
      >
        {FitStr('手机号登录')}
      </Text>
      <Text style={styles.subtitle}>{FitStr('首次登录的手机号将默认进行注册')}</Text>
      <MobileInput
        ref={field}
        countryCode={countryCode}
        style={styles.field}
        // In landscape the keyboard would cover most of the screen.
        autoFocus={autoFocus}
        testID="login-phone"
        accessibilityLabel={FitStr('请输入手机号码')}
        placeholder={FitStr('请输入手机号码')}
        maxLength={20}
        editable={editable}
        value={vm.account}
        onChangeText={vm.changeAccount}
      />
      <PillInput
        testID="login-invite-code"
        style={styles.field}
        accessibilityLabel={FitStr('邀请码（选填）')}
        placeholder={FitStr('邀请码（选填）')}
        autoCapitalize="characters"
        returnKeyType="done"
        editable={editable}
        {...inviteCode}
      />
      <GradientButton
        testID="login-send-code"
        disabled={vm.submitDisable}
        style={[styles.button, vm.submitDisable && styles.dimmed]}
        onPress={() => void vm.submit()}
      >
        <Text style={styles.buttonTitle}>{FitStr('获取短信验证码')}</Text>
      </GradientButton>
      <AgreementCheckBox
        text={t('loginModal.privacy.checkbox')}
        defaultChecked={vm.isPrivacyAgree}
        style={styles.agreement}
        textStyle={styles.agreementText}
        onPress={vm.changeAgreement}
      >
        <PolicyLinks style={styles.link} />
      </AgreementCheckBox>
    </View>
  )
})

const CodePage = observer(function CodePage({ vm, countryCode }: PageProps) {
  const mobile = `${countryCode} ${vm.account}`
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <Text role="heading" style={[styles.title, styles.headTitle]}>
          {t('loginModal.title.enter_code')}
        </Text>
        <DebounceButton activeOpacity={0.7} testID="login-change-number" onPress={vm.changeNumber}>
          <Text style={styles.link}>{t('loginModal.btn.change_mobile')}</Text>
        </DebounceButton>
      </View>
      <Text style={styles.subtitle}>
        {t('loginModal.subtitle.code_sent')} {mobile}
      </Text>
      <VCodeInput
        key={`${vm.isCodeSent}${mobile}`}
        testID="login-code"
        availableWidth={W(750 - 88)}
        mobile={mobile}
        active={vm.isCodeSent}
        sentAt={vm.sentAt}
        onSubmit={vm.requestLogin}
        onResendVCode={vm.requestVerifyCode}
      />
    </View>
  )
})

const LINK = '#B7A5FF'

const styles = responsiveStyles(() => ({
  sheet: {
    borderTopLeftRadius: W(44),
    borderTopRightRadius: W(44),
    backgroundColor: Palette.well,
  },
  page: { paddingHorizontal: W(44), paddingTop: W(56), paddingBottom: W(16) },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: W(24) },
  headTitle: { flexShrink: 1 },
  title: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.text },
  subtitle: { marginTop: W(12), fontSize: W(26), lineHeight: W(38), color: Palette.textQuiet },
  field: { marginTop: W(32) },
  button: { height: W(104), marginTop: W(48), borderRadius: W(52) },
  dimmed: { opacity: 0.4 },
  buttonTitle: { fontSize: W(32), fontWeight: '600', color: Palette.text },
  agreement: { marginTop: W(32) },
  agreementText: { color: Palette.textQuiet },
  link: { fontSize: W(24), color: LINK },
}))
