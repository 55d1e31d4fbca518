import { expect } from 'vitest'
import type { Sandbox } from '../sandbox/Sandbox'
import type { BarePhone } from './bare/BarePhone'
import type { Phone, Stage } from './browser'

/** Removes all spaces: the phone adds some for line breaking, even invisible ones. */
export const letters = (text = '') => text.replace(/[\s\u2060]/g, '')

/** Returns the role's answer to a message, as stored on the server. */
const answerTo = ({ chats }: Sandbox, said: string) => {
  const rounds = [...chats].flatMap(({ person }) => person.rounds)
  return letters(rounds.findLast(round => round.said === said)?.answered)
}

interface Shown {
  read: string
  answer: string
}

const isBegun = ({ read, answer }: Shown) => read.length > 2 && answer.startsWith(read)

/** Waits until the phone shows the beginning of the answer to a message, or all of it with `isWhole`. */
export async function readAnswer(stage: Stage, { app }: Phone, said: string, { isWhole = false } = {}) {
  const reply = app.getByTestId('reply-text')
  // A star marks the end of a reply.
  if (isWhole) await reply.locator('img').waitFor()
  const isRead = (shown: Shown) => (isWhole ? shown.read === shown.answer : isBegun(shown))
  await expect
    .poll(async () => ({ read: letters(await reply.innerText()), answer: answerTo(stage.sandbox, said) }))
    .toSatisfy(isRead)
}

/** Waits until a phone without a screen would show the beginning of the answer to a message. */
export const readBareAnswer = (sandbox: Sandbox, { tree }: BarePhone, said: string) =>
  expect
    .poll(() => ({ read: letters(tree.textOf('reply-text')), answer: answerTo(sandbox, said) }))
    .toSatisfy(isBegun)
