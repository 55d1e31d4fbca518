/** Thrown if the installed host app is too old for something. The message is shown to the user. */
export class HostTooOld extends Error {}

/** Takes the place of a function that an older host doesn't have. */
export const tooOld = async (): Promise<never> => {
  throw new HostTooOld('App版本过低,请升级')
}
