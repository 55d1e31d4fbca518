import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { showGlobalFacebookLogin } from '../../config/MarketConfig'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { isIOS } from '../../native/platform'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { CodeField } from './CodeField'
import {
  AgreementRow,
  Badge,
  Card,
  EmailField,
  ErrorLine,
  FlowButton,
  type FlowProps,
  Heading,
  Hint,
  InviteCodeField,
  ProviderButton,
} from './FlowParts'
import { colors, S } from './loginLook'

/** Source texts that name the provider. */
const WORDS = {
  google: {
    signedIn: '已通过 Google 授权',
    hint: '可以使用 Google 邮箱，也可以使用其他邮箱。',
    found: '此邮箱已有 Sorvik 账号，关联 Google 后可登录同一账号。',
    signIn: '使用 Google 登录',
  },
  apple: {
    signedIn: '已通过 Apple 授权',
    hint: '支持 Apple 隐藏邮箱，也可以使用其他邮箱。',
    found: '此邮箱已有 Sorvik 账号，关联 Apple 后可登录同一账号。',
    signIn: '使用 Apple 登录',
  },
  facebook: {
    signedIn: '已通过 Facebook 授权',
    hint: '请验证邮箱，完成账号关联。',
    found: '此邮箱已有 Sorvik 账号，关联 Facebook 后可登录同一账号。',
    signIn: '使用 Facebook 登录',
  },
}

export const LoginPage = observer(function LoginPage({ vm }: FlowProps) {
  return (
    <>
      <Heading title={t('globalLoginFlow.login.title')} subtitle={t('globalLoginFlow.login.subtitle')} />
      <EmailField vm={vm} />
      <InviteCodeField vm={vm} />
      <ErrorLine vm={vm} />
      <FlowButton
        testID="global-login-continue"
        title={t('globalLoginFlow.btn.continue_email')}
        isBusy={vm.busy && vm.startedWay === 'email'}
        disabled={vm.submitDisabled}
        onPress={vm.continueEmail}
      />
      <View style={styles.divider}>
        <View style={styles.line} />
        <Text style={styles.or}>{t('globalLoginFlow.divider.or')}</Text>
        <View style={styles.line} />
      </View>
      <ProviderButton vm={vm} name="google" />
      {isIOS && <ProviderButton vm={vm} name="apple" />}
      {showGlobalFacebookLogin && <ProviderButton vm={vm} name="facebook" />}
      <AgreementRow vm={vm} />
    </>
  )
})

export const BindEmailPage = observer(function BindEmailPage({ vm }: FlowProps) {
  const { authProvider: provider } = vm
  return (
    <>
      <View style={styles.verified}>
        <Badge name={provider} color={Palette.text} />
        <Text style={styles.verifiedText}>{FitStr(WORDS[provider].signedIn)}</Text>
        <Badge name="check" color={Palette.text} ground={Palette.success} />
      </View>
      <Heading title={t('globalLoginFlow.bind.title')} subtitle={t('globalLoginFlow.bind.subtitle')} />
      <Text style={styles.label}>{t('globalLoginFlow.bind.label_email')}</Text>
      <EmailField vm={vm} />
      <InviteCodeField vm={vm} />
      <Hint icon="shield">{FitStr(WORDS[provider].hint)}</Hint>
      <View style={styles.gap} />
      <ErrorLine vm={vm} />
      <FlowButton
        testID="global-login-send-code"
        title={t('loginModal.btn.send_code_email')}
        isBusy={vm.busy}
        disabled={vm.submitDisabled}
        onPress={() => void vm.sendCode()}
      />
      <Card>
        <Text style={styles.cardTitle}>{t('globalLoginFlow.bind.card_title')}</Text>
        <Text style={styles.cardText}>{t('globalLoginFlow.bind.card_body')}</Text>
      </Card>
    </>
  )
})

