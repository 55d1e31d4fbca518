import { Image, ScrollView, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { EmptyView } from '../../../components/EmptyView'
import { DarkField } from '../../../components/inputs/DarkField'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { listContent } from '../../../components/lists/listContent'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { AgreementCheckBox } from '../../../components/login/AgreementCheckBox'
import { TitledPage } from '../../../components/TitledPage'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { AffirmVM } from './AffirmVM'

const LOST = '· 该账号的聊天记录和历史记忆将无法恢复\n· 该账号的资产及权益将无法继续使用'
const LOST_WITH_DEVICES = `· 账号与设备的绑定关系将解除\n${LOST}`

/** Requests the deletion of the account: first a notice of what is lost, then a choice of reasons. */
export class AffirmPage extends basePage {
  static override pageName = 'AffirmPage'
  static override options = { eventTitle: '注销申请' }

  readonly #vm = this.retainStore(() => new AffirmVM())

  #back = () => {
    if (this.#vm.back()) this.handlerBack()
  }

  _render() {
    const { proof, step } = this.#vm
    return (
      <TitledPage
        title={t('common.title.cancellation_application')}
        bar={{ backPress: this.#back }}
        dock={proof && this.#button()}
      >
        {({ room }) => {
          if (!proof) return this.#unproven()
          return step === 'notice' ? this.#notice(room) : this.#reasons(room)
        }}
      </TitledPage>
    )
  }

  #unproven = () => (
    <EmptyView
      factor={0.5}
      tips={t('verify.text.please_verify_your_identity_first')}
      action={t('accountInfo.title')}
      onPress={() =>
        Router.closeScreen(this.props.componentId, false, () => Router.gotoPage('AccountInfoPage'))
      }
    />
  )

  #button() {
    const vm = this.#vm
    return vm.step === 'notice' ? (
      <MainButton
        testID="next"
        title={t('roleCreate.btn.next')}
        isDisabled={!vm.isPrivacyAgree}
        onPress={vm.goNext}
      />
    ) : (
      <MainButton
        testID="delete-account"
        title={t('affirm.btn.confirm_cancellation')}
        isDisabled={vm.affirmDisable && !vm.submitting}
        isBusy={vm.submitting}
        onPress={() => background(vm.affirm(), 'ask for the deletion')}
      />
    )
  }

  #notice(room: number) {
    const { isPrivacyAgree, agree } = this.#vm
    return (
      <ScrollView contentContainerStyle={[listContent(), { paddingBottom: room }]}>
        <Image source={Res.icon.warnning} style={styles.sign} />
        <ListCard style={styles.card}>
          <Text style={styles.strong}>{t('affirm.text.please_read_the_following_before')}</Text>
          <Text style={styles.words}>
            {FitStr(MarketConfig.supportsHardwareDevice ? LOST_WITH_DEVICES : LOST)}
          </Text>
          <Text style={styles.strong}>{t('affirm.text.your_account_will_enter_a')}</Text>
        </ListCard>
        <AgreementCheckBox
          defaultChecked={isPrivacyAgree}
          text={t('affirm.text.i_have_read_and_know')}
          highlightText={t('affirm.text.account_cancellation_notice')}
          textStyle={styles.agreement}
          iconStyle={styles.box}
          onHighlightPress={() =>
            Router.runURIAction(ServiceManager.getPrivacyConfig().ACCOUNT_CANCELLATION_INSTRUCTIONS)
          }
          onPress={agree}
        />
      </ScrollView>
    )
  }

  /** The last reason opens a text field below the list, so its row has an arrow. */
  #fold = (index: number) => (index === this.#vm.current ? Res.icon.nextUp : Res.icon.nextDown)

  #reasons(room: number) {
    const vm = this.#vm
    return (
      <FormScroll room={room} contentContainerStyle={listContent()}>
        <View>
          <SectionHeading isRequired title={t('affirm.title.select_logout_reason')} />
          <ListCard>
            {vm.reasonList.map(({ code, desc = '' }, index) => (
              <ListRow
                key={code}
                testID={`reason-${code}`}
                title={desc}
                isArrowless
                isSelected={index === vm.current}
                mark={index === vm.reasonList.length - 1 ? this.#fold(index) : undefined}
                onPress={() => vm.choose(index)}
              />
            ))}
          </ListCard>
        </View>
        {vm.current >= 0 && vm.isOther && (
          <DarkField
            testID="other-reason"
            multiline
            // Return closes the keyboard, which covers the main button.
            submitBehavior="blurAndSubmit"
            returnKeyType="done"
            label={t('affirm.placeholder.please_describe_the_reasons_in')}
            isLabelHidden
            placeholder={t('affirm.placeholder.please_describe_the_reasons_in')}
            value={vm.other}
            onChangeText={vm.write}
            onBlur={vm.written}
          />
        )}
      </FormScroll>
    )
  }
}

const styles = responsiveStyles(() => ({
  sign: { alignSelf: 'center', width: W(160), height: W(160) },
  card: { padding: W(32) },
  strong: { fontSize: W(28), lineHeight: W(42), fontWeight: '700', color: Palette.text },
  words: {
    marginVertical: W(28),
    fontSize: W(28),
    lineHeight: W(44),
    color: Palette.textQuiet,
  },
  agreement: { fontSize: W(26), lineHeight: W(38), color: Palette.textSoft },
  box: { width: W(32), height: W(32) },
}))
