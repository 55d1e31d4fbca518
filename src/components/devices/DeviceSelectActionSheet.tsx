import { type Ref, useImperativeHandle, useRef } from 'react'
import { Image, ScrollView, View } from 'react-native'
import badge from '../../assets/badge/badge_row.png'
import computer from '../../assets/badge/computer_row.png'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { nameOfDevice, type UserToyDevice } from '../../services/devices/DeviceListService'
import { utcToLocal } from '../../services/values/DateUtil'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { MainButton } from '../buttons/MainButton'
import { PillButton } from '../buttons/PillButton'
import { EmptyView } from '../EmptyView'
import { BaseActionSheet } from '../sheets/BaseActionSheet'
import { SheetHandle } from '../sheets/SheetHandle'
import { useBadgeShop } from './useBadgeShop'

interface DeviceSelectActionSheetProps {
  /** Hides the sheet with its animation; the owner unmounts it afterwards. */
  ref?: Ref<BaseModalHandle>
  deviceList: readonly UserToyDevice[]
  selectedToySn?: string
  /** True while the owner carries out the confirmed choice. */
  authSubmitting?: boolean
  title?: string
  confirmBtnText?: string
  onSelect(device: UserToyDevice): void
  onConfirm(): void
  /** Called after the closing animation. */
  onClose(): void
  onAddDevice(): void
}

/** Selects one of the user's devices, or leads to adding one. */
export function DeviceSelectActionSheet({
  ref,
  deviceList,
  selectedToySn = '',
  authSubmitting = false,
  title = t('deviceSelectActionSheet.title.select_login_device'),
  confirmBtnText = t('deviceSelectActionSheet.empty.log_in_to_pc'),
  onSelect,
  onConfirm,
  onClose,
  onAddDevice,
}: DeviceSelectActionSheetProps) {
  const sheet = useRef<BaseModalHandle>(null)
  useImperativeHandle(ref, () => ({ hide: after => sheet.current?.hide(after) }), [])
  const shop = useBadgeShop()
  const isEmpty = !deviceList.length
  const buy = () =>
    sheet.current?.hide(() => {
      onClose()
      shop.visit()
    })
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea
      testID="DeviceSelectActionSheet"
      onBackdropPress={() => sheet.current?.hide(onClose)}
    >
      <SheetHandle />
      <View style={styles.header}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {isEmpty ? (
          shop.hasShop && (
            <PillButton
              testID="buy-badge"
              title={FitStr('购买')}
              leftIcon={badge}
              iconStyle={styles.buyPicture}
              buttonStyle={styles.buy}
              textStyle={styles.gold}
              onPress={buy}
            />
          )
        ) : (
          <PillButton
            testID="add-device"
            title={t('deviceSelectActionSheet.text.add_new_device')}
            buttonStyle={styles.add}
            onPress={onAddDevice}
          />
        )}
      </View>
      {isEmpty ? (
        <EmptyView
          type="device"
          tips={t('deviceSelectActionSheet.empty.no_equipment_yet')}
          containerStyles={styles.empty}
        />
      ) : (
        <ScrollView style={styles.list} contentContainerStyle={styles.rows}>
          {deviceList.map(device => (
            <DeviceChoice
              key={device.toySn || String(device.userToyId) || device.name}
              device={device}
              isSelected={device.toySn === selectedToySn}
              onPress={() => onSelect(device)}
            />
          ))}
        </ScrollView>
      )}
      <View style={styles.bottom}>
        {isEmpty ? (
          <MainButton
            testID="device-scan"
            title={t('deviceSelectActionSheet.empty.scan_the_qr_code_to')}
            onPress={onAddDevice}
          />
        ) : (
          <MainButton
            testID="device-confirm"
            title={confirmBtnText}
            isDisabled={!selectedToySn}
            isBusy={authSubmitting}
            isDim={authSubmitting}
            onPress={onConfirm}
          />
        )}
      </View>
    </BaseActionSheet>
  )
}

interface DeviceChoiceProps {
  device: UserToyDevice
  isSelected: boolean
  onPress(): void
}

function DeviceChoice({ device, isSelected, onPress }: DeviceChoiceProps) {
  const name = nameOfDevice(device.name)
  const usedAt = getDeviceLoginDate(device)
  return (
    <DebounceButton
      testID={`device-${device.toySn}`}
      accessibilityRole="radio"
      accessibilityLabel={`${name}, ${usedAt}`}
      aria-checked={isSelected}
      style={[styles.row, isSelected && styles.selected]}
      onPress={onPress}
    >
      <Image source={device.flag === 'virtual_pc' ? computer : badge} style={styles.picture} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.note}>{usedAt}</Text>
      </View>
      <Image
        source={isSelected ? Res.icon.checked : Res.icon.unchecked}
        style={[styles.mark, isSelected && styles.marked]}
      />
    </DebounceButton>
  )
}

/** The date of the last use; of the times that the server may send, the first one that isn't empty. */
function getDeviceLoginDate(device: UserToyDevice): string {
  const { lastLoginTime, lastLoginAt, recentLoginTime, updatedTime, createdTime } = device
  const time = lastLoginTime || lastLoginAt || recentLoginTime || updatedTime || createdTime
  const date = utcToLocal(time, 'YYYY-MM-DD')
  return date
    ? t('deviceSelectActionSheet.text.recently_logged_in') + date
    : t('deviceSelectActionSheet.text.not_used')
}

const styles = responsiveStyles(() => ({
  header: {
    minHeight: W(80),
    marginHorizontal: W(42),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: W(24),
  },
  title: { flexShrink: 1, fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  add: { borderWidth: 0, backgroundColor: Palette.pane },
  buy: { borderColor: Palette.gold, backgroundColor: 'transparent' },
  buyPicture: { width: W(48), height: W(48) },
  gold: { color: Palette.gold },
  empty: { height: 'auto', marginTop: W(24), marginBottom: W(40) },
  list: { maxHeight: W(520) },
  rows: { paddingHorizontal: W(42), paddingVertical: W(16), gap: W(20) },
  row: {
    minHeight: W(126),
    paddingVertical: W(18),
    paddingHorizontal: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(20),
    borderWidth: 1.5,
    borderRadius: W(24),
    borderColor: 'transparent',
    backgroundColor: Palette.glass,
  },
  selected: {
    borderColor: Palette.chosen,
    backgroundColor: alpha(Palette.accent, 0.26),
    boxShadow: `0 0 20px ${alpha(Palette.accent, 0.5)}`,
  },
  picture: { width: W(72), height: W(72) },
  words: { flex: 1 },
  name: { fontSize: W(32), lineHeight: W(46), color: Palette.text },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  mark: { width: W(40), height: W(40), tintColor: Palette.textFaint },
  marked: { tintColor: Palette.accentLight },
  bottom: { marginTop: W(24), marginBottom: W(32), marginHorizontal: W(42) },
}))
