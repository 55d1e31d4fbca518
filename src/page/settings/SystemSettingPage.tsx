import { Alert, ScrollView } from 'react-native'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { listContent } from '../../components/lists/listContent'
import { LanguageSelectorSheet } from '../../components/sheets/LanguageSelectorSheet'
import { TitledPage } from '../../components/TitledPage'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { AppUpdateManager } from '../../modals/AppUpdateManager'
import { basePage } from '../../navigation/basePage'
import { Router } from '../../navigation/Router'
import { UserCenter } from '../../services/account/UserCenter'
import { ServiceManager } from '../../services/requests/ServiceManager'
import { toast } from '../../services/Toast'
import { SignOutButton } from '../account/SignOutButton'
import { SystemSettingVM } from './SystemSettingVM'
import { TapCounter } from './TapCounter'

/** App settings, and signing out. */
export class SystemSettingPage extends basePage {
  static override pageName = 'SystemSettingPage'
  static override options = { eventTitle: '系统设置' }

  readonly #vm = this.attachStore(new SystemSettingVM())
  readonly #account = this.attachStore(this.#vm.account)
  readonly #titleTaps = new TapCounter(5)

  #onTitle = () => {
    if (!this.#titleTaps.tap()) return
    Alert.alert(t('personal.text.export_log'), t('personal.text.export_log_2'), [
      { text: t('common.title.cancel'), style: 'cancel' },
      { text: t('identitySelect.btn.confirm'), onPress: () => background(this.#export(), 'export the log') },
    ])
  }

  #export = async () => {
    if (await this.#vm.exportLogs()) toast(t('personal.toast.log_export_turned_on'))
  }

  _render() {
    const vm = this.#vm
    const open = {
      policy: () => Router.runURIAction(ServiceManager.getPrivacyConfig().LINK_TERMS_OF_SERVICE),
      timezone: () => Router.gotoPage('TimezoneSettingPage'),
    }
    return (
      <TitledPage
        title={t('personal.title.settings')}
        bar={{ titlePress: this.#onTitle }}
        dock={<SignOutButton account={this.#account} title={t('personal.btn.log_out')} />}
        over={
          vm.isChoosingLanguage && (
            <LanguageSelectorSheet
              selectedLanguage={UserCenter.getLanguageKey()}
              supportedLanguages={MarketConfig.supportedLanguages}
              onSelect={language => background(vm.chooseLanguage(language), 'change the language')}
              onClose={() => vm.showLanguages(false)}
            />
          )
        }
      >
        {({ room }) => (
          <ScrollView
            showsVerticalScrollIndicator={false}
            contentContainerStyle={[listContent(), { paddingBottom: room }]}
          >
            <ListCard>
              <ListRow testID="policy" title={FitStr('隐私政策')} onPress={open.policy} />
              <ListRow
                testID="versionUpdate"
                title={FitStr(vm.isObserver ? '当前版本' : '版本检测')}
                value={vm.versionStr}
                onPress={
                  vm.isObserver
                    ? undefined
                    : () => background(AppUpdateManager.check(), 'look for a newer app')
                }
              />
              {vm.hasPermissions && (
                <ListRow
                  testID="permissionSetting"
                  title={FitStr('系统权限管理')}
                  onPress={() => Router.gotoPage('PermissionSettingPage')}
                />
              )}
              <ListRow
                testID="homeStyleSetting"
                title={FitStr('首页样式设置')}
                onPress={() => Router.gotoPage('HomeStyleSettingPage')}
              />
              {vm.language && (
                <ListRow
                  testID="language"
                  title={FitStr('选择语言')}
                  value={vm.language}
                  onPress={() => vm.showLanguages(true)}
                />
              )}
              {MarketConfig.isGlobal && (
                <ListRow
                  testID="timezone"
                  title={FitStr('时区')}
                  value={vm.timezoneLabel}
                  onPress={open.timezone}
                />
              )}
            </ListCard>
            <ListCard>
              <ListRow
                testID="accountInfo"
                title={FitStr('账号信息')}
                value={vm.contact}
                onPress={() => Router.gotoPage('AccountInfoPage')}
              />
            </ListCard>
          </ScrollView>
        )}
      </TitledPage>
    )
  }
}
