import { expect } from 'vitest'
import type { Phone, Stage } from './browser'

/** Removes all spaces: the phone adds some for line breaking, even invisible ones. */
export const letters = (text = '') => text.replace(/[\s\u2060]/g, '')

/** Returns the role's answer to a message, as stored on the server. */
const answerTo = ({ sandbox }: Stage, said: string) => {
  const rounds = [...sandbox.chats].flatMap(({ person }) => person.rounds)
  return letters(rounds.findLast(round => round.said === said)?.answered)
}

/** Waits until the phone shows the beginning of the answer to a message, or all of it with `isWhole`. */
export async function readAnswer(stage: Stage, { app }: Phone, said: string, { isWhole = false } = {}) {
  const reply = app.getByTestId('reply-text')
  // A star marks the end of a reply.
  if (isWhole) await reply.locator('img').waitFor()
  const isRead = ({ read, answer }: { read: string; answer: string }) =>
    isWhole ? read === answer : read.length > 2 && answer.startsWith(read)
  await expect
    .poll(async () => ({ read: letters(await reply.innerText()), answer: answerTo(stage, said) }))
    .toSatisfy(isRead)
}
