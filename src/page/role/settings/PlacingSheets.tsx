import { observer } from 'mobx-react-lite'
import { ImageAlertModal } from '../../../components/dialogs/ImageAlertModal'
import { t } from '../../../i18n/KeyedI18n'
import { DeviceSheets } from '../../badge/placing/DeviceSheets'
import type { RolePlacing } from './RolePlacing'

/** The way of the role onto a badge, which may be a new one. */
export const PlacingSheets = observer(function PlacingSheets({ placing }: { placing: RolePlacing }) {
  const { model, devices } = placing
  return (
    <>
      <DeviceSheets
        model={model}
        devices={devices}
        title={t('roleSettingNew.device.select_title')}
        confirmBtnText={t('roleSettingNew.btn.put_into_tolvi')}
      />
      <ImageAlertModal
        visible={placing.imageAlertUrl !== ''}
        imageSource={{ uri: placing.imageAlertUrl }}
        onClose={placing.onCloseImageAlert}
      />
    </>
  )
})
