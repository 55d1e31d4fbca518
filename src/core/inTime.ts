import { Scope } from './Scope'

/** A time-out for an answer: modules of the phone may keep silent for ever. */
export async function inTime<T>(answer: Promise<T>, longest: number, failure: () => Error): Promise<T> {
  const patience = new Scope()
  const tooLate = new Promise<never>((_resolve, reject) => patience.after(longest, () => reject(failure())))
  return Promise.race([answer, tooLate]).finally(patience.end)
}
