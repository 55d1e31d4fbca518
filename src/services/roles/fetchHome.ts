import type { Id } from '../../core/ids'
import { ApiClient } from '../requests/ApiClient'

interface Home<Role> {
  roleList?: Role[]
  /** Messages that a guest has left; the text is the server's wording of the same. */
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

/** Loads the home screen's role and the user's state. */
export async function fetchHome<Role>(query: HomeQuery, signal?: AbortSignal): Promise<Home<Role>> {
  const { data } = await ApiClient.query<Home<Role>>('/api/user/indexForGuest', { ...query }, { signal })
  return data ?? {}
}
