import { appEvents } from '../../core/AppEvents'
import { UserCenter } from '../account/UserCenter'
import { PAGE_SIZE } from '../lists/PagedList'
import { ApiClient } from '../requests/ApiClient'
import { verifyOnFailure } from '../requests/verifyOnFailure'
import { ImageUrlUtil } from '../values/ImageUrlUtil'
import { PublishStatus } from './RoleCreateEnums'

/** One of the user's own roles in a list. */
export interface CharacterListItem {
  id: number | string
  characterNo: string
  characterName?: string
  appImageUrl?: string
  exactAge?: string
  zodiacSign?: string
  occupation?: string
  characterDescription?: string
  /** `PrivateStatus`, or 3: visible to everybody with the link. */
  privateStatus?: number
  /** UTC, as `2026-01-31 08:00:00`. */
  modifyTime?: string
  /** `PublishStatus`, or 4: its videos are still being generated. */
  publishStatus?: number
  /** 0: created with an obsolete form that the editor can't read. */
  characterVersion?: number
  /** 1: quick mode. */
  createMode?: number
}

/** Fields that may arrive as text. */
const NUMBERS = ['privateStatus', 'publishStatus', 'characterVersion', 'createMode'] as const

/** Loads a page of the user's own roles, the latest first. */
export async function fetchWorks(pageNum = 1, status: number = PublishStatus.All) {
  const { data } = await ApiClient.query<{ resultList?: CharacterListItem[] }>(
    '/api/character/getSelfCharacterList',
    {
      pageNum,
      pageSize: PAGE_SIZE,
      publishStatus: status === PublishStatus.All ? undefined : status,
      xOssProcess: ImageUrlUtil.getCompressParams(214),
    },
  )
  const works = data?.resultList ?? []
  for (const work of works)
    for (const name of NUMBERS) if (work[name] !== undefined) work[name] = Number(work[name])
  return works
}

type Work = Pick<CharacterListItem, 'characterNo' | 'publishStatus'>

/** The server deletes no role that it is still processing. */
export const canBeDeleted = ({ publishStatus }: Work): boolean =>
  publishStatus === PublishStatus.Draft || publishStatus === PublishStatus.Published

/** The name under which the phone keeps words for a draft. An edit of a published role is a draft of its own. */
export const unsavedDraftKey = (characterNo: string, isEdit: boolean) =>
  `RoleCreatePage ${characterNo}${isEdit ? ' edit' : ''}`

/** Deletes roles. A published role and its draft count as two works. */
export async function deleteWorks(works: readonly Work[]) {
  const characterDeleteDetails = works.map(({ characterNo, publishStatus: status }) => ({
    characterNo,
    status,
  }))
  await verifyOnFailure(
    ApiClient.mutate('/api/character/batchDeleteCharacter', { characterDeleteDetails }),
    () => areGone(works),
  )
  for (const { characterNo, publishStatus } of works)
    if (publishStatus === PublishStatus.Published) appEvents.emit('ROLE_DELETED', { characterNo })
    else UserCenter.drafts.leave(unsavedDraftKey(characterNo, true), undefined)
}

async function areGone(works: readonly Work[], pageNum = 1): Promise<boolean> {
  const page = await fetchWorks(pageNum)
  // A draft that was sent off, or a published role that is being updated, has another status until that is done.
  const isThere = ({ characterNo, publishStatus }: Work) =>
    page.some(
      row => row.characterNo === characterNo && (row.publishStatus === publishStatus || !canBeDeleted(row)),
    )
  return !works.some(isThere) && (page.length < PAGE_SIZE || areGone(works, pageNum + 1))
}
