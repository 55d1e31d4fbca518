import { isAndroid } from './address'

/** How a native module tells that it failed: in words for developers. */
export const moduleFailure = (module: string, method: string, cause: string) =>
  new Error(
    `${isAndroid ? `Call to function '${module}.${method}' has been rejected.` : `Calling the '${method}' function has failed`}\n→ Caused by: ${cause}`,
  )
