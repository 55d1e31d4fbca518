import type { ComponentProps, ReactElement } from 'react'
import { ArrowLink } from '../../../components/buttons/ArrowLink'
import { ScanModal } from '../../../components/devices/ScanModal'
import { ImageAlertModal } from '../../../components/dialogs/ImageAlertModal'
import { EmptyView } from '../../../components/EmptyView'
import { PagedRows } from '../../../components/lists/PagedRows'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { UserToyDevice } from '../../../services/devices/DeviceListService'
import type { DeviceListVM } from './DeviceListVM'

type DeviceListPageProps = Pick<ComponentProps<typeof TitledPage>, 'title' | 'action' | 'onAction'> & {
  vm: DeviceListVM
  /** Title of the card. */
  heading: string
  /** Replaces the scanner's own way to the Wi-Fi setup. */
  onPressBluetoothProvision?: () => void
  renderRow(device: UserToyDevice): ReactElement
}

/** A page with the card of the user's devices, and the scanner that adds one. */
export const DeviceListPage = observer(function DeviceListPage({
  vm,
  heading,
  onPressBluetoothProvision,
  renderRow,
  ...page
}: DeviceListPageProps) {
  return (
    <TitledPage
      {...page}
      over={
        <>
          {vm.showScanModal && (
            <ScanModal
              onSuccess={vm.onScanModalSuccess}
              onClose={vm.onScanModalClose}
              onPressBluetoothProvision={onPressBluetoothProvision}
            />
          )}
          <ImageAlertModal
            visible={vm.imageAlertUrl !== ''}
            imageSource={{ uri: vm.imageAlertUrl }}
            onClose={vm.onCloseImageAlert}
          />
        </>
      }
    >
      {({ insets }) => (
        <PagedRows
          isCard
          isWhole
          list={vm.list}
          renderRow={renderRow}
          room={insets.bottom}
          header={
            <SectionHeading title={heading} style={styles.heading}>
              <ArrowLink
                testID="add-device"
                text={t('roleCreate.btn.add_tolvi')}
                textStyle={styles.add}
                onPress={vm.addDevice}
              />
            </SectionHeading>
          }
          empty={<EmptyView type="device" factor={0.4} onPress={vm.addDevice} />}
        />
      )}
    </TitledPage>
  )
})

const styles = responsiveStyles(() => ({
  heading: { marginTop: W(24) },
  add: { fontSize: W(28), lineHeight: W(40), color: Palette.accentText },
}))
