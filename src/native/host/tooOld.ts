/** An older host can't do it; the words are for people. */
export class HostTooOld extends Error {}

/** Stands for what an older host can't do. */
export const tooOld = async (): Promise<never> => {
  throw new HostTooOld('App版本过低,请升级')
}
