import { ifCertified } from '../../../components/ifCertified'
import type { CardRole } from '../../../components/roles/RoleCard'
import { Router } from '../../../navigation/Router'
import { ownToySn } from '../../../services/devices/ownToySn'
import { PagedList } from '../../../services/lists/PagedList'
import { ApiClient } from '../../../services/requests/ApiClient'
import { syncRoleLists } from '../../../services/roles/syncRoleLists'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'

interface HistoryRole extends CardRole {
  id: number | string
  characterNo: string
}

/** The server has a single page of at most this size. */
const ALL = 20

export class RoleHistoryVM {
  readonly list = new PagedList<HistoryRole>({
    fetchPage: async () => {
      const { data } = await ApiClient.query<{ roleList?: HistoryRole[] }>('/api/user/historyRole', {
        toySn: await ownToySn(),
        pageNum: 1,
        pageSize: ALL,
        avatarImageSizeType: ImageUrlUtil.getCompressParams(100),
        characterImageSizeType: ImageUrlUtil.getCompressParams(345),
      })
      return data?.roleList ?? []
    },
    keyOf: ({ id }) => id,
    size: Infinity,
  })

  start = () => {
    const stopListening = syncRoleLists(() => [this.list])
    void this.list.load()
    return () => {
      stopListening()
      this.list.end()
    }
  }

  /** In China the real-name authentication comes first. */
  onRoleCardPress = ({ characterNo, id: roleId }: HistoryRole): Promise<void> =>
    ifCertified(
      () => Router.gotoPage('RoleDetailNewPage', { characterNo, roleId }),
      () => Router.gotoPage('IdentifyPage'),
    )
}
