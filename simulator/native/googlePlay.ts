import type { GooglePlayHost } from '../../src/native/googlePlay'
import { isAndroid } from '../phone/address'
import { createPlayStore } from '../phone/PlayStore'
import { storage } from './storage'

export const googlePlay: GooglePlayHost | undefined = isAndroid ? createPlayStore(storage) : undefined
