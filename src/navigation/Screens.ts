import type { WifiObstacle } from '../config/Constants'
import type { Id } from '../core/ids'
import type { DeliveryAddress } from '../services/devices/DeliveryAddress'
import type { ConvertDetail, ConvertIntent } from '../services/income/ingotConvert'
import type { CharacterCloth } from '../services/outfits/CharacterCloth'
import type { TryOnRequest } from '../services/outfits/TryOnRequest'
import type { PayType } from '../services/recharge/diamondOrders'

/** Opened without anything. */
type Nothing = Record<never, never>

/** `Router` tells whether a link has opened it: both may then be of different roles. */
interface OneRole {
  characterNo: string
  roleId: Id
  isByLink?: boolean
}

/** The names that a link may fill, if one may open the screen at all; the type keeps what it is opened with. */
interface Opening<Props> {
  byLink?: readonly string[]
  props?: Props
}

/**
 * What a screen is opened with, and which of it a link may bring: whatever tells what to look at, an id, an order's
 * number or a name. Anybody can write a link, so files, prices, payments and what has just happened come from the app.
 */
const opens = <Props = Nothing>(...byLink: (keyof Props & string)[]): Opening<Props> => ({ byLink })

/** A step of something that the app has begun: no link and no web page opens it. */
const inside = <Props = Nothing>(): Opening<Props> => ({})

