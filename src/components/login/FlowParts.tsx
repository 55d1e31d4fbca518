import type { ReactNode } from 'react'
import { ActivityIndicator, type TextInputProps, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import type { Provider } from '../../services/signIn/providerSignIn'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { TextInput } from '../basic/TextInput'
import { DebounceButton } from '../buttons/DebounceButton'
import { useFocus } from '../inputs/useFocus'
import { useTypedText } from '../inputs/useTypedText'
import type { GlobalLoginFlowVM } from './GlobalLoginFlowVM'
import { LoginIcon, type LoginIconProps } from './LoginIcon'
import { colors, S } from './loginLook'
import { openPolicy } from './openPolicy'

export interface FlowProps {
  vm: GlobalLoginFlowVM
}

export const Heading = ({
  title,
  subtitle,
  strong,
}: {
  title: string
  subtitle: string
  strong?: string
}) => (
  <>
    <Announcement announceOnMount text={title} />
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    <Text style={styles.subtitle}>
      {subtitle}
      {!!strong && <Text style={styles.strong}>{strong}</Text>}
    </Text>
  </>
)

interface FlowButtonProps {
  title: string
  onPress: () => void
  disabled?: boolean
  /** Replaces the title with a spinner. */
  isBusy?: boolean
  isQuiet?: boolean
  testID?: string
}

export const FlowButton = ({ title, isBusy, isQuiet, disabled, ...button }: FlowButtonProps) => (
  <DebounceButton
    {...button}
    accessibilityLabel={title}
    aria-busy={isBusy}
    disabled={disabled}
    activeOpacity={0.8}
    style={[styles.button, isQuiet && styles.quiet, disabled && styles.disabled]}
  >
    {isBusy ? <ActivityIndicator color={Palette.text} /> : <Text style={styles.buttonTitle}>{title}</Text>}
  </DebounceButton>
)

interface FieldProps extends TextInputProps {
  icon: LoginIconProps['name']
  label: string
  isWrong?: boolean
}

function Field({ icon, label, isWrong, ...input }: FieldProps) {
  const { isFocused, handlers } = useFocus(input)
  return (
    <View style={[styles.field, isFocused && styles.focused, isWrong && styles.wrong]}>
      <LoginIcon name={icon} size={S(20)} color={isFocused ? colors.link : colors.muted} />
      <TextInput
        {...input}
        accessibilityLabel={label}
        placeholder={label}
        placeholderTextColor={colors.muted}
        autoCorrect={false}
        style={styles.input}
        {...handlers}
      />
    </View>
  )
}

export const EmailField = observer(function EmailField({ vm }: FlowProps) {
  return (
    <Field
      testID="global-login-email"
      icon="email"
      label={t('loginModal.input.email_placeholder')}
      isWrong={vm.error !== ''}
      value={vm.email}
      keyboardType="email-address"
      textContentType="emailAddress"
      autoComplete="email"
      autoCapitalize="none"
      maxLength={254}
      editable={!vm.busy}
      returnKeyType="next"
      submitBehavior="submit"
      onChangeText={vm.changeEmail}
      onSubmitEditing={() => (vm.providerAuthorized ? void vm.sendCode() : vm.continueEmail())}
    />
  )
})

export const InviteCodeField = observer(function InviteCodeField({ vm }: FlowProps) {
  return (
    <Field
      testID="global-invite-code"
      icon="link"
      label={FitStr('邀请码（选填）')}
      {...useTypedText(vm.inviteCode, vm.changeInviteCode)}
      autoCapitalize="characters"
      editable={!vm.busy}
      returnKeyType="done"
    />
  )
})

export const ErrorLine = observer(function ErrorLine({ vm }: FlowProps) {
  if (!vm.error) return null
  return (
    <Text role="alert" style={styles.error}>
      {vm.error}
    </Text>
  )
})

const BRANDS = {
  google: { ground: '#FFFFFF', ink: '#202124' },
  apple: { ground: '#000000', ink: '#FFFFFF' },
  facebook: { ground: '#1877F2', ink: '#FFFFFF' },
}

export const ProviderButton = observer(function ProviderButton({ vm, name }: FlowProps & { name: Provider }) {
  const { ground, ink } = BRANDS[name]
  const title = t(`globalLoginFlow.btn.continue_${name}`)
  const isBusy = vm.busy && vm.startedWay === name
  return (
    <DebounceButton
      testID={`global-login-${name}`}
      accessibilityLabel={title}
      aria-busy={isBusy}
      disabled={vm.busy}
      activeOpacity={0.8}
      style={[styles.button, styles.provider, { backgroundColor: ground }, vm.busy && styles.disabled]}
      onPress={() => vm.pressProvider(name)}
    >
      {isBusy ? <ActivityIndicator color={ink} /> : <LoginIcon name={name} color={ink} />}
      <Text style={[styles.buttonTitle, { color: ink }]}>{title}</Text>
    </DebounceButton>
  )
})

export const AgreementRow = observer(function AgreementRow({ vm }: FlowProps) {
  return (
    <View style={styles.agreement}>
      <DebounceButton
        testID="global-login-agreement"
        interval={0}
        accessibilityRole="checkbox"
        accessibilityLabel={t('globalLoginFlow.privacy.checkbox')}
        aria-checked={vm.agreed}
        style={[styles.box, vm.agreed && styles.ticked]}
        onPress={() => vm.changeAgreement(!vm.agreed)}
      >
        {vm.agreed && <LoginIcon name="check" size={S(12)} color={Palette.text} />}
      </DebounceButton>
      <Text style={styles.terms}>
        {t('globalLoginFlow.agreement.prefix')}{' '}
        <Text suppressHighlighting style={styles.link} onPress={openPolicy.agreement}>
          {t('globalLoginFlow.agreement.terms')}
        </Text>{' '}
        {t('common.text.and')}{' '}
        <Text suppressHighlighting style={styles.link} onPress={openPolicy.privacy}>
          {t('globalLoginFlow.agreement.privacy')}
        </Text>
      </Text>
    </View>
  )
})

/** A note beside a small icon. */
export const Hint = ({ icon, children }: { icon: LoginIconProps['name']; children: ReactNode }) => (
  <View style={styles.hint}>
    <LoginIcon name={icon} size={S(16)} color={colors.muted} />
    <Text style={styles.hintText}>{children}</Text>
  </View>
)

export const Card = ({ children }: { children: ReactNode }) => <View style={styles.card}>{children}</View>

/** An icon on a small disc. */
export const Badge = ({ name, color, ground = colors.card }: LoginIconProps & { ground?: string }) => (
  <View style={[styles.badge, { backgroundColor: ground }]}>
    <LoginIcon name={name} size={S(18)} color={color} />
  </View>
)

const styles = responsiveStyles(() => ({
  title: { marginTop: S(20), fontSize: S(28), lineHeight: S(36), fontWeight: '700', color: colors.text },
  subtitle: {
    marginTop: S(8),
    marginBottom: S(24),
    fontSize: S(15),
    lineHeight: S(22),
    color: colors.muted,
  },
  strong: { fontWeight: '700', color: colors.text },
  button: {
    height: S(48),
    borderRadius: S(24),
    marginTop: S(12),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primary,
  },
  quiet: { borderWidth: 1, borderColor: colors.border, backgroundColor: 'transparent' },
  disabled: { opacity: 0.45 },
  buttonTitle: { fontSize: S(16), fontWeight: '600', color: Palette.text },
  provider: { gap: S(10) },
  field: {
    height: S(54),
    marginBottom: S(12),
    paddingHorizontal: S(16),
    borderRadius: S(16),
    borderWidth: 1,
    borderColor: colors.border,
    flexDirection: 'row',
    alignItems: 'center',
    gap: S(12),
    backgroundColor: colors.card,
  },
  focused: { borderColor: colors.primary },
  wrong: { borderColor: colors.error },
  input: { flex: 1, height: '100%', padding: 0, fontSize: S(16), color: colors.text },
  error: { marginBottom: S(4), fontSize: S(14), lineHeight: S(20), color: colors.error },
  agreement: { marginTop: S(24), flexDirection: 'row', justifyContent: 'center', gap: S(10) },
  box: {
    width: S(16),
    height: S(16),
    marginTop: S(2),
    borderRadius: S(4),
    borderWidth: 1,
    borderColor: colors.muted,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ticked: { borderColor: colors.primary, backgroundColor: colors.primary },
  terms: { flexShrink: 1, fontSize: S(13), lineHeight: S(20), color: colors.muted },
  link: { color: colors.link },
  hint: { marginTop: S(12), flexDirection: 'row', gap: S(8) },
  hintText: { flexShrink: 1, fontSize: S(13), lineHeight: S(18), color: colors.muted },
  card: { marginTop: S(24), padding: S(16), borderRadius: S(16), backgroundColor: colors.card },
  badge: {
    width: S(36),
    height: S(36),
    borderRadius: S(18),
    alignItems: 'center',
    justifyContent: 'center',
  },
}))
