import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import type { Connection } from './Connection'

const size = ImageUrlUtil.getCompressParams

/** Asks the server for a role with all that it can wear; pictures come as large as they are shown, in points. */
export const characterQuestion = (
  connection: Pick<Connection, 'getUserId' | 'getToySn'>,
  characterNo: string | undefined,
  { whole = 326, shown = 326 } = {},
) => ({
  characterNo,
  userId: connection.getUserId(),
  deviceSn: connection.getToySn() || undefined,
  appUrlSize: size(whole),
  expressionSize: size(144),
  expressionShowSize: size(shown),
  shareImageSize: size(80),
})
