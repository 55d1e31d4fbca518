import { Keyboard, Pressable } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { MobileInput } from '../../../components/login/PillInput'
import { VCodeInput } from '../../../components/login/VCodeInput'
import { TitledPage } from '../../../components/TitledPage'
import { AppConfig } from '../../../config/AppConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { MessageModal } from '../../../modals/MessageModal'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { styles } from '../codePageStyles'
import { deletionProof } from '../deletion/deletionProof'
import { VerifyVM } from './VerifyVM'

/** China only: verifies a phone number by a code sent as a text message. */
export class VerifyPage extends basePage<Screens['VerifyPage']> {
  static override pageName = 'VerifyPage'
  static override options = { eventName: 'login', eventTitle: '验证码页' }

  readonly #vm = this.retainStore(() => new VerifyVM(this.props, () => this.#goOn()))

  #goOn() {
    if (this.#vm.isDeletion) {
      deletionProof.grant()
      Router.closeScreen(this.props.componentId, false, () => Router.gotoPage('AffirmPage'))
    } else if (this.props.sendType === 'changeMobile') background(tellNewNumber(), 'tell the new number')
  }

  #back = () => {
    if (this.#vm.back()) this.handlerBack()
  }

  #send = () => background(this.#vm.requestVerifyCode(), 'send a code')

  _render() {
    const vm = this.#vm
    return (
      <TitledPage title={vm.title} bar={{ backPress: this.#back }}>
        {({ contentWidth }) => (
          <FormScroll>
            <Pressable accessible={false} style={styles.content} onPress={Keyboard.dismiss}>
              {vm.isCodeSent ? (
                <>
                  <Text role="heading" style={[styles.title, styles.centred]}>
                    {t('loginModal.title.enter_code')}
                  </Text>
                  <VCodeInput
                    mobile={`${vm.countryCode} ${vm.account}`}
                    availableWidth={contentWidth - W(96)}
                    style={styles.code}
                    onSubmit={vm.check}
                    onResendVCode={vm.requestVerifyCode}
                  />
                </>
              ) : (
                <>
                  <Text
                    style={[styles.words, styles.strong]}
                    onPress={AppConfig.IS_DEBUG ? () => Router.gotoPage('DebugPage') : undefined}
                  >
                    {vm.desc}
                  </Text>
                  <MobileInput
                    testID="mobile"
                    countryCode={vm.countryCode}
                    accessibilityLabel={t('input.placeholder.please_enter_your_mobile_number')}
                    placeholder={t('input.placeholder.please_enter_your_mobile_number')}
                    value={vm.account}
                    style={styles.field}
                    editable={!vm.isDeletion}
                    isClearable={!vm.isDeletion}
                    autoFocus={!vm.isDeletion}
                    onChangeText={vm.changeAccount}
                    onSubmitEditing={this.#send}
                  />
                  <MainButton
                    testID="send-code"
                    title={t('verify.btn.obtain_the_sms_verification_code')}
                    isDisabled={!vm.account}
                    onPress={this.#send}
                  />
                </>
              )}
            </Pressable>
          </FormScroll>
        )}
      </TitledPage>
    )
  }
}

/** Asks the user to sign in again with the new number. */
const tellNewNumber = () =>
  MessageModal.push({
    message: t('verify.text.change_successfully_please_log_in'),
    isContentCenter: true,
    showCloseBtn: false,
    buttonTitles: [t('verify.title.go_and_log_in')],
    onButtonClicks: [
      () => {
        UserCenter.logout()
        LoginCoordinator.popToChatPageAfterLogout()
      },
    ],
  })
