import type { WifiObstacle } from '../config/Constants'
import type { Id } from '../core/ids'
import type { DeliveryAddress } from '../services/devices/DeliveryAddress'
import type { ConvertDetail, ConvertIntent } from '../services/income/ingotConvert'
import type { CharacterCloth } from '../services/outfits/CharacterCloth'
import type { TryOnRequest } from '../services/outfits/TryOnRequest'
import type { PayType } from '../services/recharge/diamondOrders'
import type { CharacterDetail } from '../services/roles/CharacterDetail'

/** Props of a screen that has none. */
type Nothing = Record<never, never>

interface LinkedScreen {
  /** `Router` sets it if a link has opened the screen. */
  isByLink?: boolean
}

/** In a link the two ids may belong to different roles. */
interface OneRole extends LinkedScreen {
  characterNo: string
  roleId: Id
}

/**
 * Names of the props that a link may set; undefined if no link may open the screen. `props` is only there for its type.
 */
interface Opening<Props> {
  byLink?: readonly string[]
  props?: Props
}

/**
 * Declares a screen with its props, and the names of those that a link may set: they tell what to show, such as an id,
 * an order's number or a name. Anybody can write a link, so files, prices, payments and recent events have to come from
 * the app.
 */
const opens = <Props = Nothing>(...byLink: (keyof Props & string)[]): Opening<Props> => ({ byLink })

/** Declares a screen that is a step of something the app has begun: no link and no web page can open it. */
const inside = <Props = Nothing>(): Opening<Props> => ({})

/**
 * Every screen by its registered name. `Router.gotoPage` checks the props of a screen, and drops all others of a link.
 */
export const SCREENS = {
  ChatPage: opens(),
  /** A link can only open pages of the white list. Its params are texts: any non-empty text sets a flag. */
  WebPage: opens<{
    url: string
    title?: string
    /** Shows a cross instead of the back arrow. The back key then first goes back in the page's history. */
    showCloseButton?: unknown
    /** The cross leads to the home screen. */
    closeToRoot?: unknown
    /** Keeps the first title when another page loads. */
    fixedTitle?: unknown
    /** An order as JSON, for pages that ask for it. */
    orderDetail?: string
    language?: string
    /** Sent as the `Referer` header, which WeChat's payment pages require. */
    customWXReferer?: string
    /** The page closes by itself when it has finished. */
    shouldBack?: unknown
    /** Props of a button below the page. */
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
  MediaFullScreenPage: opens<
    LinkedScreen & {
      mediaType: 'image' | 'video'
      mediaUri?: string
      coverUri?: string
      videos?: unknown
      playStrategy?: unknown
    }
  >('mediaType', 'mediaUri', 'coverUri'),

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
  /** With `isBluetooth` the badge isn't connected to the servers, and `callback` sends it the commands. */
  NetworkSettingPage: opens<{
    toySn?: string
    macId?: string
    /** The badge was in a Wi-Fi when the page was opened. */
    isInWifi?: boolean
    isBluetooth?: boolean
    callback?(command: { ssid: string; pwd: string } | { action: 'switch_network' }): void
    disconnect?(): void
  }>('toySn', 'macId'),
  /**
   * `callback` joins the network and calls `done` with the result. After a failure `next` is the following step, or
   * `obstacle` tells what was wrong with the input.
   */
  NetworkInputPage: inside<{
    serialNumber: string
    /** Empty if the user has to enter the name. */
    wifiName: string
    /** The badge has stored the password. */
    hasPsd?: boolean
    connectionStatus?: string
    callback?(
      ssid: string,
      password: string,
      done: (isJoined: boolean, next?: () => void, obstacle?: WifiObstacle) => void,
    ): void
  }>(),
  OpenClawListPage: opens(),
  /** Shows a command to run on one's own computer. */
  OpenClawDetailPage: inside<{ toySn: string; deviceName: string }>(),

  MyWorkPage: opens(),
  /** Without a mode, a new role is created in the quick way. */
  RoleCreatePage: opens<{
    createMode?: 'quick' | 'expert'
    /** Another name for `createMode`, which takes precedence. */
    creationMode?: 'quick' | 'expert'
    characterNo?: string
  }>('createMode', 'creationMode', 'characterNo'),
  RoleDetailPage: opens<{ characterNo: string; clothNo?: string }>('characterNo', 'clothNo'),
  /** `of` identifies the role and the question. */
  CustomTopicPage: inside<{
    title: string
    of: string
    list: string[]
    saveCallback(topics: string[]): void
  }>(),

  RoleDetailNewPage: opens<OneRole>('characterNo', 'roleId'),
  IdsPage: opens<OneRole & { unlock?: boolean; roleData?: CharacterDetail }>('roleId', 'characterNo'),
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
  ShortDramaPlayerPage: opens<
    LinkedScreen & {
      url: string
      coverUri?: string
      momentText?: string
      objectKeyCipher?: string
      roleName?: string
      deleteMomentParams?: { roleId: Id; libraryId: Id; momentType: number }
      isMomentGone?: () => Promise<boolean>
    }
  >('url', 'coverUri', 'momentText', 'objectKeyCipher', 'roleName'),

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
  /** `onSkip` is called if the user couldn't choose anything. */
  NewCustomerGiftPage: inside<{ onComplete?(roleId: Id): void; onSkip?(): void }>(),

  DebugPage: opens(),
  BatchRoleCreatePage: opens(),
}

export type ScreenName = keyof typeof SCREENS

/**
 * Returns the names of the props that a link may set; undefined if no link may open the screen. For an unknown screen
 * they are empty: `Router` then shows a message.
 */
export const openingByLink = (name: string): readonly string[] | undefined =>
  Object.hasOwn(SCREENS, name) ? SCREENS[name as ScreenName].byLink : []

/** The props of each screen. */
export type Screens = {
  [Name in ScreenName]: (typeof SCREENS)[Name] extends Opening<infer Props> ? Props : never
}
