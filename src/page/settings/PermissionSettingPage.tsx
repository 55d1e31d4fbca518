import { ScrollView } from 'react-native'
import { AccessibleSwitch } from '../../components/buttons/AccessibleSwitch'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { listContent } from '../../components/lists/listContent'
import { TitledPage } from '../../components/TitledPage'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { basePage } from '../../navigation/basePage'
import { PermissionSettingVM } from './PermissionSettingVM'

/** The notification permission, and the switch for notifications about moments. */
export class PermissionSettingPage extends basePage {
  static override pageName = 'PermissionSettingPage'
  static override options = { eventTitle: '系统权限管理' }

  readonly #vm = this.attachStore(new PermissionSettingVM())

  _render() {
    const { isGranted, moments, askForNotifications } = this.#vm
    const announced = t('personal.text.moment_notifications')
    return (
      <TitledPage title={t('personal.title.system_permissions')}>
        {() => (
          <ScrollView contentContainerStyle={listContent()}>
            <ListCard>
              <ListRow
                testID="notification"
                title={t('personal.title.notification_permissions')}
                value={FitStr(isGranted ? '已开启' : '去开启')}
                onPress={
                  isGranted ? undefined : () => background(askForNotifications(), 'ask for notifications')
                }
              />
              <ListRow title={announced}>
                <AccessibleSwitch
                  testID="moment-notifications"
                  accessibilityLabel={announced}
                  value={moments.isOn}
                  disabled={moments.isLocked}
                  onValueChange={isOn => background(moments.toggle(isOn), 'switch notifications of moments')}
                />
              </ListRow>
            </ListCard>
          </ScrollView>
        )}
      </TitledPage>
    )
  }
}