/** Every screen by its registered name. `Router.gotoPage` checks what it is opened with, and drops the rest of a link. */
export const SCREENS = {
  ChatPage: opens(),
  /** A link opens only pages of the white list. Its words are texts: a flag is on when it says anything. */
  WebPage: opens<{
    url: string
    title?: string
    /** A cross in place of the arrow; back goes back on the web first. */
    showCloseButton?: unknown
    /** The cross leads to the home screen. */
    closeToRoot?: unknown
    /** Other pages' titles don't replace the first one. */
    fixedTitle?: unknown
    /** An order as JSON, for the page that asks for it. */
    orderDetail?: string
    language?: string
    /** Sent as the page that leads to this one (`Referer`): WeChat's pages for payments ask for it. */
    customWXReferer?: string
    /** The page closes by itself once it has done its work. */
    shouldBack?: unknown
    /** The props of a button under the page. */
    bottomBtn?: object
  }>(
    'url',
    'title',
    'showCloseButton',
    'closeToRoot',
    'fixedTitle',
    'orderDetail',
    'language',
    'customWXReferer',
    'shouldBack',
  ),

  ChatHistoryPage: opens<{
    userId: Id
    roleId: Id | null
    roleName: string
    avatarUrl: string
    backgroundImage: string
  }>('roleId', 'roleName', 'avatarUrl', 'backgroundImage'),
  MediaFullScreenPage: opens<{
    mediaType: 'image' | 'video'
    mediaUri?: string
    coverUri?: string
    videos?: unknown
    playStrategy?: unknown
  }>('mediaType', 'mediaUri', 'coverUri'),

  TolviManagerPage: opens(),
  TolviDetailManagerPage: opens<{ toySn: string }>('toySn'),
  TolviDeviceRenamePage: opens<{ userToyId: Id; userToyName: string }>('userToyId', 'userToyName'),
  TolviHardwareBuyPage: opens(),
  TolviOrderResultPage: opens<{ orderNo: string; payType: 'alipay' | 'wechatPay'; payInfo: unknown }>(
    'orderNo',
    'payType',
  ),
  AddressFormPage: inside<{ address?: DeliveryAddress; onConfirm?(address: DeliveryAddress): void }>(),
  DeviceConnectPage: opens<{ serialNumber: string }>(),
  BluetoothSearchPage: opens<{ toySn?: string; macId?: string }>('toySn', 'macId'),
  BluetoothProvisionPage: opens(),
  /** With `isBluetooth` a badge that its servers don't reach takes its orders by `callback`. */
  NetworkSettingPage: opens<{
    toySn?: string
    macId?: string
    isBluetooth?: boolean
    callback?(command: { ssid: string; pwd: string } | { action: 'switch_network' }): void
    disconnect?(): void
  }>('toySn', 'macId'),
  /** `callback` joins and tells how that ended; when it failed, what follows or what was wrong with the words. */
  NetworkInputPage: inside<{
    serialNumber: string
    /** Empty for one that the user has to name. */
    wifiName: string
    /** The badge knows its password. */
    hasPsd?: boolean
    connectionStatus?: string
    callback?(
      ssid: string,
      password: string,
      done: (isJoined: boolean, next?: () => void, obstacle?: WifiObstacle) => void,
    ): void
  }>(),
  OpenClawListPage: opens(),
  OpenClawDetailPage: opens<{ toySn: string; deviceName: string }>('toySn', 'deviceName'),

  MyWorkPage: opens(),
  /** Without a mode a new role is made the quick way. */
  RoleCreatePage: opens<{
    createMode?: 'quick' | 'expert'
    /** The same by another name; `createMode` wins. */
    creationMode?: 'quick' | 'expert'
    characterNo?: string
  }>('createMode', 'creationMode', 'characterNo'),
  RoleDetailPage: opens<{ characterNo: string; clothNo?: string }>('characterNo', 'clothNo'),
  /** `of` names the role and the question. */
  CustomTopicPage: inside<{
    title: string
    of: string
    list: string[]
    saveCallback(topics: string[]): void
  }>(),

  RoleDetailNewPage: opens<OneRole>('characterNo', 'roleId'),
  IdsPage: opens<OneRole & { unlock?: boolean }>('roleId', 'characterNo'),
  RoleHistoryPage: opens(),
  RoleSettingNewPage: opens<OneRole & { roleData?: unknown }>('roleId', 'characterNo'),
  RoleSettingPage: opens<OneRole>('roleId', 'characterNo'),

  CostumeCreatePage: opens<{
    characterNo: string
    operatorSource?: number
    clothNo?: string
    clothData?: CharacterCloth
  }>('characterNo', 'clothNo'),
  CostumePreviewPage: inside<TryOnRequest>(),
  MyVoicePage: opens(),
  VoiceCreatePage: opens(),

  RoleMomentPage: opens<{ toySn: string; roleId: Id; roleName: string }>('toySn', 'roleId', 'roleName'),
  MomentSettingPage: opens<{ roleId?: Id }>('roleId'),
  RoleStatePage: opens<{ roleId: Id }>('roleId'),
  ShortDramaPlayerPage: opens<{
    url: string
    coverUri?: string
    momentText?: string
    objectKeyCipher?: string
    roleName?: string
    deleteMomentParams?: { roleId: Id; libraryId: Id; momentType: number }
  }>('url', 'coverUri', 'momentText', 'objectKeyCipher', 'roleName'),

  MyDiamondPage: opens<{ fromPage?: string }>('fromPage'),
  DiamondRecordsPage: opens(),
  DiamondResultPage: opens<{
    fromPage?: string
    orderNo?: string
    payType?: PayType | 'applePay' | 'googlePay'
    payInfo?: unknown
    internationalUserId?: string
    callbacks?: { onPaySuccess?(): void }
  }>('fromPage', 'orderNo', 'payType'),
  MyPropsPage: opens(),
  PropStorePage: opens(),

  CreatorCenterPage: opens(),
  MyYuanbaoPage: opens(),
  YuanbaoWithdrawPage: opens(),
  WithdrawMethodPage: inside<{ selectedMethod?: string; onSelect(method: string): void }>(),
  WithdrawDetailPage: opens<{ withdrawNo: string; fromWechatTransfer?: boolean }>('withdrawNo'),
  IngotConvertPage: opens(),
  IngotConvertDetailPage: opens<{
    orderNo?: string
    intent?: ConvertIntent
    result?: boolean
    initialDetail?: ConvertDetail
  }>('orderNo'),
  IdentifyPage: opens(),

  ServiceInit: inside(),
  AccountInfoPage: opens(),
  AffirmPage: opens(),
  EmailAccountPage: opens<{ mode?: string; onChanged?(): void }>('mode'),
  VerifyPage: opens<{ sendType: string }>('sendType'),
  LoginMethodsPage: opens(),
  IdentitySelectPage: opens<{ fromPage?: string }>('fromPage'),
  SystemSettingPage: opens(),
  CountryPage: opens(),
  LanguagePage: opens(),
  TimezoneSettingPage: opens(),
  HomeStyleSettingPage: opens(),
  NotificationSettingPage: opens(),
  PermissionSettingPage: opens(),
  PrivacySettingPage: opens(),

  SquarePage: opens(),
  CharacterSearchPage: opens(),
  InvitationPage: opens(),
  /** `onSkip`: nobody could choose. */
  NewCustomerGiftPage: inside<{ onComplete?(roleId: Id): void; onSkip?(): void }>(),

  DebugPage: opens(),
  BatchRoleCreatePage: opens(),
}

export type ScreenName = keyof typeof SCREENS

/** What a link may bring to a screen; nothing when it may not open it. Who asks for one that isn't here is told by `Router`. */
export const openingByLink = (name: string): readonly string[] | undefined =>
  Object.hasOwn(SCREENS, name) ? SCREENS[name as ScreenName].byLink : []

/** What each screen is opened with. */
export type Screens = {
  [Name in ScreenName]: (typeof SCREENS)[Name] extends Opening<infer Props> ? Props : never
}
