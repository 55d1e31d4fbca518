import { settings } from '../../config/settings'
import { MD5 } from '../values/HashUtil'

/** The account id given to App Store and Google Play: a hash, so that they don't learn the user's id. */
export const shopAccount = (userId: string): string => MD5(settings.playAccountPrefix + userId)
