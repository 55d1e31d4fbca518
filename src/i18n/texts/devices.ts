import type { Table } from './languages'

export const devices = {
  'addressForm.placeholder.please_enter_detailed_address': { en: 'Please enter detailed address' },
  'addressForm.text.area': { en: 'area' },
  'addressForm.text.detailed_address': { en: 'Detailed address' },
  'addressForm.text.mobile_phone_number': { en: 'Mobile phone number' },
  'addressForm.text.please_enter_mobile_phone_number': { en: 'Please enter mobile phone number' },
  'addressForm.text.please_enter_recipient_name': { en: 'Please enter recipient name' },
  'addressForm.text.please_select_province_city_district': { en: 'Please select province/city/district' },
  'addressForm.text.recipient': { en: 'Recipient' },
  'addressForm.title.fill_in_the_shipping_address': { en: 'Fill in the shipping address' },
  'addressForm.title.select_region': { en: 'Select region' },
  'addressForm.toast.please_enter_the_correct_mobile': { en: 'Please enter the correct mobile phone number' },
  'addressForm.toast.please_select_a_region': { en: 'Please select a region' },

  'bluetoothProvision.empty.no_nearby_devices_found_make': {
    en: 'No nearby devices found\nMake sure your Tolvi is powered on and in Wi-Fi mode',
  },
  'bluetoothProvision.placeholder.searching_for_nearby_wi_fi': { en: 'Searching for nearby Wi-Fi networks' },
  'bluetoothProvision.placeholder.select_or_enter_a_wi': { en: 'Select or enter a Wi-Fi network name' },
  'bluetoothProvision.text.connect_your_device_to_wi': { en: 'Connect your device to Wi-Fi' },
  'bluetoothProvision.text.connecting': { en: 'Connecting...' },
  'bluetoothProvision.text.enter_your_wi_fi_details': {
    en: 'Enter your Wi-Fi details to send them to the device via Bluetooth',
  },
  'bluetoothProvision.text.make_sure_your_tolvi_is': {
    en: 'Make sure your Tolvi is powered on and in Wi-Fi setup mode',
  },
  'bluetoothProvision.text.only_supports_connection_to_wi': {
    en: 'Only supports connection to Wi-Fi in the 2.4G frequency band. 5G frequency band and Wi-Fi that require certification are not supported yet.',
  },
  'bluetoothProvision.text.other_networks': { en: 'Other networks' },
  'bluetoothProvision.text.research': { en: 'research' },
  'bluetoothProvision.text.searching_for': { en: 'Searching for...' },
  'bluetoothProvision.text.select_the_tolvi_to_connect': { en: 'Select the Tolvi to connect' },
  'bluetoothProvision.text.select_wi_fi': { en: 'Select Wi-Fi' },
  'bluetoothProvision.text.sending_wi_fi_setup_details': { en: 'Sending Wi-Fi setup details...' },
  'bluetoothProvision.text.start_wi_fi_setup': { en: 'Start Wi-Fi setup' },
  'bluetoothProvision.toast.bluetooth_connection_failed_please_try': {
    en: 'Bluetooth connection failed. Please try again',
  },
  'bluetoothProvision.toast.couldn_t_load_the_wi': {
    en: "Couldn't load the Wi-Fi list. Please enter the network name manually",
  },
  'bluetoothProvision.toast.wi_fi_setup_details_sent': { en: 'Wi-Fi setup details sent' },

  'bluetoothSearch.text.no_nearby_devices_found_please': {
    en: 'No nearby devices found\nPlease make sure that Tolvi is powered on and in Wi-Fi mode\nPlease search again',
  },
  'bluetoothSearch.text.please_make_sure_tolvi_is': {
    en: 'Please make sure Tolvi is powered on and in Wi-Fi mode',
  },
  'bluetoothSearch.text.research': { en: 'research' },
  'bluetoothSearch.text.searching_for': { en: 'Searching for...' },
  'bluetoothSearch.toast.device_connection_error_please_try': {
    en: 'Device connection error, please try again',
  },

  'device.text.request_to_turn_on_bluetooth': { en: ': Request to turn on Bluetooth' },
  'device.title.binding_successful': { en: 'Binding successful' },
  'device.title.login_successful': { en: 'Login successful' },
  'device.title.open': { en: 'open' },

  'deviceSelectActionSheet.empty.log_in_to_pc': { en: 'Log in to PC' },
  'deviceSelectActionSheet.empty.no_equipment_yet': { en: 'No equipment yet' },
  'deviceSelectActionSheet.empty.scan_the_qr_code_to': { en: 'Scan the QR code to bind the device' },
  'deviceSelectActionSheet.text.add_new_device': { en: 'Add new device' },
  'deviceSelectActionSheet.text.not_used': { en: 'Not used' },
  'deviceSelectActionSheet.text.recently_logged_in': { en: 'Recently logged in:' },
  'deviceSelectActionSheet.text.unnamed_device': { en: 'Unnamed device' },
  'deviceSelectActionSheet.title.select_login_device': { en: 'Select login device' },

  'networkInput.placeholder.please_enter_a_wi_fi': { en: 'Please enter a Wi-Fi name' },
  'networkInput.text.does_not_support_connecting_to': { en: 'Does not support connecting to 5G band Wi-Fi' },
  'networkInput.text.office_network': { en: 'Office network' },
  'networkInput.text.office_network_requiring_certification': {
    en: 'Office network requiring certification',
  },
  'networkInput.text.only_supports_connection_to_wi': {
    en: 'Only supports connection to Wi-Fi in the 2.4G frequency band. 5G frequency band and Wi-Fi that require certification are not supported yet.',
  },
  'networkInput.text.public_network': { en: 'public network' },
  'networkInput.text.public_networks_hotels_etc_that': {
    en: 'Public networks, hotels, etc. that require authorization',
  },
  'networkInput.text.supports_connection_to_2_4g': { en: 'Supports connection to 2.4G band Wi-Fi' },
  'networkInput.text.the_device_will_restart_after': {
    en: 'The device will restart after switching network modes.\nSwitch to Wi-Fi mode?',
  },
  'networkInput.title.network_configuration': { en: 'Network configuration' },
  'networkInput.title.please_note': { en: 'Please note:' },
  'networkInput.title.set_up_wi_fi': { en: 'Set up Wi-Fi' },
  'networkInput.title.switch_network': { en: 'Switch network' },
  'networkInput.toast.network_connection_successful': { en: 'Network connection successful' },

  'networkSetting.text.only_supports_2_4g_band': { en: 'Only supports 2.4G band Wi-Fi' },
  'networkSetting.text.other_networks': { en: 'Other networks' },
  'networkSetting.text.the_device_will_restart_after': {
    en: 'The device will restart after switching network modes.\nSwitch to 4G mode?',
  },
  'networkSetting.text.to_remove_wireless_lan_value': { en: 'To remove wireless LAN\n"${value}"?' },
  'networkSetting.title.4g_mode': { en: '4G mode' },
  'networkSetting.title.current_connection': { en: 'Current connection' },
  'networkSetting.title.my_network': { en: 'My Network' },
  'networkSetting.title.network_configuration': { en: 'Network configuration' },
  'networkSetting.title.network_mode': { en: 'network mode' },
  'networkSetting.title.other_available_networks': { en: 'Other available networks' },
  'networkSetting.title.remove_wireless_lan': { en: 'Remove wireless LAN' },
  'networkSetting.title.switch_network': { en: 'Switch network' },
  'networkSetting.title.wi_fi_mode': { en: 'Wi-Fi mode' },
  'networkSetting.toast.error_please_try_again': { en: 'Error, please try again' },
  'networkSetting.toast.for_the_proper_function_of': {
    en: 'For the proper function of the App, we require you to grant us the relevant rights.',
  },
  'networkSetting.toast.removed_network_successfully': { en: 'Removed network successfully' },
  'networkSetting.toast.the_network_connection_is_abnormal': {
    en: 'The network connection is abnormal. Please reconnect',
  },
  'networkSetting.toast.the_wi_fi_network_could': {
    en: 'The Wi-Fi network could not be detected. Please try to connect again.',
  },

  'openClaw.text.access_now': { en: 'Access now' },
  'openClaw.text.command_executed_test_access_status': { en: 'Command executed. Test access status.' },
  'openClaw.text.device_name': { en: 'Device name' },
  'openClaw.text.disconnect': { en: 'Disconnect 🦞' },
  'openClaw.text.execute_the_following_command_in': {
    en: 'Execute the following command in the terminal where OpenClaw is deployed to connect Tolvi.',
  },
  'openClaw.text.mac_address': { en: 'MAC address' },
  'openClaw.text.not_connected': { en: 'Not connected' },
  'openClaw.text.openclaw_is_connected': { en: 'OpenClaw is connected' },
  'openClaw.text.openclaw_is_not_connected': { en: 'OpenClaw is not connected' },
  'openClaw.text.please_make_sure_tolvi_is': {
    en: 'Please make sure Tolvi is turned on and connected to the Internet\nIf the connection is normal, the screen will display\n"Connected to OpenClaw"',
  },
  'openClaw.title.connect_to_openclaw': { en: 'Connect to OpenClaw' },
  'openClaw.title.macos_linux': { en: 'MacOS/Linux' },
  'openClaw.title.my_tolvi': { en: 'My tolvi' },
  'openClaw.title.test_access_status': { en: 'Test access status' },
  'openClaw.title.windows': { en: 'Windows' },
  'openClaw.toast.openclaw_is_connected': { en: 'OpenClaw is connected' },
  'openClaw.toast.openclaw_is_not_connected': { en: 'OpenClaw is not connected' },
  'openClaw.toast.please_wait_device_information_is': { en: 'Please wait, device information is loading' },

  'rNCameraModal.text.enable_camera_permissions_and_scan': {
    en: 'Enable camera permissions and scan the QR code on the screen.',
  },
  'rNCameraModal.title.bluetooth_search': { en: 'Bluetooth search' },
  'rNCameraModal.title.description_of_permission': { en: 'Description of Permission' },

  'scanModal.text.binding_failed': { en: 'Binding failed' },
  'scanModal.title.please_scan_the_qr_code': { en: 'Please scan the QR code on Tolvi screen to add Tolvi' },

  'tolviDetailManager.btn.format': { en: 'Format' },
  'tolviDetailManager.btn.unbind_now': { en: 'Unbind now' },
  'tolviDetailManager.text.are_you_sure_you_want': { en: 'Are you sure you want to unbind this device?' },
  'tolviDetailManager.text.are_you_sure_you_want_2': {
    en: "Are you sure you want to format the device's SD card?\nThe formatting process is expected to take 20 seconds",
  },
  'tolviDetailManager.text.don_t_show': { en: "Don't show" },
  'tolviDetailManager.text.show': { en: 'show' },
  'tolviDetailManager.text.wireless_lan_is_disconnected': { en: 'Wireless LAN is disconnected' },
  'tolviDetailManager.title.after_unbinding_the_device_can': {
    en: 'After unbinding, the device can be transferred to others for use.',
  },
  'tolviDetailManager.title.automatically_pause_the_screen': { en: 'Automatically pause the screen' },
  'tolviDetailManager.title.automatically_shut_down_the_screen': { en: 'Automatically shut down the screen' },
  'tolviDetailManager.title.brief_description_of_schedule': { en: 'Brief description of schedule' },
  'tolviDetailManager.title.device_name': { en: 'Device name' },
  'tolviDetailManager.title.format_sd_card': { en: 'Format SD card' },
  'tolviDetailManager.title.if_the_device_displays_abnormally': {
    en: 'If the device displays abnormally, you can try formatting the SD card.',
  },
  'tolviDetailManager.title.mac_address': { en: 'MAC address' },
  'tolviDetailManager.title.network_mode': { en: 'network mode' },
  'tolviDetailManager.title.sd_card_file': { en: 'SD card file' },
  'tolviDetailManager.title.system_version': { en: 'System version' },
  'tolviDetailManager.title.unbind_device': { en: 'Unbind device' },
  'tolviDetailManager.toast.the_device_has_started_to': { en: 'The device has started to be formatted' },

  'tolviDeviceRename.placeholder.please_name_this_device': { en: 'Please name this device' },

  'tolviHardwareBuy.btn.confirm_payment': { en: 'Confirm payment' },
  'tolviHardwareBuy.placeholder.please_select_delivery_address': { en: 'Please select delivery address' },
  'tolviHardwareBuy.text.shipping_address': { en: 'Shipping address' },
  'tolviHardwareBuy.text.wechat_pay': { en: 'Wechat Pay' },
  'tolviHardwareBuy.title.buy_tolvi_hardware': { en: 'Buy Tolvi Hardware' },
  'tolviHardwareBuy.title.select_payment_method': { en: 'Select payment method' },
  'tolviHardwareBuy.toast.order_creation_failed': { en: 'Order creation failed' },
  'tolviHardwareBuy.toast.select_a_payment_method': { en: 'Select a payment method' },

  'tolviManager.empty.binding': { en: 'binding' },
  'tolviManager.text.unlock_lost': { en: 'Unlock lost' },

  'tolviOrderResult.btn.repay': { en: 'repay' },
  'tolviOrderResult.text.payment_failed': { en: 'Payment failed' },
  'tolviOrderResult.text.payment_successful_for_specific_delivery': {
    en: 'Payment successful\nFor specific delivery progress, please send your account number to contact customer service email.\nsupport@sorvik.example',
  },
  'tolviOrderResult.text.waiting_for_payment_result': { en: 'Waiting for payment result' },
  'tolviOrderResult.title.payment_details': { en: 'Payment details' },
} satisfies Table
