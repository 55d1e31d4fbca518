import type { GooglePlayHost } from '../../../src/native/payments/googlePlay'
import { isAndroid } from '../../phone/address'
import { createPlayStore } from '../../phone/PlayStore'
import { storage } from '../files/storage'

export const googlePlay: GooglePlayHost | undefined = isAndroid ? createPlayStore(storage) : undefined
