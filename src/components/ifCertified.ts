import { IdentifyService } from '../services/account/IdentifyService'
import { openAfter } from './openAfter'

/** Opens something only for certified adults. Does nothing if the server doesn't say whether the user is one. */
export const ifCertified = (open: () => unknown, otherwise: () => unknown): Promise<void> =>
  openAfter(IdentifyService.queryResult, ({ isCertified }) => (isCertified ? open() : otherwise()))
