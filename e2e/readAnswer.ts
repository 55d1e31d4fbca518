import { expect } from 'vitest'
import type { Phone, Stage } from './browser'

/** The phone sets other spaces than the server, also invisible ones. */
export const letters = (text = '') => text.replace(/[\s\u2060]/g, '')

/** What the role answers to this message, as the server has noted it. */
const answerTo = ({ sandbox }: Stage, said: string) => {
  const rounds = [...sandbox.chats].flatMap(({ person }) => person.rounds)
  return letters(rounds.findLast(round => round.said === said)?.answered)
}

/** Waits until the phone shows the first words of the answer to this message, or with `isWhole` all of them. */
export async function readAnswer(stage: Stage, { app }: Phone, said: string, { isWhole = false } = {}) {
  const reply = app.getByTestId('reply-text')
  // The role says with a star that it has ended.
  if (isWhole) await reply.locator('img').waitFor()
  const isRead = ({ read, answer }: { read: string; answer: string }) =>
    isWhole ? read === answer : read.length > 2 && answer.startsWith(read)
  await expect
    .poll(async () => ({ read: letters(await reply.innerText()), answer: answerTo(stage, said) }))
    .toSatisfy(isRead)
}
