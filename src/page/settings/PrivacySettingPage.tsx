import { GroupedList } from '../../components/lists/GroupedList'
import { TitledPage } from '../../components/TitledPage'
import { MarketConfig } from '../../config/MarketConfig'
import { t } from '../../i18n/KeyedI18n'
import { noTranslate } from '../../i18n/SourceTextI18n'
import { DAYLIGHT } from '../../look/daylight'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import { fetchContact } from '../../services/account/fetchUser'
import { ServerRecord } from '../../services/lists/ServerRecord'

/** Changes the e-mail address or phone number of the account. Opened by links only. */
export class PrivacySettingPage extends basePage {
  static override pageName = 'PrivacySettingPage'
  static override options = { statusBar: { style: 'dark' as const }, eventTitle: '隐私设置' }

  readonly #contact = this.retainStore(() => new ServerRecord(fetchContact))

  #change = () => {
    if (MarketConfig.isGlobal)
      Router.gotoPage('EmailAccountPage', { onChanged: () => void this.#contact.load() })
    else Router.gotoPage('VerifyPage', { sendType: 'changeMobile' })
  }

  _render() {
    const { email, mobile } = this.#contact.value ?? {}
    const { isGlobal } = MarketConfig
    return (
      <TitledPage title={t('personal.title.privacy_settings')} {...DAYLIGHT}>
        {() => (
          <GroupedList style={styles.list}>
            <GroupedList.Item
              testID="contact"
              styleMode="first"
              arrow
              label={noTranslate(t(isGlobal ? 'loginModal.btn.change_email' : 'personal.text.change_mobile'))}
              extra={noTranslate(String((isGlobal ? email : mobile) ?? ''))}
              onPress={this.#change}
            />
            <GroupedList.Item
              styleMode="last"
              arrow
              label={noTranslate(t('personal.text.lost_confirmation'))}
            />
          </GroupedList>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({ list: { marginTop: W(48), marginHorizontal: W(32) } }))
