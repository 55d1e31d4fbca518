import { Image, ScrollView, View } from 'react-native'
import badge from '../../../assets/badge/badge.png'
import computer from '../../../assets/badge/computer.png'
import { Text } from '../../../components/basic/Text'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { InlineChoice } from '../../../components/buttons/InlineChoice'
import { PillButton } from '../../../components/buttons/PillButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../../components/EmptyView'
import { LoadFailed } from '../../../components/LoadFailed'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { ActionSheetList } from '../../../components/sheets/ActionSheetList'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { clipboard } from '../../../native/clipboard'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { isComputer, nameOfDevice } from '../../../services/devices/DeviceListService'
import { toast } from '../../../services/Toast'
import { BadgeSettings } from './BadgeSettings'

/** Shows and changes the settings of a badge or a computer. */
export class TolviDetailManagerPage extends basePage<Screens['TolviDetailManagerPage']> {
  static override pageName = 'TolviDetailManagerPage'
  static override options = { eventTitle: 'Tolvi管理' }

  readonly #vm = this.attachStore(
    new BadgeSettings({ toySn: this.props.toySn ?? '', close: this.handlerBack }),
  )

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('roleCreate.section.tolvi_manage')}
        over={
          <>
            {vm.offered && (
              <ActionSheetList
                data={vm.offered.options}
                onPress={vm.handleSettingItemPress}
                onClose={vm.closeOffer}
              />
            )}
            <ScreenAlertView alert={vm.alert} />
          </>
        }
      >
        {({ insets }) => {
          if (vm.badge.isUnbound)
            return <EmptyView type="device" tips={t('tolviDetailManager.text.not_bound_any_more')} />
          if (vm.record.isFailed) return <LoadFailed onRetry={vm.record.ensureLoaded} />
          return (
            <ScrollView
              showsVerticalScrollIndicator={false}
              contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + W(40) }]}
            >
              {isComputer(vm.toySn) ? (
                <Image source={computer} style={[styles.badge, styles.computer]} />
              ) : (
                <Image source={badge} style={styles.badge} />
              )}
              <ListCard>
                {this.#settings()}
                {this.#facts()}
                {this.#sdcard()}
                <ListRow
                  title={t('tolviDetailManager.title.unbind_device')}
                  note={t('tolviDetailManager.title.after_unbinding_the_device_can')}
                >
                  {small('unbind', t('tolviDetailManager.btn.unbind_now'), vm.onUnbindDevice)}
                </ListRow>
              </ListCard>
            </ScrollView>
          )
        }}
      </TitledPage>
    )
  }

  #settings() {
    const vm = this.#vm
    const { badge } = vm
    const schedule = t('tolviDetailManager.title.brief_description_of_schedule')
    return (
      <>
        <ListRow
          testID="name"
          title={t('tolviDetailManager.title.device_name')}
          value={vm.record.isPending ? undefined : nameOfDevice(badge.userToyName)}
          onPress={vm.onEditModalRename}
        />
        {vm.showNetworkEntry && (
          <ListRow
            testID="network"
            title={t('tolviDetailManager.title.network_mode')}
            value={vm.networkStatusText}
            onPress={vm.onPressNetwork}
          />
        )}
        <ListRow title={schedule}>
          <InlineChoice
            testID="schedule"
            label={schedule}
            value={vm.overview.value}
            options={[
              { title: t('tolviDetailManager.text.show'), value: true },
              { title: t('tolviDetailManager.text.don_t_show'), value: false },
            ]}
            onChoose={vm.onToggleScheduleOverview}
          />
        </ListRow>
        <ListRow
          testID="screen-off"
          title={t('tolviDetailManager.title.automatically_pause_the_screen')}
          value={badge.autoScreenOffDesc}
          onPress={() => void vm.offer('screenOff')}
        />
        <ListRow
          testID="power-off"
          title={t('tolviDetailManager.title.automatically_shut_down_the_screen')}
          value={badge.autoScreenOffShutdownDesc}
          onPress={() => void vm.offer('powerOff')}
        />
      </>
    )
  }

  #facts() {
    const { serialNumber, macId, firmwareVersion } = this.#vm.badge
    const facts = [
      [t('common.title.device_number'), serialNumber],
      [t('tolviDetailManager.title.mac_address'), macId],
      [t('tolviDetailManager.title.system_version'), firmwareVersion],
    ] as const
    return facts.map(([title, value]) => (
      <ListRow
        key={title}
        title={title}
        value={value}
        onLongPress={
          value
            ? () => {
                void clipboard.setText(value)
                toast(t('roleDetail.toast.copy_success'))
              }
            : undefined
        }
      />
    ))
  }

  #sdcard() {
    const { sdcard, record, toySn, onFormatSdCard } = this.#vm
    return (
      <>
        <ListRow
          title={t('tolviDetailManager.title.sd_card_file')}
          note={t('tolviDetailManager.title.if_the_device_displays_abnormally')}
        >
          {small('format', t('tolviDetailManager.btn.format'), onFormatSdCard)}
        </ListRow>
        {/* Empty until the badge's record has loaded, so that "unbind" doesn't move. */}
        {(sdcard || (record.isPending && !isComputer(toySn))) && (
          <View style={styles.card}>
            <LinearGradient
              colors={[Palette.pink, Palette.gold]}
              start={LEFT}
              end={RIGHT}
              style={[styles.used, { width: `${(sdcard?.part ?? 0) * 100}%` }]}
            />
            <Text numberOfLines={1} style={styles.sizes}>
              {sdcard?.text}
            </Text>
          </View>
        )}
      </>
    )
  }
}

const small = (testID: string, title: string, onPress: () => void) => (
  <PillButton testID={testID} title={title} buttonStyle={styles.small} onPress={onPress} />
)

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42) },
  badge: { width: W(280), height: W(336), marginBottom: W(24), alignSelf: 'center' },
  computer: { height: W(216) },
  small: { borderWidth: 0, backgroundColor: Palette.pane },
  card: {
    height: W(44),
    marginLeft: W(32),
    marginRight: W(24),
    marginBottom: W(28),
    borderRadius: W(22),
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: Palette.well,
  },
  used: { position: 'absolute', left: 0, top: 0, bottom: 0, opacity: 0.45 },
  sizes: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.text },
}))
