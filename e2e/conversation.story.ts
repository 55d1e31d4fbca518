import { expect, test } from 'vitest'
import { openStage, picture } from './browser'
import { readAnswer } from './readAnswer'
import { lookUp, meet, say } from './talking'

const stage = await openStage()

test.each(['ios', 'android'] as const)('ten rounds with two roles, from a new phone: %s', async os => {
  const phone = await stage.phone({ os })
  const { app, page } = phone
  const faults: string[] = []
  page.on('pageerror', error => faults.push(error.message))
  /** Sends the messages one by one, each after the beginning of the last answer. */
  const chat = async (role: string, ...messages: string[]) => {
    for (const text of messages) {
      await say(phone, `${text} (${os})`)
      await readAnswer(stage, phone, `${text} (${os})`)
      await app.getByTestId('reply-sender').filter({ hasText: role }).waitFor()
      // The list must not scroll beyond the end of its text.
      const beyond = await app.getByTestId('reply-text').evaluate(words => {
        const list = words.closest('[data-taps]')!
        return list.scrollTop - Math.max(0, words.clientHeight - list.clientHeight)
      })
      expect(beyond).toBeLessThan(1)
    }
  }
  stage.sandbox.pace = 0.1
  // Real servers read from copies that are half a second old.
  stage.sandbox.trouble.habits = os === 'android' ? ['behind'] : []
  await meet(phone)
  await picture(phone, `conversation-${os}-1-met`)
  await chat('Sorrel', 'Good evening', 'Who are you?', 'I had a long day', 'Tell me a story', 'Thank you')
  await picture(phone, `conversation-${os}-2-answered`)

  await lookUp(phone)
  await app.getByTestId('current-role').click()
  await picture(phone, `conversation-${os}-3-roles`)
  await app.getByTestId('role-panel').getByLabel('Pip', { exact: true }).click()
  await chat('Pip', 'Hello', 'What do you do all day?', 'I like you', 'Are you ever sad?')

  // The last answer at normal speed, and in full.
  stage.sandbox.pace = 1
  await say(phone, `Good night (${os})`)
  await readAnswer(stage, phone, `Good night (${os})`, { isWhole: true })
  await picture(phone, `conversation-${os}-4-good-night`)
  // A long press copies the answer. Longer than necessary, for busy machines; the wait starts first, because the notice
  // disappears soon.
  await Promise.all([
    app.getByText('Content copied').waitFor(),
    app.getByTestId('reply-text').click({ delay: 1500 }),
  ])
  expect(faults).toEqual([])
  await page.context().close()
})
