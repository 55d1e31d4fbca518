import type * as native from '../../../src/native/pictures/launchPicture'

/** The browser starts with the phone's dark ground. */
export const launchPicture: typeof native.launchPicture = null
