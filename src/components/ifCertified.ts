import { IdentifyService } from '../services/account/IdentifyService'
import { openAfter } from './openAfter'

/** For what is open to certified adults alone. Nothing happens while the server doesn't say whether the user is one. */
export const ifCertified = (open: () => unknown, otherwise: () => unknown): Promise<void> =>
  openAfter(IdentifyService.queryResult, ({ isCertified }) => (isCertified ? open() : otherwise()))
