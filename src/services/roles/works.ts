import { PAGE_SIZE } from '../lists/PagedList'
import { ApiClient } from '../requests/ApiClient'
import { confirmed } from '../requests/confirmed'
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

/** Loads a page of the user's own roles; all of them without a status. */
export async function askForWorks(query: {
  pageNum: number
  pageSize: number
  publishStatus?: number
}): Promise<CharacterListItem[]> {
  const { data } = await ApiClient.doPostRequest<{ resultList?: CharacterListItem[] }>(
    '/api/character/getSelfCharacterList',
    { ...query, xOssProcess: ImageUrlUtil.getCompressParams(214) },
  )
  return data?.resultList ?? []
}

type Work = Pick<CharacterListItem, 'characterNo' | 'publishStatus'>

/** Deletes roles. A published role and its draft count as two works. */
export async function deleteWorks(works: readonly Work[]) {
  const characterDeleteDetails = works.map(({ characterNo, publishStatus: status }) => ({
    characterNo,
    status,
  }))
  // A published role changes its status while an update is in the making.
  const keyOf = ({ characterNo, publishStatus }: Work) =>
    `${characterNo}:${publishStatus === PublishStatus.Draft}`
  const keys = works.map(keyOf)
  const areGone = async (pageNum = 1): Promise<boolean> => {
    const page = await askForWorks({ pageNum, pageSize: PAGE_SIZE })
    return !page.some(work => keys.includes(keyOf(work))) && (page.length < PAGE_SIZE || areGone(pageNum + 1))
  }
  await confirmed(
    ApiClient.doPostRequest('/api/character/batchDeleteCharacter', { characterDeleteDetails }),
    () => areGone(),
  )
}
