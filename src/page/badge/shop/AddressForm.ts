import { makeAutoObservable, observableRef } from 'mobx'
import { Keyboard } from 'react-native'
import { LeaveGuard } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { extraNumber } from '../../../components/login/extraNumber'
import { t } from '../../../i18n/KeyedI18n'
import type { TextKey } from '../../../i18n/texts'
import type { Screens } from '../../../navigation/Screens'
import type { DeliveryAddress } from '../../../services/devices/DeliveryAddress'
import { toast } from '../../../services/Toast'

const MOBILE = /^1[3-9]\d{9}$/

/** The form for the delivery address of a badge. */
export class AddressForm {
  readonly alert = new ScreenAlert('AddressFormPage')
  readonly leaveGuard: LeaveGuard
  receiverName: string
  receiverPhone: string
  region: string
  /** Province, city and district; empty until all three are selected. */
  selectedRegion: readonly string[]
  detailAddress: string
  showRegionPicker = false
  readonly #confirmed: Screens['AddressFormPage']['onConfirm']
  readonly #close: () => void

  constructor({ address, onConfirm }: Screens['AddressFormPage'], close: () => void) {
    this.#confirmed = onConfirm
    this.#close = close
    this.receiverName = address?.receiverName ?? ''
    this.receiverPhone = address?.receiverPhone ?? ''
    this.region = address?.region ?? ''
    this.detailAddress = address?.detailAddress ?? ''
    const parts = [address?.province, address?.city, address?.area].filter(part => part !== undefined)
    this.selectedRegion = parts.every(Boolean) ? parts : []
    const before = JSON.stringify(this.#entered)
    this.leaveGuard = new LeaveGuard(this.alert, [
      {
        name: () => 'AddressFormPage',
        read: () => (JSON.stringify(this.#entered) === before ? undefined : this.#entered),
        write: words => Object.assign(this, words),
      },
    ])
    makeAutoObservable(this, { selectedRegion: observableRef }, { autoBind: true })
  }

  get #entered() {
    const { receiverName, receiverPhone, region, selectedRegion, detailAddress } = this
    return { receiverName, receiverPhone, region, selectedRegion, detailAddress }
  }

  start() {
    return this.leaveGuard.start()
  }

  onReceiverNameChange(name: string) {
    this.receiverName = name
  }

  onReceiverPhoneChange(phone: string) {
    this.receiverPhone = phone
  }

  onDetailAddressChange(address: string) {
    this.detailAddress = address
  }

  onRegionPress() {
    // The keyboard would cover the picker.
    Keyboard.dismiss()
    this.showRegionPicker = true
  }

  onRegionPickerCancel() {
    this.showRegionPicker = false
  }

  onRegionSelected(selection: readonly string[]) {
    this.selectedRegion = selection
    if (selection.length === 3) this.region = selection.join(' ')
    this.showRegionPicker = false
  }

  get #phone() {
    return extraNumber(this.receiverPhone, '+86')
  }

  /** Text for the first field that is empty or invalid. */
  get fault(): TextKey | undefined {
    const phone = this.#phone
    if (!this.receiverName.trim()) return 'addressForm.text.please_enter_recipient_name'
    if (!phone) return 'addressForm.text.please_enter_mobile_phone_number'
    if (!MOBILE.test(phone)) return 'addressForm.toast.please_enter_the_correct_mobile'
    if (!this.region) return 'addressForm.toast.please_select_a_region'
    return this.detailAddress.trim() ? undefined : 'addressForm.placeholder.please_enter_detailed_address'
  }

  onConfirm() {
    if (this.fault) return toast(t(this.fault))
    const [province = '', city = '', area = ''] = this.selectedRegion
    const address: DeliveryAddress = {
      receiverName: this.receiverName.trim(),
      receiverPhone: this.#phone,
      region: this.region,
      detailAddress: this.detailAddress.trim(),
      province,
      city,
      area,
    }
    this.#confirmed?.(address)
    this.#close()
  }
}
