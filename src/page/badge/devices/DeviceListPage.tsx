import { observer } from 'mobx-react-lite'
import type { ComponentProps, ReactElement } from 'react'
import { StyleSheet } from 'react-native'
import { ArrowLink } from '../../../components/buttons/ArrowLink'
import { ScanModal } from '../../../components/devices/ScanModal'
import { ImageAlertModal } from '../../../components/dialogs/ImageAlertModal'
import { EmptyView } from '../../../components/EmptyView'
import { PagedRows } from '../../../components/lists/PagedRows'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { responsiveStyles } from '../../../look/responsiveStyles'
import type { UserToyDevice } from '../../../services/devices/DeviceListService'
import type { DeviceListVM } from './DeviceListVM'

type DeviceListPageProps = Pick<ComponentProps<typeof TitledPage>, 'title' | 'action' | 'onAction'> & {
  vm: DeviceListVM
  /** What the card is called. */
  heading: string
  /** Where the scanner leads to that gives a badge its Wi-Fi; a page of its own, unless the owner has another way. */
  onPressBluetoothProvision?: () => void
  renderRow(device: UserToyDevice): ReactElement
}

/** A page about the user's devices: their card, and the scanner that adds one. */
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
          keyOf={({ toySn, userToyId }) => toySn || String(userToyId)}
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

const styles = responsiveStyles(() =>
  StyleSheet.create({
    heading: { marginTop: W(24) },
    add: { fontSize: W(28), lineHeight: W(40), color: Palette.accentText },
  }),
)
