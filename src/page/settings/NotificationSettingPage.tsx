import { Linking } from 'react-native'
import { AccessibleSwitch } from '../../components/buttons/AccessibleSwitch'
import { GroupedList } from '../../components/lists/GroupedList'
import { TitledPage } from '../../components/TitledPage'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { noTranslate } from '../../i18n/SourceTextI18n'
import { DAYLIGHT } from '../../look/daylight'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { storage } from '../../native/files/storage'
import { basePage } from '../../navigation/basePage'
import { OptimisticSetting } from '../../services/saved/OptimisticSetting'
import { toast } from '../../services/Toast'

const KEY = 'NOTIFICATION_STATUS'

/** Push notifications and personalised recommendations. Opened by links only. */
export class NotificationSettingPage extends basePage {
  static override pageName = 'NotificationSettingPage'
  static override options = { statusBar: { style: 'dark' as const }, eventTitle: '消息通知' }

  /** Whether recommendations are personalised. Stored on the phone only. */
  readonly #choice = new OptimisticSetting(false, {
    save: isPersonal => storage.setItem(KEY, isPersonal ? '1' : '0'),
    isSaved: async () => false,
  })

  override componentDidMount() {
    super.componentDidMount()
    background(this.#load(), 'load the choice')
  }

  async #load() {
    const stored = await storage.getItem(KEY).catch(() => null)
    this.#choice.setServerValue(stored !== '0')
  }

  #choose = async (isPersonal: boolean) => {
    const done = isPersonal ? 'personal.toast.already_turned_on' : 'personal.toast.closed'
    const outcome = this.#choice.choose(isPersonal).then(
      () => done,
      () => 'chat.toast.setting_failed' as const,
    )
    toast(t(await outcome))
  }

  _render() {
    const { value } = this.#choice
    const personal = t('personal.text.personalized_recommendation')
    return (
      <TitledPage title={t('personal.title.message_notification')} {...DAYLIGHT}>
        {() => (
          <GroupedList style={styles.list}>
            <GroupedList.Item
              testID="notify"
              styleMode="first"
              arrow
              label={noTranslate(t('personal.text.push_notification'))}
              onPress={() => background(Linking.openSettings(), 'open the system settings')}
            />
            <GroupedList.Item
              styleMode="last"
              label={noTranslate(personal)}
              extra={
                <AccessibleSwitch
                  value={value}
                  accessibilityLabel={personal}
                  onValueChange={isPersonal => background(this.#choose(isPersonal), 'store the choice')}
                />
              }
            />
          </GroupedList>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({ list: { marginTop: W(48), marginHorizontal: W(32) } }))
