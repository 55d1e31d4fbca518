import { isAndroid } from './address'

/** Returns an error as native modules throw it: the message is meant for developers. */
export const moduleFailure = (module: string, method: string, cause: string) =>
  new Error(
    `${isAndroid ? `Call to function '${module}.${method}' has been rejected.` : `Calling the '${method}' function has failed`}\n→ Caused by: ${cause}`,
  )
