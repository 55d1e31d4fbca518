import { settings } from '../../config/settings'
import { MD5 } from '../values/HashUtil'

/** How the phone's shops know a user: they learn no id of ours. */
export const shopAccount = (userId: string): string => MD5(settings.playAccountPrefix + userId)
