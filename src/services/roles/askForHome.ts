import type { Id } from '../../core/ids'
import { ApiClient } from '../requests/ApiClient'

interface Home<Role> {
  roleList?: Role[]
  /** Messages that a guest has left, and the same in the server's words. */
  remainDialogCount?: number
  remainDialogCountText?: string
}

interface HomeQuery {
  userId: Id | null
  guest: boolean
  avatarImageSizeType?: string
  characterImageSizeType?: string
  characterTransparentImageSizeType?: string
}

/** What somebody finds at home. */
export async function askForHome<Role>(query: HomeQuery, signal?: AbortSignal): Promise<Home<Role>> {
  const { data } = await ApiClient.doPostRequest<Home<Role>>(
    '/api/user/indexForGuest',
    { ...query },
    undefined,
    signal,
  )
  return data ?? {}
}
