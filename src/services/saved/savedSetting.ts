import { verifyOnFailure } from '../requests/verifyOnFailure'

/** How a setting is stored on the server. */
export interface SettingStore<Value> {
  save(value: Value): Promise<unknown>
  /** Asks the server whether it has this value. Decides after a lost response: only a refusal means "not saved". */
  isSaved(value: Value): Promise<boolean>
  /** Called once the server has the value. */
  saved?(value: Value): void
}

/** Saves a setting. Rejects if the server refuses it, or if nobody can tell what it has. */
export const saveSetting = <Value>({ save, isSaved }: SettingStore<Value>, value: Value) =>
  verifyOnFailure(save(value), () => isSaved(value), 'setting')
