import { MainButton } from '../../../components/buttons/MainButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { DarkChoice, DarkField } from '../../../components/inputs/DarkField'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { CascadePicker } from '../../../components/sheets/CascadePicker'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { getPickAreaSourceByCountryTree } from '../../../services/pickers/pickerSources'
import { AddressForm } from './AddressForm'

/** Asks for the delivery address of a badge. */
export class AddressFormPage extends basePage<Screens['AddressFormPage']> {
  static override pageName = 'AddressFormPage'
  static override options = { eventTitle: '填写收货地址' }

  readonly #vm = this.attachStore(new AddressForm(this.props, this.handlerBack))

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('addressForm.title.fill_in_the_shipping_address')}
        dock={<MainButton testID="confirm" title={t('identitySelect.btn.confirm')} onPress={vm.onConfirm} />}
        over={
          <>
            {vm.showRegionPicker && (
              <CascadePicker
                show
                columns={3}
                titleText={t('addressForm.title.select_region')}
                pickerData={getPickAreaSourceByCountryTree()}
                pickerSelectedData={vm.selectedRegion}
                pickerConfirm={vm.onRegionSelected}
                pickerCancel={vm.onRegionPickerCancel}
              />
            )}
            <ScreenAlertView alert={vm.alert} />
          </>
        }
      >
        {({ room }) => (
          <FormScroll room={room} contentContainerStyle={styles.content}>
            <DarkField
              label={t('addressForm.text.recipient')}
              placeholder={t('addressForm.text.please_enter_recipient_name')}
              value={vm.receiverName}
              onChangeText={vm.onReceiverNameChange}
            />
            <DarkField
              label={t('addressForm.text.mobile_phone_number')}
              placeholder={t('addressForm.text.please_enter_mobile_phone_number')}
              keyboardType="phone-pad"
              value={vm.receiverPhone}
              onChangeText={vm.onReceiverPhoneChange}
            />
            <DarkChoice
              testID="region"
              label={t('addressForm.text.area')}
              placeholder={t('addressForm.text.please_select_province_city_district')}
              value={vm.region}
              onPress={vm.onRegionPress}
            />
            <DarkField
              multiline
              // Return closes the keyboard, which covers the main button; an address needs no second line.
              submitBehavior="blurAndSubmit"
              returnKeyType="done"
              label={t('addressForm.text.detailed_address')}
              placeholder={t('addressForm.placeholder.please_enter_detailed_address')}
              value={vm.detailAddress}
              onChangeText={vm.onDetailAddressChange}
            />
          </FormScroll>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingTop: W(24), paddingHorizontal: W(42), gap: W(32) },
}))
