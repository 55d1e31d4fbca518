import type { ScreenTable } from './navigation/PageRegistrar'
import type { ScreenName } from './navigation/Screens'

/**
 * Every screen by its registered name. `import` keeps its code out of the start; only the first screen is loaded at
 * once.
 */
export const screens = {
  ChatPage: () => require('./page/chat/ChatPage').ChatPage,
  ChatHistoryPage: () => import('./page/chatHistory/ChatHistoryPage').then(file => file.ChatHistoryPage),
  DiamondRecordsPage: () =>
    import('./page/diamonds/DiamondRecordsPage').then(file => file.DiamondRecordsPage),
  DiamondResultPage: () => import('./page/diamonds/DiamondResultPage').then(file => file.DiamondResultPage),
  MyDiamondPage: () => import('./page/diamonds/MyDiamondPage').then(file => file.MyDiamondPage),
  MediaFullScreenPage: () =>
    import('./page/mediaFullScreen/MediaFullScreenPage').then(file => file.MediaFullScreenPage),
  NewCustomerGiftPage: () =>
    import('./page/newCustomerGift/NewCustomerGiftPage').then(file => file.NewCustomerGiftPage),
  AccountInfoPage: () => import('./page/account/info/AccountInfoPage').then(file => file.AccountInfoPage),
  EmailAccountPage: () => import('./page/account/email/EmailAccountPage').then(file => file.EmailAccountPage),
  VerifyPage: () => import('./page/account/mobile/VerifyPage').then(file => file.VerifyPage),
  LoginMethodsPage: () =>
    import('./page/account/linked/LoginMethodsPage').then(file => file.LoginMethodsPage),
  AffirmPage: () => import('./page/account/deletion/AffirmPage').then(file => file.AffirmPage),
  LanguagePage: () => import('./page/settings/LanguagePage').then(file => file.LanguagePage),
  CountryPage: () => import('./page/settings/region/CountryPage').then(file => file.CountryPage),
  PrivacySettingPage: () =>
    import('./page/settings/PrivacySettingPage').then(file => file.PrivacySettingPage),
  NotificationSettingPage: () =>
    import('./page/settings/NotificationSettingPage').then(file => file.NotificationSettingPage),
  IdentitySelectPage: () =>
    import('./page/account/identity/IdentitySelectPage').then(file => file.IdentitySelectPage),
  SquarePage: () => import('./page/square/SquarePage').then(file => file.SquarePage),
  CharacterSearchPage: () =>
    import('./page/square/search/CharacterSearchPage').then(file => file.CharacterSearchPage),
  InvitationPage: () => import('./page/invitation/InvitationPage').then(file => file.InvitationPage),
  SystemSettingPage: () => import('./page/settings/SystemSettingPage').then(file => file.SystemSettingPage),
  HomeStyleSettingPage: () =>
    import('./page/settings/HomeStyleSettingPage').then(file => file.HomeStyleSettingPage),
  TimezoneSettingPage: () =>
    import('./page/settings/timezone/TimezoneSettingPage').then(file => file.TimezoneSettingPage),
  CustomTopicPage: () => import('./page/create/topics/CustomTopicPage').then(file => file.CustomTopicPage),
  MyWorkPage: () => import('./page/create/works/MyWorkPage').then(file => file.MyWorkPage),
  RoleCreatePage: () => import('./page/create/editor/RoleCreatePage').then(file => file.RoleCreatePage),
  RoleDetailPage: () => import('./page/create/preview/RoleDetailPage').then(file => file.RoleDetailPage),
  IdsPage: () => import('./page/role/identity/IdsPage').then(file => file.IdsPage),
  RoleDetailNewPage: () =>
    import('./page/role/detail/RoleDetailNewPage').then(file => file.RoleDetailNewPage),
  RoleMomentPage: () => import('./page/moments/feed/RoleMomentPage').then(file => file.RoleMomentPage),
  IdentifyPage: () => import('./page/account/identify/IdentifyPage').then(file => file.IdentifyPage),
  MyPropsPage: () => import('./page/props/MyPropsPage').then(file => file.MyPropsPage),
  PropStorePage: () => import('./page/props/PropStorePage').then(file => file.PropStorePage),
  RoleHistoryPage: () => import('./page/role/history/RoleHistoryPage').then(file => file.RoleHistoryPage),
  RoleSettingNewPage: () =>
    import('./page/role/settings/RoleSettingNewPage').then(file => file.RoleSettingNewPage),
  RoleSettingPage: () => import('./page/role/settings/RoleSettingPage').then(file => file.RoleSettingPage),
  ServiceInit: () => import('./page/serviceInit/ServiceInit').then(file => file.ServiceInit),
  TolviHardwareBuyPage: () =>
    import('./page/badge/shop/TolviHardwareBuyPage').then(file => file.TolviHardwareBuyPage),
  TolviOrderResultPage: () =>
    import('./page/badge/shop/TolviOrderResultPage').then(file => file.TolviOrderResultPage),
  AddressFormPage: () => import('./page/badge/shop/AddressFormPage').then(file => file.AddressFormPage),
  TolviManagerPage: () => import('./page/badge/devices/TolviManagerPage').then(file => file.TolviManagerPage),
  TolviDetailManagerPage: () =>
    import('./page/badge/settings/TolviDetailManagerPage').then(file => file.TolviDetailManagerPage),
  TolviDeviceRenamePage: () =>
    import('./page/badge/settings/TolviDeviceRenamePage').then(file => file.TolviDeviceRenamePage),
  DeviceConnectPage: () =>
    import('./page/badge/devices/DeviceConnectPage').then(file => file.DeviceConnectPage),
  BluetoothSearchPage: () =>
    import('./page/badge/bluetooth/BluetoothSearchPage').then(file => file.BluetoothSearchPage),
  BluetoothProvisionPage: () =>
    import('./page/badge/bluetooth/BluetoothProvisionPage').then(file => file.BluetoothProvisionPage),
  NetworkSettingPage: () =>
    import('./page/badge/network/NetworkSettingPage').then(file => file.NetworkSettingPage),
  NetworkInputPage: () => import('./page/badge/network/NetworkInputPage').then(file => file.NetworkInputPage),
  OpenClawListPage: () => import('./page/badge/aiMode/OpenClawListPage').then(file => file.OpenClawListPage),
  OpenClawDetailPage: () =>
    import('./page/badge/aiMode/OpenClawDetailPage').then(file => file.OpenClawDetailPage),
  CreatorCenterPage: () => import('./page/income/CreatorCenterPage').then(file => file.CreatorCenterPage),
  IngotConvertPage: () =>
    import('./page/income/convert/IngotConvertPage').then(file => file.IngotConvertPage),
  IngotConvertDetailPage: () =>
    import('./page/income/convert/IngotConvertDetailPage').then(file => file.IngotConvertDetailPage),
  YuanbaoWithdrawPage: () =>
    import('./page/income/withdraw/YuanbaoWithdrawPage').then(file => file.YuanbaoWithdrawPage),
  WithdrawMethodPage: () =>
    import('./page/income/withdraw/WithdrawMethodPage').then(file => file.WithdrawMethodPage),
  WithdrawDetailPage: () =>
    import('./page/income/withdraw/WithdrawDetailPage').then(file => file.WithdrawDetailPage),
  MyYuanbaoPage: () => import('./page/income/MyYuanbaoPage').then(file => file.MyYuanbaoPage),
  WebPage: () => import('./page/web/WebPage').then(file => file.WebPage),
  ShortDramaPlayerPage: () =>
    import('./page/moments/drama/ShortDramaPlayerPage').then(file => file.ShortDramaPlayerPage),
  PermissionSettingPage: () =>
    import('./page/settings/PermissionSettingPage').then(file => file.PermissionSettingPage),
  MomentSettingPage: () =>
    import('./page/moments/settings/MomentSettingPage').then(file => file.MomentSettingPage),
  RoleStatePage: () => import('./page/moments/state/RoleStatePage').then(file => file.RoleStatePage),
  CostumeCreatePage: () =>
    import('./page/outfits/editor/CostumeCreatePage').then(file => file.CostumeCreatePage),
  CostumePreviewPage: () =>
    import('./page/outfits/preview/CostumePreviewPage').then(file => file.CostumePreviewPage),
  MyVoicePage: () => import('./page/voices/MyVoicePage').then(file => file.MyVoicePage),
  VoiceCreatePage: () => import('./page/voices/create/VoiceCreatePage').then(file => file.VoiceCreatePage),
  BatchRoleCreatePage: () =>
    import('./page/tools/batch/BatchRoleCreatePage').then(file => file.BatchRoleCreatePage),
} satisfies Record<Exclude<ScreenName, keyof typeof tools>, ScreenTable[string]>

/** Screens for developers and testers. Other builds don't register them, so that no link can open them. */
export const tools = {
  DebugPage: () => import('./page/tools/debug/DebugPage').then(file => file.DebugPage),
} satisfies Partial<Record<ScreenName, ScreenTable[string]>>

/** Dialogs that can be opened from anywhere, through `Router.runCommonModalAction` or their own `push`. */
export const modals: ScreenTable = {
  CodePushUpgradeModal: () => import('./modals/ScriptUpdateModal').then(file => file.ScriptUpdateModal),
  MessageModal: () => import('./modals/MessageModal').then(file => file.MessageModal),
  GlobalMessageModal: () => import('./modals/GlobalMessageModal').then(file => file.GlobalMessageModal),
  PayMemberModal: () => import('./modals/PayMemberModal').then(file => file.PayMemberModal),
  PictureCropModal: () => import('./modals/PictureCropModal').then(file => file.PictureCropModal),
  PrivacyTopDialog: () => import('./modals/PrivacyTopDialog').then(file => file.PrivacyTopDialog),
}
