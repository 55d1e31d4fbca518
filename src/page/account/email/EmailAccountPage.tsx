import { Keyboard, Pressable } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { DarkField } from '../../../components/inputs/DarkField'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { EmailCaptchaModal } from '../../../components/login/EmailCaptchaModal'
import { VCodeInput } from '../../../components/login/VCodeInput'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { styles } from '../codePageStyles'
import { deletionProof } from '../deletion/deletionProof'
import { EmailAccountVM } from './EmailAccountVM'

/** Global market only: verifies the account's e-mail address, then changes it or opens the deletion page. */
export class EmailAccountPage extends basePage<Screens['EmailAccountPage']> {
  static override pageName = 'EmailAccountPage'

  readonly #vm = this.retainStore(
    () =>
      new EmailAccountVM(this.props, {
        leave: () => this.handlerBack(),
        deleteAccount: token => {
          deletionProof.grant(token)
          Router.closeScreen(this.props.componentId, false, () => Router.gotoPage('AffirmPage'))
        },
      }),
  )

  #back = () => {
    if (this.#vm.back()) this.handlerBack()
  }

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={vm.title}
        bar={{ backPress: this.#back }}
        over={<EmailCaptchaModal challenge={vm.emailCaptcha} />}
      >
        {({ contentWidth }) => (
          <FormScroll>
            <Pressable accessible={false} style={styles.content} onPress={Keyboard.dismiss}>
              {vm.codeSent ? this.#code(contentWidth) : this.#address()}
              {!!vm.error && (
                <Text role="alert" style={styles.error}>
                  {vm.error}
                </Text>
              )}
            </Pressable>
          </FormScroll>
        )}
      </TitledPage>
    )
  }

  #address() {
    const vm = this.#vm
    return (
      <>
        <Text role="heading" style={styles.title}>
          {vm.title}
        </Text>
        <Text style={styles.words}>{vm.description}</Text>
        <DarkField
          testID="email"
          label={t('loginModal.input.email_placeholder')}
          isLabelHidden
          placeholder={t('loginModal.input.email_placeholder')}
          value={vm.editable ? vm.newEmail : vm.currentEmail}
          style={styles.field}
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          editable={vm.editable && !vm.busy}
          onChangeText={text => vm.changeEmail(text.slice(0, 254))}
        />
        <MainButton
          testID="send-code"
          title={t('loginModal.btn.send_code_email')}
          isDisabled={vm.disabled && !vm.busy}
          isBusy={vm.busy}
          onPress={() => background(vm.sendCode(), 'send a code')}
        />
      </>
    )
  }

  #code(width: number) {
    const vm = this.#vm
    return (
      <>
        <Text role="heading" style={styles.title}>
          {t('loginModal.title.enter_code')}
        </Text>
        <Text style={styles.words}>
          {t('emailAccount.text.the_verification_code_was_sent')} {vm.email}
        </Text>
        <VCodeInput
          // Each stage expects a new code: the key resets the field and its countdown.
          key={vm.step}
          mobile={vm.email}
          availableWidth={width - W(96)}
          style={styles.code}
          onSubmit={vm.submitCode}
          onResendVCode={vm.sendCode}
        />
        <QuietButton title={t('common.btn.return')} isDisabled={vm.busy} onPress={this.#back} />
      </>
    )
  }
}
