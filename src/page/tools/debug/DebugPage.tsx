import { makeAutoObservable } from 'mobx'
import { ScrollView, StyleSheet } from 'react-native'
import { PrimaryButton } from '../../../components/buttons/PrimaryButton'
import { ActionSheetRenderer } from '../../../components/sheets/ActionSheetRenderer'
import { TitledPage } from '../../../components/TitledPage'
import { BaseConfig } from '../../../config/BaseConfig'
import { Services } from '../../../config/Constants'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { MessageModal } from '../../../modals/MessageModal'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { toast } from '../../../services/Toast'
import { SAMPLES } from './samples'
import { currentEnvironment, switchEnvironment, switchRegion } from './switchServers'
import * as trials from './trials'

type SheetName = 'environment' | 'region' | 'port'

const MARKS = { PROD: '【正式环境】', TEST: '【测试环境】', DEBUG: '【开发环境】' }

/** `choose` gets the index of the tapped title. */
const SHEETS: Record<SheetName, { titles: readonly string[]; choose: (index: number) => unknown }> = {
  environment: {
    titles: ['开发环境', '测试环境', '线上环境'],
    choose: index => switchEnvironment((['DEBUG', 'TEST', 'PROD'] as const)[index]!),
  },
  region: {
    titles: ['中国', '美国'],
    choose: index => switchRegion(index ? Services.America : Services.China),
  },
  port: { titles: ['8081', '8082'], choose: () => toast('当前版本不支持切换开发服务端口') },
}

/** For developers: switches servers and tries out screens and native modules. */
export class DebugPage extends basePage {
  static override pageName = 'DebugPage'

  readonly #sheet = makeAutoObservable({ open: undefined as SheetName | undefined })

  #show = (sheet?: SheetName) => {
    this.#sheet.open = sheet
  }

  #rows = (): [label: string, run: () => unknown][] => [
    [`${MARKS[currentEnvironment()]} 切换环境`, () => this.#show('environment')],
    ['切换开发服务端口', () => this.#show('port')],
    [`【${ServiceManager.getService()}】 切换国家`, () => this.#show('region')],
    ['更新弹窗展示', showUpdatePrompt],
    ['QQ分享', trials.shareToQQ],
    ['支付宝授权', trials.authorizeAlipay],
    ['支付结果', () => Router.gotoPage('DiamondResultPage', { orderNo: SAMPLES.orderNo })],
    ['蓝牙搜索', () => Router.gotoPage('BluetoothSearchPage')],
    ['网络设置', () => Router.gotoPage('NetworkSettingPage')],
    ['创作者中心', () => Router.gotoPage('CreatorCenterPage')],
    ['我的道具', () => Router.gotoPage('MyPropsPage')],
    ['我的作品', () => Router.gotoPage('MyWorkPage')],
    ['我的音色', () => Router.gotoPage('MyVoicePage')],
    ['创建音色', () => Router.gotoPage('VoiceCreatePage')],
    ['选择文件', trials.pickFile],
    ['蓝牙搜索', () => Router.gotoPage('BluetoothSearchPage')],
    ['IP测试', trials.locate],
    ['发送Push测试', trials.pushToTester],
    ['获取版本号', () => toast(`脚本版本:${BaseConfig.appVersion}  原生版本:${BaseConfig.nativeVersion}`)],
    ['获取 ANDROID_ID', trials.showAndroidId],
    ['Keychain 保存测试值', trials.saveToKeychain],
    ['Keychain 读取并打印', trials.readKeychain],
    ['删除推送权限弹窗缓存', trials.forgetPushPrompt],
    ['清理聊天素材缓存', trials.clearChatMedia],
    ['清理缓存并退出', trials.clearAndQuit],
    ['跳转网页', () => Router.gotoPage('WebPage', { url: SAMPLES.webPage })],
  ]

  _render() {
    return (
      <TitledPage title={FitStr('调试')} over={this.#choice()}>
        {({ insets }) => (
          <ScrollView
            keyboardDismissMode="on-drag"
            contentContainerStyle={{ paddingBottom: insets.bottom + MARGIN }}
          >
            {this.#rows().map(([label, run], index) => (
              <PrimaryButton key={index} style={styles.button} text={label} onPress={() => run()} />
            ))}
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  #choice = () => {
    const { open } = this.#sheet
    if (!open) return
    const { titles, choose } = SHEETS[open]
    const shown = titles.map(title => FitStr(title))
    return ActionSheetRenderer.renderActionSheet(
      shown,
      title => {
        this.#show()
        choose(shown.indexOf(title))
      },
      () => this.#show(),
    )
  }
}

const showUpdatePrompt = () =>
  MessageModal.push({
    title: FitStr('版本更新').toUpperCase(),
    message: '123123123',
    showCloseBtn: true,
    buttonTitles: [FitStr('更新')],
    onButtonClicks: [undefined],
  })

const MARGIN = 20
const styles = StyleSheet.create({
  button: { marginTop: MARGIN, marginHorizontal: MARGIN },
})
