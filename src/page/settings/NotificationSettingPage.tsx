import { makeAutoObservable, runInAction } from 'mobx'
import { Linking, StyleSheet } from 'react-native'
import { AccessibleSwitch } from '../../components/buttons/AccessibleSwitch'
import { GroupedList } from '../../components/lists/GroupedList'
import { TitledPage } from '../../components/TitledPage'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { noTranslate } from '../../i18n/SourceTextI18n'
import { DAYLIGHT } from '../../look/daylight'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import { storage } from '../../native/files/storage'
import { basePage } from '../../navigation/basePage'
import { toast } from '../../services/Toast'

const KEY = 'NOTIFICATION_STATUS'

/** Whether recommendations may be personal; the phone keeps it. */
class Recommendations {
  isEnabled = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  async load(): Promise<void> {
    const stored = await storage.getItem(KEY).catch(() => null)
    runInAction(() => {
      this.isEnabled = stored !== '0'
    })
  }

  async toggle(): Promise<void> {
    this.isEnabled = !this.isEnabled
    try {
      await storage.setItem(KEY, this.isEnabled ? '1' : '0')
      toast(t(this.isEnabled ? 'personal.toast.already_turned_on' : 'personal.toast.closed'))
    } catch {
      runInAction(() => {
        this.isEnabled = !this.isEnabled
      })
      toast(t('chat.toast.setting_failed'))
    }
  }
}

/** What the app may say unasked; a link leads here. */
export class NotificationSettingPage extends basePage {
  static override pageName = 'NotificationSettingPage'
  static override options = { statusBar: { style: 'dark' as const }, eventTitle: '消息通知' }

  readonly #recommendations = new Recommendations()

  override componentDidMount() {
    super.componentDidMount()
    background(this.#recommendations.load(), 'load the choice')
  }

  _render() {
    const { isEnabled, toggle } = this.#recommendations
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
                  value={isEnabled}
                  accessibilityLabel={personal}
                  onValueChange={() => background(toggle(), 'store the choice')}
                />
              }
            />
          </GroupedList>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() =>
  StyleSheet.create({ list: { marginTop: W(48), marginHorizontal: W(32) } }),
)
