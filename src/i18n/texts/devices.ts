import type { Table } from './languages'

export const devices = {
  'addressForm.placeholder.please_enter_detailed_address': {
    en: 'Please enter detailed address',
    cn: '请输入详细地址',
    tw: '請輸入詳細地址',
  },
  'addressForm.text.area': { en: 'area', cn: '所在地区', tw: '所在地區' },
  'addressForm.text.detailed_address': { en: 'Detailed address', cn: '详细地址', tw: '詳細地址' },
  'addressForm.text.mobile_phone_number': { en: 'Mobile phone number', cn: '手机号码', tw: '手機號碼' },
  'addressForm.text.please_enter_mobile_phone_number': {
    en: 'Please enter mobile phone number',
    cn: '请输入手机号码',
    tw: '請輸入手機號碼',
  },
  'addressForm.text.please_enter_recipient_name': {
    en: 'Please enter recipient name',
    cn: '请输入收货人姓名',
    tw: '請輸入收件人姓名',
  },
  'addressForm.text.please_select_province_city_district': {
    en: 'Please select province/city/district',
    cn: '请选择省/市/区',
    tw: '請選擇省/市/區',
  },
  'addressForm.text.recipient': { en: 'Recipient', cn: '收货人', tw: '收件人' },
  'addressForm.title.fill_in_the_shipping_address': {
    en: 'Fill in the shipping address',
    cn: '填写收货地址',
    tw: '填寫收件地址',
  },
  'addressForm.title.select_region': { en: 'Select region', cn: '选择地区', tw: '選擇地區' },
  'addressForm.toast.please_enter_the_correct_mobile': {
    en: 'Please enter the correct mobile phone number',
    cn: '请输入正确的手机号码',
    tw: '請輸入正確的手機號碼',
  },
  'addressForm.toast.please_select_a_region': {
    en: 'Please select a region',
    cn: '请选择所在地区',
    tw: '請選擇所在地區',
  },

  'bluetoothProvision.empty.no_nearby_devices_found_make': {
    en: 'No nearby devices found\nMake sure your Tolvi is powered on and in Wi-Fi mode',
    cn: '附近没有找到设备\n请确保Tolvi已开机并处于Wi-Fi模式',
    tw: '附近沒有找到裝置\n請確保Tolvi已開機並處於Wi-Fi模式',
  },
  'bluetoothProvision.placeholder.searching_for_nearby_wi_fi': {
    en: 'Searching for nearby Wi-Fi networks',
    cn: '正在搜索附近的Wi-Fi',
    tw: '正在搜尋附近的Wi-Fi',
  },
  'bluetoothProvision.placeholder.select_or_enter_a_wi': {
    en: 'Select or enter a Wi-Fi network name',
    cn: '选择或输入Wi-Fi名称',
    tw: '選擇或輸入Wi-Fi名稱',
  },
  'bluetoothProvision.text.connect_your_device_to_wi': {
    en: 'Connect your device to Wi-Fi',
    cn: '为设备连接Wi-Fi',
    tw: '讓裝置連上Wi-Fi',
  },
  'bluetoothProvision.text.connecting': { en: 'Connecting...', cn: '连接中...', tw: '連線中...' },
  'bluetoothProvision.text.enter_your_wi_fi_details': {
    en: 'Enter your Wi-Fi details to send them to the device via Bluetooth',
    cn: '填写Wi-Fi信息，通过蓝牙发送给设备',
    tw: '填寫Wi-Fi資訊，透過藍牙傳送給裝置',
  },
  'bluetoothProvision.text.make_sure_your_tolvi_is': {
    en: 'Make sure your Tolvi is powered on and in Wi-Fi setup mode',
    cn: '请确保Tolvi已开机并处于配网模式',
    tw: '請確保Tolvi已開機並處於Wi-Fi設定模式',
  },
  'bluetoothProvision.text.only_supports_connection_to_wi': {
    en: 'Only supports connection to Wi-Fi in the 2.4G frequency band. 5G frequency band and Wi-Fi that require certification are not supported yet.',
    cn: '仅支持连接2.4G频段的Wi-Fi，暂不支持5G频段和需要认证的Wi-Fi。',
    tw: '僅支援連線2.4G頻段的Wi-Fi，暫不支援5G頻段和需要認證的Wi-Fi。',
  },
  'bluetoothProvision.text.other_networks': { en: 'Other networks', cn: '其他网络', tw: '其他網路' },
  'bluetoothProvision.text.research': { en: 'research', cn: '重新搜索', tw: '重新搜尋' },
  'bluetoothProvision.text.searching_for': { en: 'Searching for...', cn: '搜索中...', tw: '搜尋中...' },
  'bluetoothProvision.text.select_the_tolvi_to_connect': {
    en: 'Select the Tolvi to connect',
    cn: '选择要连接的Tolvi',
    tw: '選擇要連線的Tolvi',
  },
  'bluetoothProvision.text.select_wi_fi': { en: 'Select Wi-Fi', cn: '选择Wi-Fi', tw: '選擇Wi-Fi' },
  'bluetoothProvision.text.sending_wi_fi_setup_details': {
    en: 'Sending Wi-Fi setup details...',
    cn: '正在发送配网信息...',
    tw: '正在傳送Wi-Fi設定資訊...',
  },
  'bluetoothProvision.text.start_wi_fi_setup': {
    en: 'Start Wi-Fi setup',
    cn: '开始配网',
    tw: '開始設定Wi-Fi',
  },
  'bluetoothProvision.toast.bluetooth_connection_failed_please_try': {
    en: 'Bluetooth connection failed. Please try again',
    cn: '蓝牙连接失败，请重试',
    tw: '藍牙連線失敗，請再試一次',
  },
  'bluetoothProvision.toast.couldn_t_load_the_wi': {
    en: "Couldn't load the Wi-Fi list. Please enter the network name manually",
    cn: 'Wi-Fi列表加载失败，请手动输入网络名称',
    tw: 'Wi-Fi列表載入失敗，請手動輸入網路名稱',
  },
  'bluetoothProvision.toast.wi_fi_setup_details_sent': {
    en: 'Wi-Fi setup details sent',
    cn: '配网信息已发送',
    tw: 'Wi-Fi設定資訊已傳送',
  },

  'bluetoothSearch.text.no_nearby_devices_found_please': {
    en: 'No nearby devices found\nPlease make sure that Tolvi is powered on and in Wi-Fi mode\nPlease search again',
    cn: '附近没有找到设备\n请确保Tolvi已开机并处于Wi-Fi模式\n请重新搜索',
    tw: '附近沒有找到裝置\n請確保Tolvi已開機並處於Wi-Fi模式\n請重新搜尋',
  },
  'bluetoothSearch.text.please_make_sure_tolvi_is': {
    en: 'Please make sure Tolvi is powered on and in Wi-Fi mode',
    cn: '请确保Tolvi已开机并处于Wi-Fi模式',
    tw: '請確保Tolvi已開機並處於Wi-Fi模式',
  },
  'bluetoothSearch.text.research': { en: 'research', cn: '重新搜索', tw: '重新搜尋' },
  'bluetoothSearch.text.searching_for': { en: 'Searching for...', cn: '搜索中...', tw: '搜尋中...' },
  'bluetoothSearch.toast.device_connection_error_please_try': {
    en: 'Device connection error, please try again',
    cn: '设备连接异常，请重试',
    tw: '裝置連線異常，請再試一次',
  },

  'device.text.request_to_turn_on_bluetooth': {
    en: ': Request to turn on Bluetooth',
    cn: '请求打开蓝牙',
    tw: '請求開啟藍牙',
  },
  'device.title.binding_successful': { en: 'Binding successful', cn: '绑定成功', tw: '綁定成功' },
  'device.title.login_successful': { en: 'Login successful', cn: '登录成功', tw: '登入成功' },
  'device.title.open': { en: 'open', cn: '打开', tw: '開啟' },

  'deviceSelectActionSheet.empty.log_in_to_pc': { en: 'Log in to PC', cn: '登录到电脑', tw: '登入電腦' },
  'deviceSelectActionSheet.empty.no_equipment_yet': {
    en: 'No equipment yet',
    cn: '暂无设备',
    tw: '尚無裝置',
  },
  'deviceSelectActionSheet.empty.scan_the_qr_code_to': {
    en: 'Scan the QR code to bind the device',
    cn: '扫码绑定设备',
    tw: '掃碼綁定裝置',
  },
  'deviceSelectActionSheet.text.add_new_device': { en: 'Add new device', cn: '添加新设备', tw: '新增新裝置' },
  'deviceSelectActionSheet.text.not_used': { en: 'Not used', cn: '未使用', tw: '未使用' },
  'deviceSelectActionSheet.text.recently_logged_in': {
    en: 'Recently logged in:',
    cn: '最近登录：',
    tw: '最近登入：',
  },
  'deviceSelectActionSheet.text.unnamed_device': { en: 'Unnamed device', cn: '未命名设备', tw: '未命名裝置' },
  'deviceSelectActionSheet.title.select_login_device': {
    en: 'Select login device',
    cn: '选择登录设备',
    tw: '選擇登入裝置',
  },

  'networkInput.placeholder.please_enter_a_wi_fi': {
    en: 'Please enter a Wi-Fi name',
    cn: '请输入Wi-Fi名称',
    tw: '請輸入Wi-Fi名稱',
  },
  'networkInput.text.does_not_support_connecting_to': {
    en: 'Does not support connecting to 5G band Wi-Fi',
    cn: '不支持连接5G频段的Wi-Fi',
    tw: '不支援連線5G頻段的Wi-Fi',
  },
  'networkInput.text.office_network': { en: 'Office network', cn: '办公网络', tw: '公司網路' },
  'networkInput.text.office_network_requiring_certification': {
    en: 'Office network requiring certification',
    cn: '需要认证的办公网络',
    tw: '需要認證的公司網路',
  },
  'networkInput.text.only_supports_connection_to_wi': {
    en: 'Only supports connection to Wi-Fi in the 2.4G frequency band. 5G frequency band and Wi-Fi that require certification are not supported yet.',
    cn: '仅支持连接2.4G频段的Wi-Fi，暂不支持5G频段和需要认证的Wi-Fi。',
    tw: '僅支援連線2.4G頻段的Wi-Fi，暫不支援5G頻段和需要認證的Wi-Fi。',
  },
  'networkInput.text.public_network': { en: 'public network', cn: '公共网络', tw: '公共網路' },
  'networkInput.text.public_networks_hotels_etc_that': {
    en: 'Public networks, hotels, etc. that require authorization',
    cn: '酒店等需要授权的公共网络',
    tw: '飯店等需要授權的公共網路',
  },
  'networkInput.text.supports_connection_to_2_4g': {
    en: 'Supports connection to 2.4G band Wi-Fi',
    cn: '支持连接2.4G频段的Wi-Fi',
    tw: '支援連線2.4G頻段的Wi-Fi',
  },
  'networkInput.text.the_device_will_restart_after': {
    en: 'The device will restart after switching network modes.\nSwitch to Wi-Fi mode?',
    cn: '切换网络模式后设备将重启。\n切换到Wi-Fi模式吗？',
    tw: '切換網路模式後裝置將重新啟動。\n切換到Wi-Fi模式嗎？',
  },
  'networkInput.title.network_configuration': { en: 'Network configuration', cn: '网络配置', tw: '網路設定' },
  'networkInput.title.please_note': { en: 'Please note:', cn: '请注意：', tw: '請注意：' },
  'networkInput.title.set_up_wi_fi': { en: 'Set up Wi-Fi', cn: '设置Wi-Fi', tw: '設定Wi-Fi' },
  'networkInput.title.switch_network': { en: 'Switch network', cn: '切换网络', tw: '切換網路' },
  'networkInput.toast.network_connection_successful': {
    en: 'Network connection successful',
    cn: '网络连接成功',
    tw: '網路連線成功',
  },

  'networkSetting.text.only_supports_2_4g_band': {
    en: 'Only supports 2.4G band Wi-Fi',
    cn: '仅支持2.4G频段的Wi-Fi',
    tw: '僅支援2.4G頻段的Wi-Fi',
  },
  'networkSetting.text.other_networks': { en: 'Other networks', cn: '其他网络', tw: '其他網路' },
  'networkSetting.text.the_device_will_restart_after': {
    en: 'The device will restart after switching network modes.\nSwitch to 4G mode?',
    cn: '切换网络模式后设备将重启。\n切换到4G模式吗？',
    tw: '切換網路模式後裝置將重新啟動。\n切換到4G模式嗎？',
  },
  'networkSetting.text.to_remove_wireless_lan_value': {
    en: 'To remove wireless LAN\n"${value}"?',
    cn: '要移除无线局域网\n“${value}”吗？',
    tw: '要移除無線區域網路\n「${value}」嗎？',
  },
  'networkSetting.title.4g_mode': { en: '4G mode', cn: '4G模式', tw: '4G模式' },
  'networkSetting.title.current_connection': { en: 'Current connection', cn: '当前连接', tw: '目前連線' },
  'networkSetting.title.my_network': { en: 'My Network', cn: '我的网络', tw: '我的網路' },
  'networkSetting.title.network_configuration': {
    en: 'Network configuration',
    cn: '网络配置',
    tw: '網路設定',
  },
  'networkSetting.title.network_mode': { en: 'network mode', cn: '网络模式', tw: '網路模式' },
  'networkSetting.title.other_available_networks': {
    en: 'Other available networks',
    cn: '其他可用网络',
    tw: '其他可用網路',
  },
  'networkSetting.title.remove_wireless_lan': {
    en: 'Remove wireless LAN',
    cn: '移除无线局域网',
    tw: '移除無線區域網路',
  },
  'networkSetting.title.switch_network': { en: 'Switch network', cn: '切换网络', tw: '切換網路' },
  'networkSetting.title.wi_fi_mode': { en: 'Wi-Fi mode', cn: 'Wi-Fi模式', tw: 'Wi-Fi模式' },
  'networkSetting.toast.error_please_try_again': {
    en: 'Error, please try again',
    cn: '出错了，请重试',
    tw: '發生錯誤，請再試一次',
  },
  'networkSetting.toast.for_the_proper_function_of': {
    en: 'For the proper function of the App, we require you to grant us the relevant rights.',
    cn: '为保证应用正常使用，需要您授予相应权限。',
    tw: '為確保 App 正常使用，需要您授予相應權限。',
  },
  'networkSetting.toast.removed_network_successfully': {
    en: 'Removed network successfully',
    cn: '网络移除成功',
    tw: '網路移除成功',
  },
  'networkSetting.toast.the_network_connection_is_abnormal': {
    en: 'The network connection is abnormal. Please reconnect',
    cn: '网络连接异常，请重新连接',
    tw: '網路連線異常，請重新連線',
  },
  'networkSetting.toast.the_wi_fi_network_could': {
    en: 'The Wi-Fi network could not be detected. Please try to connect again.',
    cn: '未检测到该Wi-Fi网络，请重新尝试连接。',
    tw: '未偵測到該Wi-Fi網路，請重新嘗試連線。',
  },

  'openClaw.text.access_now': { en: 'Access now', cn: '立即接入', tw: '立即連接' },
  'openClaw.text.command_executed_test_access_status': {
    en: 'Command executed. Test access status.',
    cn: '命令已执行，测试接入状态。',
    tw: '指令已執行，測試連接狀態。',
  },
  'openClaw.text.device_name': { en: 'Device name', cn: '设备名称', tw: '裝置名稱' },
  'openClaw.text.disconnect': { en: 'Disconnect 🦞', cn: '断开连接 🦞', tw: '中斷連線 🦞' },
  'openClaw.text.execute_the_following_command_in': {
    en: 'Execute the following command in the terminal where OpenClaw is deployed to connect Tolvi.',
    cn: '在部署了OpenClaw的终端中执行以下命令，即可接入Tolvi。',
    tw: '在部署了OpenClaw的終端機中執行以下指令，即可連接Tolvi。',
  },
  'openClaw.text.mac_address': { en: 'MAC address', cn: 'MAC地址', tw: 'MAC地址' },
  'openClaw.text.not_connected': { en: 'Not connected', cn: '未接入', tw: '未連接' },
  'openClaw.text.openclaw_is_connected': {
    en: 'OpenClaw is connected',
    cn: 'OpenClaw已接入',
    tw: 'OpenClaw已連接',
  },
  'openClaw.text.openclaw_is_not_connected': {
    en: 'OpenClaw is not connected',
    cn: 'OpenClaw未接入',
    tw: 'OpenClaw未連接',
  },
  'openClaw.text.please_make_sure_tolvi_is': {
    en: 'Please make sure Tolvi is turned on and connected to the Internet\nIf the connection is normal, the screen will display\n"Connected to OpenClaw"',
    cn: '请确保Tolvi已开机并联网\n连接正常时，屏幕将显示\n“已连接OpenClaw”',
    tw: '請確保Tolvi已開機並連上網路\n連線正常時，螢幕將顯示\n「已連接OpenClaw」',
  },
  'openClaw.title.connect_to_openclaw': { en: 'Connect to OpenClaw', cn: '接入OpenClaw', tw: '連接OpenClaw' },
  'openClaw.title.macos_linux': { en: 'MacOS/Linux', cn: 'MacOS/Linux', tw: 'MacOS/Linux' },
  'openClaw.title.my_tolvi': { en: 'My tolvi', cn: '我的Tolvi', tw: '我的Tolvi' },
  'openClaw.title.test_access_status': { en: 'Test access status', cn: '测试接入状态', tw: '測試連接狀態' },
  'openClaw.title.windows': { en: 'Windows', cn: 'Windows', tw: 'Windows' },
  'openClaw.toast.openclaw_is_connected': {
    en: 'OpenClaw is connected',
    cn: 'OpenClaw已接入',
    tw: 'OpenClaw已連接',
  },
  'openClaw.toast.openclaw_is_not_connected': {
    en: 'OpenClaw is not connected',
    cn: 'OpenClaw未接入',
    tw: 'OpenClaw未連接',
  },
  'openClaw.toast.please_wait_device_information_is': {
    en: 'Please wait, device information is loading',
    cn: '设备信息加载中，请稍候',
    tw: '裝置資訊載入中，請稍候',
  },

  'rNCameraModal.text.enable_camera_permissions_and_scan': {
    en: 'Enable camera permissions and scan the QR code on the screen.',
    cn: '请开启相机权限，扫描屏幕上的二维码。',
    tw: '請開啟相機權限，掃描螢幕上的QR Code。',
  },
  'rNCameraModal.title.bluetooth_search': { en: 'Bluetooth search', cn: '蓝牙搜索', tw: '藍牙搜尋' },
  'rNCameraModal.title.description_of_permission': {
    en: 'Description of Permission',
    cn: '权限使用说明',
    tw: '權限使用說明',
  },

  'scanModal.text.binding_failed': { en: 'Binding failed', cn: '绑定失败', tw: '綁定失敗' },
  'scanModal.title.please_scan_the_qr_code': {
    en: 'Please scan the QR code on Tolvi screen to add Tolvi',
    cn: '请扫描Tolvi屏幕上的二维码，添加Tolvi',
    tw: '請掃描Tolvi螢幕上的QR Code，新增Tolvi',
  },

  'tolviDetailManager.btn.format': { en: 'Format', cn: '格式化', tw: '格式化' },
  'tolviDetailManager.btn.unbind_now': { en: 'Unbind now', cn: '立即解绑', tw: '立即解除綁定' },
  'tolviDetailManager.text.are_you_sure_you_want': {
    en: 'Are you sure you want to unbind this device?',
    cn: '确定要解绑该设备吗？',
    tw: '確定要解除綁定該裝置嗎？',
  },
  'tolviDetailManager.text.are_you_sure_you_want_2': {
    en: "Are you sure you want to format the device's SD card?\nThe formatting process is expected to take 20 seconds",
    cn: '确定要格式化设备的SD卡吗？\n格式化过程预计需要20秒',
    tw: '確定要格式化裝置的SD卡嗎？\n格式化過程預計需要20秒',
  },
  'tolviDetailManager.text.don_t_show': { en: "Don't show", cn: '不显示', tw: '不顯示' },
  'tolviDetailManager.text.show': { en: 'show', cn: '显示', tw: '顯示' },
  'tolviDetailManager.text.wireless_lan_is_disconnected': {
    en: 'Wireless LAN is disconnected',
    cn: '无线局域网已断开',
    tw: '無線區域網路已斷開',
  },
  'tolviDetailManager.title.after_unbinding_the_device_can': {
    en: 'After unbinding, the device can be transferred to others for use.',
    cn: '解绑后，设备可转让给他人使用。',
    tw: '解除綁定後，裝置可轉讓給他人使用。',
  },
  'tolviDetailManager.title.automatically_pause_the_screen': {
    en: 'Automatically pause the screen',
    cn: '自动暂停画面',
    tw: '自動暫停畫面',
  },
  'tolviDetailManager.title.automatically_shut_down_the_screen': {
    en: 'Automatically shut down the screen',
    cn: '自动息屏',
    tw: '自動關閉螢幕',
  },
  'tolviDetailManager.title.brief_description_of_schedule': {
    en: 'Brief description of schedule',
    cn: '日程简述',
    tw: '行程簡述',
  },
  'tolviDetailManager.title.device_name': { en: 'Device name', cn: '设备名称', tw: '裝置名稱' },
  'tolviDetailManager.title.format_sd_card': { en: 'Format SD card', cn: '格式化SD卡', tw: '格式化SD卡' },
  'tolviDetailManager.title.if_the_device_displays_abnormally': {
    en: 'If the device displays abnormally, you can try formatting the SD card.',
    cn: '如果设备显示异常，可以尝试格式化SD卡。',
    tw: '如果裝置顯示異常，可以嘗試格式化SD卡。',
  },
  'tolviDetailManager.title.mac_address': { en: 'MAC address', cn: 'MAC地址', tw: 'MAC地址' },
  'tolviDetailManager.title.network_mode': { en: 'network mode', cn: '网络模式', tw: '網路模式' },
  'tolviDetailManager.title.sd_card_file': { en: 'SD card file', cn: 'SD卡文件', tw: 'SD卡檔案' },
  'tolviDetailManager.title.system_version': { en: 'System version', cn: '系统版本', tw: '系統版本' },
  'tolviDetailManager.title.unbind_device': { en: 'Unbind device', cn: '解绑设备', tw: '解除綁定裝置' },
  'tolviDetailManager.toast.the_device_has_started_to': {
    en: 'The device has started to be formatted',
    cn: '设备已开始格式化',
    tw: '裝置已開始格式化',
  },

  'tolviDeviceRename.placeholder.please_name_this_device': {
    en: 'Please name this device',
    cn: '请为这台设备命名',
    tw: '請為這台裝置命名',
  },

  'tolviHardwareBuy.btn.confirm_payment': { en: 'Confirm payment', cn: '确认支付', tw: '確認付款' },
  'tolviHardwareBuy.placeholder.please_select_delivery_address': {
    en: 'Please select delivery address',
    cn: '请选择收货地址',
    tw: '請選擇收件地址',
  },
  'tolviHardwareBuy.text.shipping_address': { en: 'Shipping address', cn: '收货地址', tw: '收件地址' },
  'tolviHardwareBuy.text.wechat_pay': { en: 'Wechat Pay', cn: '微信支付', tw: '微信支付' },
  'tolviHardwareBuy.title.buy_tolvi_hardware': {
    en: 'Buy Tolvi Hardware',
    cn: '购买Tolvi硬件',
    tw: '購買Tolvi硬體',
  },
  'tolviHardwareBuy.title.select_payment_method': {
    en: 'Select payment method',
    cn: '选择支付方式',
    tw: '選擇付款方式',
  },
  'tolviHardwareBuy.toast.order_creation_failed': {
    en: 'Order creation failed',
    cn: '订单创建失败',
    tw: '訂單建立失敗',
  },
  'tolviHardwareBuy.toast.select_a_payment_method': {
    en: 'Select a payment method',
    cn: '请选择支付方式',
    tw: '請選擇付款方式',
  },

  'tolviManager.empty.binding': { en: 'binding', cn: '绑定', tw: '綁定' },
  'tolviManager.text.unlock_lost': { en: 'Unlock lost', cn: '解除挂失', tw: '解除掛失' },

  'tolviOrderResult.btn.repay': { en: 'repay', cn: '重新支付', tw: '重新付款' },
  'tolviOrderResult.text.payment_failed': { en: 'Payment failed', cn: '支付失败', tw: '付款失敗' },
  'tolviOrderResult.text.payment_successful_for_specific_delivery': {
    en: 'Payment successful\nFor specific delivery progress, please send your account number to contact customer service email.\nsupport@sorvik.example',
    cn: '支付成功\n如需了解具体发货进度，请将您的账号发送至客服邮箱。\nsupport@sorvik.example',
    tw: '付款成功\n如需了解具體出貨進度，請將您的帳號傳送至客服信箱。\nsupport@sorvik.example',
  },
  'tolviOrderResult.text.waiting_for_payment_result': {
    en: 'Waiting for payment result',
    cn: '等待支付结果',
    tw: '等待付款結果',
  },
  'tolviOrderResult.title.payment_details': { en: 'Payment details', cn: '支付详情', tw: '付款詳情' },
} satisfies Table
