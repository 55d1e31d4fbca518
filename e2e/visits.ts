import type { Person } from '../sandbox/Records'
import type { Sandbox } from '../sandbox/Sandbox'
import { Viewpoint } from '../sandbox/Viewpoint'
import type { ScreenName } from '../src/navigation/Screens'
import { screens } from '../src/screens'
import type { PhoneOptions } from './browser'

/** Data for the screens' parameters. */
export interface World {
  person: Person
  /** A badge that belongs to the user. */
  badge: { toySn: string; userToyId: string; macId: string }
  /** Web addresses. */
  portrait: string
  film: string
  help: string
}

interface Visit {
  /** Parameters with which the screen opens. */
  props?: (world: World) => Record<string, string | number>
  /** The market that has this screen; the global one by default. */
  market?: 'china'
  /** The screen has no text. */
  isPicture?: true
  /** The screen shows an order that is being carried out, so it changes by itself. */
  isChanging?: true
  /** Neither back key nor link closes this screen, only a choice: it is visited last. */
  isGate?: true
}

const role = { roleId: 1001, characterNo: 'C1001' }
const ofRole: Visit = { props: () => role }
const inChina: Visit = { market: 'china' }
const ofBadge: Visit = { market: 'china', props: ({ badge }) => badge }

export type VisitedScreen = Exclude<ScreenName, 'ChatPage'>

/** All screens with their parameters. The type requires an entry for each new screen. */
export const VISITS: Record<VisitedScreen, Visit> = {
  WebPage: { props: ({ help }) => ({ url: help }) },
  ChatHistoryPage: { props: ({ person }) => ({ ...role, userId: person.id, roleName: 'Ember' }) },
  MediaFullScreenPage: {
    props: ({ portrait }) => ({ mediaType: 'image', mediaUri: portrait }),
    isPicture: true,
  },

  TolviManagerPage: inChina,
  TolviDetailManagerPage: ofBadge,
  TolviDeviceRenamePage: ofBadge,
  TolviHardwareBuyPage: inChina,
  TolviOrderResultPage: {
    market: 'china',
    props: () => ({ orderNo: '1', payType: 'alipay' }),
    isChanging: true,
  },
  AddressFormPage: inChina,
  DeviceConnectPage: { market: 'china', props: ({ badge }) => ({ serialNumber: badge.macId }) },
  BluetoothSearchPage: inChina,
  BluetoothProvisionPage: inChina,
  NetworkSettingPage: ofBadge,
  NetworkInputPage: {
    market: 'china',
    props: ({ badge }) => ({ serialNumber: badge.toySn, wifiName: 'Lantern' }),
  },
  OpenClawListPage: inChina,
  OpenClawDetailPage: { market: 'china', props: ({ badge }) => ({ ...badge, deviceName: 'Lantern' }) },

  MyWorkPage: {},
  RoleCreatePage: {},
  RoleDetailPage: ofRole,
  CustomTopicPage: { props: () => ({ title: 'Hobbies' }) },

  RoleDetailNewPage: ofRole,
  IdsPage: ofRole,
  RoleHistoryPage: {},
  RoleSettingNewPage: ofRole,
  RoleSettingPage: ofRole,

  CostumeCreatePage: ofRole,
  CostumePreviewPage: { props: ({ portrait }) => ({ ...role, imageUrl: portrait }), isChanging: true },
  MyVoicePage: {},
  VoiceCreatePage: {},

  RoleMomentPage: { props: ({ badge }) => ({ ...role, ...badge, roleName: 'Ember' }) },
  MomentSettingPage: ofRole,
  RoleStatePage: ofRole,
  ShortDramaPlayerPage: { props: ({ film }) => ({ url: film, momentText: 'Rain' }) },

  MyDiamondPage: {},
  DiamondRecordsPage: {},
  DiamondResultPage: { props: () => ({ orderNo: '1', payType: 'alipay' }), isChanging: true },
  MyPropsPage: {},
  PropStorePage: {},

  CreatorCenterPage: {},
  MyYuanbaoPage: {},
  YuanbaoWithdrawPage: {},
  WithdrawMethodPage: {},
  WithdrawDetailPage: { props: () => ({ withdrawNo: '1' }) },
  IngotConvertPage: {},
  IngotConvertDetailPage: { props: () => ({ orderNo: '1' }) },
  IdentifyPage: {},

  ServiceInit: {},
  AccountInfoPage: {},
  AffirmPage: {},
  EmailAccountPage: {},
  VerifyPage: { props: () => ({ sendType: 'changeMobile' }) },
  LoginMethodsPage: {},
  IdentitySelectPage: {},
  SystemSettingPage: {},
  CountryPage: {},
  LanguagePage: {},
  TimezoneSettingPage: {},
  HomeStyleSettingPage: {},
  NotificationSettingPage: {},
  PermissionSettingPage: {},
  PrivacySettingPage: {},

  SquarePage: {},
  CharacterSearchPage: {},
  InvitationPage: {},

  DebugPage: {},
  BatchRoleCreatePage: {},
  NewCustomerGiftPage: { isGate: true },
}

/** Names of the screens that a market has, the home screen left out. */
export const screensIn = (market: PhoneOptions['market']) =>
  (Object.keys(VISITS) as VisitedScreen[]).filter(
    name => name in screens && (VISITS[name].market ?? 'global') === market,
  )

/** Gives the user a badge, and returns what the screens are opened with. */
export function worldOf({ sandbox }: { sandbox: Sandbox }, person: Person): World {
  const badge = sandbox.badges.make()
  Object.assign(badge, { owner: person.id, isBound: true, name: 'Lantern' })
  const { toySn, userToyId, macId } = badge
  const [fox] = sandbox.cast.homeRoles(person, new Viewpoint(sandbox.address, 'en-US'))
  return {
    person,
    badge: { toySn, userToyId, macId },
    portrait: fox!.appImageUrl ?? '',
    film: `${sandbox.address}/media/fox/film-1.mp4`,
    help: `${sandbox.address}/share`,
  }
}
