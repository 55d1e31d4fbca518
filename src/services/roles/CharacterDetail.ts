import type { Id } from '../../core/ids'
import { parseJson } from '../../core/parseJson'
import { DeviceListService } from '../devices/DeviceListService'
import { ApiClient } from '../requests/ApiClient'
import { ImageUrlUtil } from '../values/ImageUrlUtil'

/** How somebody stands to a role. */
export const RoleOwnership = {
  Locked: 1,
  /** Paid for, but not on the phone yet. */
  Unlocked: 2,
  /** On the phone; another role is active there. */
  Bound: 3,
  Ready: 4,
} as const

/** An outfit of a role. */
export interface CharacterOutfitImage {
  imageUrl?: string
  /** Where it is missing, `imageUrl` is shown. */
  showImageUrl?: string
  clothName?: string
  clothId?: number | string
  transparentImageUrl?: string
  interaction?: unknown
}

/** One role with all that is shown of it. */
export interface CharacterDetail {
  /** Few servers tell it; see `roleIdOf`. */
  roleId?: Id
  name?: string
  /** As the chat knows it. */
  characterName?: string
  /** 1 male, 2 female, 3 other. */
  gender?: number
  exactAge?: string
  occupation?: string
  /** The author's words. */
  description?: string
  /** What an AI makes of the role. */
  aiCharacterDesc?: string
  avatarImageUrl?: string
  /** The whole picture. */
  appImageUrl?: string
  /** JSON text with the colour that goes with the picture; see `roleColor`. */
  imageStyle?: string
  imageList?: CharacterOutfitImage[]
  /** A sample of the voice; its length in milliseconds. A "ttsDesc" is an action, everything else is spoken. */
  ttsConfig?: { ttsUrl?: string; ttsTime?: number; ttsDetail?: { type?: string; value?: string }[] }
  likeNum?: number
  hasLike?: boolean
  /** The user made it. */
  selfCreate?: boolean
  creator?: string
  /** In diamonds; absent is something else than free. */
  pricing?: number | string
  /** `RoleOwnership`. */
  alreadyHaveType?: number | string
  /** It has to be unlocked again, whatever the ownership says. */
  currentRoleExpired?: boolean
  /** 0 was made with a form that is no longer understood. */
  characterVersion?: number | string
  /** `PrivateStatus`. */
  privateStatus?: number
  inLoveWithUser?: boolean
  /** The role's page for people without the app. */
  shareUrl?: string
  shareTitle?: string
  shareDesc?: string
  shareLogoUrl?: string
  pushAskTitle?: string
  pushAskContent?: string
}

/**
 * Which role a screen is about: the one that the app has opened it for. A link may show one role and name another, so
 * there the record's own id goes first.
 */
export const roleIdOf = (opened: { roleId: Id; isByLink?: boolean }, record?: CharacterDetail): Id =>
  (opened.isByLink && record?.roleId) || opened.roleId

/** The colour that goes with a role's picture, `#RRGGBB`; many roles have none. */
export function roleColor(imageStyle: unknown, fallback: string): string {
  const hex = String(Object(parseJson(imageStyle)).hex)
  if (/^#[\da-f]{3}$/i.test(hex)) return hex.replace(/[\da-f]/gi, '$&$&')
  return /^#[\da-f]{6}$/i.test(hex) ? hex : fallback
}

/** How wide the pictures of the answer will be shown, in design units. */
interface PictureSizes {
  app?: number
  outfits?: number
}

const PATH = '/api/character/appCharacterDetail'

const sizes = ({ app = 400, outfits = 150 }: PictureSizes) => ({
  appUrlSize: ImageUrlUtil.getCompressParams(app),
  expressionSize: ImageUrlUtil.getCompressParams(144),
  expressionShowSize: ImageUrlUtil.getCompressParams(outfits),
  shareImageSize: ImageUrlUtil.getCompressParams(80),
})

const question = (characterNo: string, pictures: PictureSizes) => ({
  characterNo,
  deviceSn: DeviceListService.getVirtualToySn() || undefined,
  ...sizes(pictures),
})

/** Undefined when the server refuses; the request layer has said why. */
export const fetchCharacterDetail = (characterNo: string, pictures: PictureSizes = {}) =>
  ApiClient.commonPost<CharacterDetail>(PATH, question(characterNo, pictures))

/** The same for who says by themselves what is wrong. */
export async function requireCharacterDetail(characterNo: string, pictures: PictureSizes = {}) {
  const { data } = await ApiClient.doPostRequest<CharacterDetail>(PATH, question(characterNo, pictures))
  return data ?? {}
}

/** The longer record, for who talks with the role. */
async function askForRole(characterNo: string, fields: object): Promise<CharacterDetail> {
  const { data } = await ApiClient.doPostRequest<CharacterDetail>('/api/character/getCharacterInfo', {
    characterNo,
    deviceSn: DeviceListService.getVirtualToySn() || undefined,
    ...fields,
  })
  return data ?? {}
}

/** All that a role can wear. */
export async function fetchOutfits(
  characterNo: string,
  userId: Id | null,
  { app = 326, outfits = 326 }: PictureSizes = {},
): Promise<CharacterOutfitImage[]> {
  const { imageList } = await askForRole(characterNo, { userId, ...sizes({ app, outfits }) })
  return imageList ?? []
}

/** The role as its user has set it. */
export const fetchRoleSettings = (characterNo: string, fields: object): Promise<CharacterDetail> =>
  askForRole(characterNo, { settingMode: true, ...fields })
