import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { ActivityIndicator, Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import bluetooth from '../../assets/badge/icon_ble.png'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { alpha, Palette } from '../../look/Palette'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { Router } from '../../navigation/Router'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { AlertDialog } from '../dialogs/AlertDialog'
import { WWImage } from '../WWImage'
import { CameraScanner } from './CameraScanner'
import { CodeScan, type ScannedDevice } from './CodeScan'
import { DeviceSelectActionSheet } from './DeviceSelectActionSheet'
import { useBadgeShop } from './useBadgeShop'

interface ScanModalProps {
  /** Called when a device was added. The scanner stays until the owner has opened the next page over it. */
  onSuccess(device: ScannedDevice): void
  /** Called after the closing animation, when the user leaves without a device. */
  onClose(): void
  /** Replaces opening `BluetoothProvisionPage`. */
  onPressBluetoothProvision?(): void
}

/** Shown during an attempt; source texts. */
const WAITING: Record<NonNullable<CodeScan['pendingStep']>, string> = {
  badge: '正在绑定Tolvi…',
  computer: '正在等待电脑上线…',
  answer: '加载中...',
}

/** The scanner that adds a badge or a computer. The owner unmounts it in `onSuccess` and `onClose`. */
export const ScanModal = observer(function ScanModal({
  onSuccess,
  onClose,
  onPressBluetoothProvision = () => Router.gotoPage('BluetoothProvisionPage'),
}: ScanModalProps) {
  const modal = useRef<BaseModalHandle>(null)
  const window = useWindowDimensions()
  const shop = useBadgeShop()
  const added = useEffectEvent(onSuccess)
  const [scan] = useState(() => new CodeScan(device => added(device)))
  useEffect(() => scan.end, [scan])

  const leaveFor = (go?: () => void) => () =>
    modal.current?.hide(() => {
      onClose()
      go?.()
    })
  const isBusy = scan.pendingStep !== undefined
  const goBack = () => (scan.computer ? scan.refuse() : leaveFor()())
  return (
    <BaseModal ref={modal} animation="slide" backdropColor={alpha(Palette.dark, 0.5)} onBackPress={goBack}>
      <View role="dialog" testID="ScanModal" style={styles.fill}>
        <CameraScanner
          onRead={scan.read}
          onClose={goBack}
          action={
            <DebounceButton
              testID="bluetooth-provision"
              activeOpacity={0.7}
              style={styles.pill}
              onPress={leaveFor(onPressBluetoothProvision)}
            >
              <Image source={bluetooth} style={styles.icon} />
              <Text style={styles.pillText}>{FitStr('蓝牙配网')}</Text>
            </DebounceButton>
          }
        >
          <View>
            {/* Keeps its place while something else is said: the camera's picture above would change its size. */}
            <Text aria-hidden={isBusy} style={[styles.title, isBusy && styles.unseen]}>
              {t('scanModal.title.please_scan_the_qr_code')}
            </Text>
            {scan.pendingStep && (
              <View testID="adding" style={[StyleSheet.absoluteFill, styles.adding]}>
                <Announcement announceOnMount text={FitStr(WAITING[scan.pendingStep])} />
                <ActivityIndicator accessibilityLabel={t('common.text.loading')} color={Palette.text} />
                <Text style={styles.title}>{FitStr(WAITING[scan.pendingStep])}</Text>
              </View>
            )}
          </View>
          {!!shop.picture && shop.hasShop && window.width <= window.height && (
            <WWImage
              testID="badge-ad"
              accessibilityLabel={t('userSidePanel.title.buy_tolvi')}
              source={{ uri: shop.picture }}
              style={styles.ad}
              onPress={leaveFor(shop.visit)}
            />
          )}
        </CameraScanner>
      </View>
      {scan.computer !== undefined && <ComputerLogin scan={scan} />}
    </BaseModal>
  )
})

/** Asks before a computer is signed in: behind a stranger's code it would give away the account. */
const ComputerLogin = observer(function ComputerLogin({ scan }: { scan: CodeScan }) {
  if (scan.computers.length)
    return (
      <DeviceSelectActionSheet
        deviceList={scan.computers}
        selectedToySn={scan.selectedToySn}
        authSubmitting={scan.pendingStep !== undefined}
        onSelect={scan.select}
        onConfirm={scan.signIn}
        onAddDevice={scan.signInNew}
        onClose={scan.refuse}
      />
    )
  if (scan.pendingStep) return null
  return (
    <AlertDialog
      title={FitStr('要登录这台电脑吗？')}
      message={FitStr('登录后，这台电脑可以使用您的账号。请只扫描您自己电脑上的二维码。')}
      confirmText={t('deviceSelectActionSheet.empty.log_in_to_pc')}
      onConfirm={scan.signInNew}
      onClose={scan.refuse}
    />
  )
})

const styles = responsiveStyles(() => ({
  fill: { flex: 1 },
  pill: {
    height: W(60),
    paddingLeft: W(18),
    paddingRight: W(24),
    borderRadius: W(30),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(8),
    backgroundColor: alpha(Palette.dark, 0.45),
  },
  icon: { width: W(30), height: W(30) },
  pillText: { fontSize: W(26), lineHeight: W(38), fontWeight: '500', color: Palette.text },
  title: { fontSize: W(32), lineHeight: W(46), textAlign: 'center', color: Palette.text },
  unseen: { opacity: 0 },
  adding: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: W(20) },
  ad: {
    width: W(686),
    height: W(190),
    marginTop: W(74),
    borderRadius: W(16),
    alignSelf: 'center',
  },
}))
