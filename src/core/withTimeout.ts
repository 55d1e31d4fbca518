import { Scope } from './Scope'

/** Rejects with `failure()` after `longest` milliseconds: native modules may never answer. */
export async function withTimeout<T>(answer: Promise<T>, longest: number, failure: () => Error): Promise<T> {
  const patience = new Scope()
  const tooLate = new Promise<never>((_resolve, reject) => patience.after(longest, () => reject(failure())))
  return Promise.race([answer, tooLate]).finally(patience.end)
}
