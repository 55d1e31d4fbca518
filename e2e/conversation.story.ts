import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Phone, picture, Stage } from './browser'
import { lookUp, meet, say } from './talking'

let stage: Stage
beforeAll(async () => {
  stage = await Stage.open()
})
afterAll(() => stage.close())

const words = ({ app }: Phone) => app.getByTestId('reply-text')

/** What the role answers to this message, as the server has noted it. */
const answerTo = (text: string) =>
  [...stage.sandbox.chats].flatMap(({ person }) => person.rounds).find(({ said }) => said === text)?.answered

/** Says something, and goes on after the first words of the answer. */
async function chat(phone: Phone, name: string, text: string) {
  await say(phone, text)
  const hasBegun = async () => {
    const begin = (await words(phone).innerText()).trim()
    return begin.length > 2 && answerTo(text)?.startsWith(begin)
  }
  await expect.poll(hasBegun).toBe(true)
  await phone.app.getByTestId('reply').getByText(name, { exact: true }).waitFor()
}

test.each(['ios', 'android'] as const)('ten rounds with two roles, from a new phone: %s', async os => {
  stage.sandbox.pace = 0.1
  const phone = await stage.phone({ os })
  const { app, page } = phone
  const faults: string[] = []
  page.on('pageerror', error => faults.push(error.message))
  await meet(phone)
  await picture(phone, `conversation-${os}-1-met`)
  for (const text of ['Good evening', 'Who are you?', 'I had a long day', 'Tell me a story', 'Thank you'])
    await chat(phone, 'Sorrel', `${text} (${os})`)
  await picture(phone, `conversation-${os}-2-answered`)

  await lookUp(phone)
  await app.getByTestId('current-role').click()
  await picture(phone, `conversation-${os}-3-roles`)
  await app.getByTestId('role-panel').getByLabel('Pip', { exact: true }).click()
  for (const text of ['Hello', 'What do you do all day?', 'I like you', 'Are you ever sad?'])
    await chat(phone, 'Pip', `${text} (${os})`)

  // Once as fast as people speak, and to the end.
  stage.sandbox.pace = 1
  await say(phone, `Good night (${os})`)
  await words(phone).locator('img').waitFor()
  expect((await words(phone).innerText()).trim()).toBe(answerTo(`Good night (${os})`))
  await picture(phone, `conversation-${os}-4-good-night`)
  expect(faults).toEqual([])
  await page.context().close()
})
