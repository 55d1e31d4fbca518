import { type ComponentRef, createRef } from 'react'
import { Keyboard, ScrollView, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { DarkField } from '../../../components/inputs/DarkField'
import { TitledPage } from '../../../components/TitledPage'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { BatchRoleCreateVM } from './BatchRoleCreateVM'

const TITLE = '批量创建角色'

/** Internal tool: creates many roles from a JSON file and shows the log. */
export class BatchRoleCreatePage extends basePage {
  static override pageName = 'BatchRoleCreatePage'
  static override options = { eventTitle: TITLE }

  readonly #vm = this.retainStore(() => new BatchRoleCreateVM())
  readonly #log = createRef<ComponentRef<typeof ScrollView>>()
  readonly #showNewest = () => this.#log.current?.scrollToEnd()

  _render() {
    return (
      <TitledPage title={FitStr(TITLE)}>
        {({ insets }) => (
          <View style={[styles.page, { paddingBottom: insets.bottom + W(44) }]}>
            {this.#source()}
            {this.#lines()}
            {this.#buttons()}
          </View>
        )}
      </TitledPage>
    )
  }

  #source = () => {
    const { model, onChangeUrl, onLoadJson } = this.#vm
    const { jsonUrl, isIdle, loading, roles } = model
    return (
      <>
        <DarkField
          testID="batch-address"
          label={FitStr('JSON 配置地址')}
          value={jsonUrl}
          onChangeText={onChangeUrl}
          placeholder="粘贴 https:// 开头的 JSON 文件地址"
          autoCapitalize="none"
          autoCorrect={false}
          editable={isIdle}
          multiline
        />
        <MainButton
          testID="batch-load"
          title="下载并解析"
          isBusy={loading}
          isDisabled={!isIdle}
          onPress={() => {
            // The keyboard would cover the button for the next step.
            Keyboard.dismiss()
            void onLoadJson()
          }}
        />
        {roles.length > 0 && <Text style={styles.count}>{`创建角色总数（${roles.length}）`}</Text>}
        <Text style={styles.hint}>
          创建会按当前账号正常扣除钻石；离开页面将停止后续步骤，已提交的生成任务仍可能完成。
        </Text>
      </>
    )
  }

  #lines = () => {
    const { logs, results, successes } = this.#vm.model
    return (
      <>
        <ScrollView
          ref={this.#log}
          style={styles.log}
          contentContainerStyle={styles.lines}
          onContentSizeChange={this.#showNewest}
          // The results appear below the log and shrink it.
          onLayout={this.#showNewest}
        >
          {logs.map((line, index) => (
            <Text key={index} style={styles.line}>
              {line}
            </Text>
          ))}
        </ScrollView>
        {results && (
          <Text testID="batch-results" style={styles.count}>
            {`成功: ${successes}    失败: ${results.length - successes}`}
          </Text>
        )}
      </>
    )
  }

  #buttons = () => {
    const { model, onStart, onStop, onViewHistory, onExportLog } = this.#vm
    const { loading, running, stopping } = model
    return (
      <View style={styles.buttons}>
        <QuietButton title="历史日志" onPress={onViewHistory} />
        <QuietButton title="导出日志" onPress={onExportLog} />
        <View style={styles.main}>
          <MainButton
            testID="batch-run"
            title={FitStr(running ? '停止创建' : '开始批量创建')}
            isDisabled={loading}
            isBusy={stopping}
            onPress={running ? onStop : onStart}
          />
        </View>
      </View>
    )
  }
}

const styles = responsiveStyles(() => ({
  page: { flex: 1, gap: W(20), paddingTop: W(20), paddingHorizontal: W(30) },
  count: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  hint: { fontSize: W(24), lineHeight: W(36), color: alpha(Palette.text, 0.7) },
  log: { flex: 1, borderRadius: W(24), backgroundColor: alpha(Palette.light, 0.08) },
  lines: { padding: W(20) },
  line: { fontSize: W(22), lineHeight: W(34), color: alpha(Palette.text, 0.85) },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: W(16) },
  main: { flex: 1 },
}))
