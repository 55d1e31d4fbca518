import type { Id } from '../core/ids'
import type { DeliveryAddress } from '../services/devices/DeliveryAddress'
import type { ConvertDetail, ConvertIntent } from '../services/income/ingotConvert'
import type { CharacterCloth } from '../services/outfits/CharacterCloth'
import type { TryOnRequest } from '../services/outfits/TryOnRequest'
import type { PayType } from '../services/recharge/diamondOrders'

/** Opened without anything. */
type Nothing = Record<never, never>

/** Every screen by its registered name, with the props that it is opened with. `Router.gotoPage` checks them. */
export interface Screens {
  ChatPage: Nothing
  WebPage: {
    url: string
    title?: string
    /** Whatever else the page's address asks for. */
    [flag: string]: unknown
  }

  ChatHistoryPage: {
    userId: Id
    roleId: Id | null
    roleName: string
    avatarUrl: string
    backgroundImage: string
  }
  MediaFullScreenPage: {
    mediaType: 'image' | 'video'
    mediaUri?: string
    coverUri?: string
    videos?: unknown
    playStrategy?: unknown
  }

  TolviManagerPage: Nothing
  TolviDetailManagerPage: { toySn: string }
  TolviDeviceRenamePage: { userToyId: Id; userToyName: string }
  TolviHardwareBuyPage: Nothing
  TolviOrderResultPage: { orderNo: string; payType: 'alipay' | 'wechatPay'; payInfo: unknown }
  AddressFormPage: { address?: DeliveryAddress; onConfirm?(address: DeliveryAddress): void }
  DeviceConnectPage: { serialNumber: string }
  BluetoothSearchPage: { toySn?: string; macId?: string }
  BluetoothProvisionPage: Nothing
  /** With `isBluetooth` a badge that its servers don't reach takes its orders by `callback`. */
  NetworkSettingPage: {
    toySn?: string
    macId?: string
    isBluetooth?: boolean
    callback?(command: { ssid: string; pwd: string } | { action: 'switch_network' }): void
    disconnect?(): void
  }
  /** `callback` joins and tells how that ended; `next` is what follows when it failed. */
  NetworkInputPage: {
    serialNumber: string
    /** Empty for one that the user has to name. */
    wifiName: string
    /** The badge knows its password. */
    hasPsd?: boolean
    connectionStatus?: string
    callback?(ssid: string, password: string, done: (isJoined: boolean, next?: () => void) => void): void
  }
  OpenClawListPage: Nothing
  OpenClawDetailPage: { toySn: string; deviceName: string }

  MyWorkPage: Nothing
  /** Without a mode a new role is made the quick way. */
  RoleCreatePage: { createMode?: 'quick' | 'expert'; characterNo?: string }
  RoleDetailPage: { characterNo: string; clothNo?: string }
  CustomTopicPage: { title: string; list: string[]; saveCallback(topics: string[]): void }

  RoleDetailNewPage: { characterNo: string; roleId: Id }
  IdsPage: { unlock?: boolean; roleId: Id; characterNo: string }
  RoleHistoryPage: Nothing
  RoleSettingNewPage: { roleId: Id; characterNo: string; roleData?: unknown }
  RoleSettingPage: { roleId: Id; characterNo: string }

  CostumeCreatePage: {
    characterNo: string
    operatorSource?: number
    clothNo?: string
    clothData?: CharacterCloth
  }
  CostumePreviewPage: TryOnRequest
  MyVoicePage: Nothing
  VoiceCreatePage: Nothing

  RoleMomentPage: { toySn: string; roleId: Id; roleName: string }
  MomentSettingPage: { roleId?: Id }
  RoleStatePage: { roleId: Id }
  ShortDramaPlayerPage: {
    url: string
    coverUri?: string
    momentText?: string
    objectKeyCipher?: string
    roleName?: string
    deleteMomentParams?: { roleId: Id; libraryId: Id; momentType: number }
  }

  MyDiamondPage: { fromPage?: string }
  DiamondRecordsPage: Nothing
  DiamondResultPage: {
    fromPage?: string
    orderNo?: string
    payType?: PayType | 'applePay' | 'googlePay'
    payInfo?: unknown
    internationalUserId?: string
    callbacks?: { onPaySuccess?(): void }
  }
  MyPropsPage: Nothing
  PropStorePage: Nothing

  CreatorCenterPage: Nothing
  MyYuanbaoPage: Nothing
  YuanbaoWithdrawPage: Nothing
  WithdrawMethodPage: { selectedMethod?: string; onSelect(method: string): void }
  WithdrawDetailPage: { withdrawNo: string; fromWechatTransfer?: boolean }
  IngotConvertPage: Nothing
  IngotConvertDetailPage: {
    orderNo?: string
    intent?: ConvertIntent
    result?: boolean
    initialDetail?: ConvertDetail
  }
  IdentifyPage: Nothing

  ServiceInit: Nothing
  AccountInfoPage: Nothing
  AffirmPage: Nothing
  EmailAccountPage: { mode?: string; onChanged?(): void }
  VerifyPage: { sendType: string }
  LoginMethodsPage: Nothing
  IdentitySelectPage: { fromPage?: string }
  SystemSettingPage: Nothing
  CountryPage: { [choice: string]: unknown }
  LanguagePage: Nothing
  TimezoneSettingPage: Nothing
  HomeStyleSettingPage: Nothing
  NotificationSettingPage: Nothing
  PermissionSettingPage: Nothing
  PrivacySettingPage: Nothing

  SquarePage: Nothing
  CharacterSearchPage: Nothing
  InvitationPage: Nothing
  /** `onSkip`: nobody could choose. */
  NewCustomerGiftPage: { onComplete?(roleId: Id): void; onSkip?(): void }

  DebugPage: Nothing
  BatchRoleCreatePage: Nothing
}
export type ScreenName = keyof Screens