export const CodePage = observer(function CodePage({ vm }: FlowProps) {
  const { seconds, busy } = vm
  const isWaiting = seconds > 0 || busy
  return (
    <>
      <Heading
        title={t('globalLoginFlow.code.title')}
        subtitle={`${t('globalLoginFlow.code.subtitle')} `}
        strong={vm.sentEmail}
      />
      <DebounceButton disabled={vm.busy} activeOpacity={0.7} style={styles.change} onPress={vm.back}>
        <Text style={styles.changeText}>{t('loginModal.btn.change_email')}</Text>
      </DebounceButton>
      <CodeField
        key={vm.sentEmail}
        autoFocus
        testID="global-login-code"
        accessibilityLabel={t('globalLoginFlow.code.input_a11y')}
        code={vm.code}
        look={{
          row: styles.cells,
          cell: styles.cell,
          activeCell: styles.activeCell,
          digit: styles.digit,
          cursor: styles.cursor,
        }}
        onChangeText={vm.changeCode}
      />
      <ErrorLine vm={vm} />
      <DebounceButton
        testID="global-login-resend"
        disabled={isWaiting}
        activeOpacity={0.7}
        style={styles.resend}
        onPress={vm.resendCode}
      >
        <Text style={[styles.changeText, isWaiting && styles.waiting, busy && styles.replaced]}>
          {t('globalLoginFlow.code.btn_resend')}
          {seconds > 0 && ` (${seconds}s)`}
        </Text>
        {busy && <ActivityIndicator color={colors.primary} style={StyleSheet.absoluteFill} />}
      </DebounceButton>
      <Text style={styles.note}>{t('globalLoginFlow.code.note_expiry')}</Text>
      <Hint icon="lock">{t('globalLoginFlow.code.hint_autoverify')}</Hint>
    </>
  )
})

export const ConfirmLinkPage = observer(function ConfirmLinkPage({ vm }: FlowProps) {
  const { authProvider: provider } = vm
  return (
    <>
      <View style={styles.found}>
        <Badge name="link" color={colors.link} />
      </View>
      <Heading title={t('globalLoginFlow.link.title')} subtitle={FitStr(WORDS[provider].found)} />
      <Card>
        <View style={styles.row}>
          <Badge name="check" color={Palette.text} ground={Palette.success} />
          <Text numberOfLines={1} style={styles.cardTitle}>
            {vm.sentEmail}
          </Text>
        </View>
        <View style={styles.row}>
          <Badge name={provider} color={Palette.text} ground={colors.border} />
          <Text style={styles.cardTitle}>{FitStr(WORDS[provider].signIn)}</Text>
        </View>
        <View style={styles.cardLine} />
        <Text style={styles.cardText}>{t('globalLoginFlow.link.retention_note')}</Text>
      </Card>
      <View style={styles.gap} />
      <ErrorLine vm={vm} />
      <FlowButton
        testID="global-login-link"
        title={t('globalLoginFlow.btn.link_and_continue')}
        isBusy={vm.busy}
        disabled={vm.busy}
        onPress={() => void vm.confirmLink()}
      />
      <FlowButton
        isQuiet
        testID="global-login-another-email"
        title={t('globalLoginFlow.btn.use_another_email')}
        disabled={vm.busy}
        onPress={vm.useAnotherEmail}
      />
      <Text style={[styles.cardText, styles.footer]}>{t('globalLoginFlow.link.footer_consent')}</Text>
    </>
  )
})

const styles = responsiveStyles(() => ({
  divider: { marginVertical: S(12), flexDirection: 'row', alignItems: 'center', gap: S(16) },
  line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
  or: { fontSize: S(13), color: colors.muted },
  verified: { marginTop: S(20), flexDirection: 'row', alignItems: 'center', gap: S(12) },
  verifiedText: { flex: 1, fontSize: S(15), color: colors.text },
  label: { marginBottom: S(8), fontSize: S(13), color: colors.muted },
  gap: { height: S(12) },
  cardTitle: { flexShrink: 1, fontSize: S(15), lineHeight: S(22), fontWeight: '600', color: colors.text },
  cardText: { marginTop: S(4), fontSize: S(13), lineHeight: S(19), color: colors.muted },
  cardLine: { height: StyleSheet.hairlineWidth, marginVertical: S(10), backgroundColor: colors.border },
  row: { height: S(48), flexDirection: 'row', alignItems: 'center', gap: S(12) },
  change: { alignSelf: 'flex-start', marginTop: -S(16), marginBottom: S(28) },
  changeText: { fontSize: S(15), color: colors.link },
  cells: { justifyContent: 'space-between', marginBottom: S(16) },
  cell: {
    width: '15%',
    maxWidth: S(48),
    height: S(58),
    borderRadius: S(14),
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  activeCell: { borderWidth: 2, borderColor: colors.primary },
  digit: { fontSize: S(24), fontWeight: '700', color: colors.text },
  cursor: { width: 2, height: S(24), borderRadius: 1, backgroundColor: colors.primary },
  resend: { alignSelf: 'center', marginTop: S(8) },
  waiting: { color: colors.muted },
  /** Keeps its room under the spinner, so that nothing moves. */
  replaced: { opacity: 0 },
  note: { marginTop: S(28), fontSize: S(13), color: colors.muted },
  found: { marginTop: S(20) },
  footer: { marginTop: S(20), textAlign: 'center' },
}))
