/** Stands for what an older host can't do; the words are for people. */
export const tooOld = async (): Promise<never> => {
  throw new Error('App版本过低,请升级')
}
