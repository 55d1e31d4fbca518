import { ApiClient } from '../requests/ApiClient'
import { ImageUrlUtil } from '../values/ImageUrlUtil'

/** One of the user's own roles, as the servers list them. */
export interface CharacterListItem {
  id: number | string
  characterNo: string
  characterName?: string
  appImageUrl?: string
  exactAge?: string
  zodiacSign?: string
  occupation?: string
  characterDescription?: string
  /** `PrivateStatus`, or 3: whoever has the link sees it. */
  privateStatus?: number
  /** In UTC, `2026-01-31 08:00:00`. */
  modifyTime?: string
  /** `PublishStatus`, or 4: its films are still being made. */
  publishStatus?: number
  /** 0 was made with a form that is no longer understood. */
  characterVersion?: number
  /** 1 was made in quick mode. */
  createMode?: number
}

/** A page of the user's own roles; of all without a status. */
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

/** A role that is out and its draft are deleted each by itself. */
export const deleteWorks = (works: readonly Pick<CharacterListItem, 'characterNo' | 'publishStatus'>[]) =>
  ApiClient.doPostRequest('/api/character/batchDeleteCharacter', {
    characterDeleteDetails: works.map(({ characterNo, publishStatus: status }) => ({ characterNo, status })),
  })
