import type * as native from '../../../src/native/pictures/launchPicture'

/** None: the page starts with a dark background. */
export const launchPicture: typeof native.launchPicture = null
