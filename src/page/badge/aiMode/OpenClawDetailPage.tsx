import { Image, ScrollView, View } from 'react-native'
import copy from '../../../assets/badge/icon_copy.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { AgentSetup, type ComputerKind } from './AgentSetup'

/** Tells how to connect the user's own AI agent to a badge. */
export class OpenClawDetailPage extends basePage<Screens['OpenClawDetailPage']> {
  static override pageName = 'OpenClawDetailPage'
  static override options = { eventTitle: '接入OpenClaw' }

  readonly #vm = this.attachStore(new AgentSetup(this.props))

  _render() {
    const { badge, deviceName, onTestConnection } = this.#vm
    return (
      <TitledPage
        title={t('openClaw.title.connect_to_openclaw')}
        dock={
          <MainButton
            testID="test-access"
            title={t('openClaw.text.command_executed_test_access_status')}
            onPress={onTestConnection}
          />
        }
      >
        {({ insets }) => (
          <ScrollView contentContainerStyle={[styles.content, { paddingBottom: W(206) + insets.bottom }]}>
            <ListCard>
              <ListRow title={t('openClaw.text.device_name')} value={deviceName} />
              <ListRow title={t('common.title.device_number')} value={badge.serialNumber} />
              <ListRow title={t('openClaw.text.mac_address')} value={badge.macId} />
            </ListCard>
            {this.#section('mac', t('openClaw.title.macos_linux'))}
            {this.#section('win', t('openClaw.title.windows'))}
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  #section(kind: ComputerKind, title: string) {
    const command = this.#vm.command(kind)
    return (
      <View style={styles.section}>
        <SectionHeading title={title} />
        <Text style={styles.note}>{this.#vm.description(kind)}</Text>
        {/* Empty until the command is known, so that nothing below moves. */}
        <DebounceButton
          testID={`copy-${kind}`}
          accessibilityLabel={command}
          disabled={!command}
          activeOpacity={0.7}
          style={styles.command}
          onPress={() => this.#vm.copy(kind)}
        >
          <Text numberOfLines={1} style={styles.code}>
            {command}
          </Text>
          <Image source={copy} style={styles.copy} />
        </DebounceButton>
      </View>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42), paddingTop: W(24) },
  section: { marginTop: W(44) },
  note: { fontSize: W(28), lineHeight: W(42), color: Palette.textQuiet },
  command: {
    minHeight: W(88),
    marginTop: W(20),
    paddingHorizontal: W(24),
    borderRadius: W(20),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(16),
    backgroundColor: Palette.well,
  },
  code: { flex: 1, fontSize: W(26), lineHeight: W(38), color: Palette.text },
  copy: { width: W(36), height: W(36) },
}))
