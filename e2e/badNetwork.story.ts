import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { picture, Stage } from './browser'
import { readAnswer } from './readAnswer'
import { meet, say } from './talking'

const keep = fs.mkdtempSync(path.join(os.tmpdir(), 'companion-'))
let stage: Stage
beforeAll(async () => {
  stage = await Stage.open({ keep })
})
afterAll(async () => {
  await stage.close()
  fs.rmSync(keep, { recursive: true })
})

test('a slow line that breaks loses no answer', async () => {
  const { trouble } = stage.sandbox
  trouble.latency = 500
  const phone = await stage.phone({ os: 'ios' })
  const { app, page } = phone
  await meet(phone)
  await say(phone, 'Good evening')
  await app.getByTestId('thinking').waitFor()
  await picture(phone, 'bad-network-1-thinking')
  await readAnswer(stage, phone, 'Good evening')

  /** Breaks off the next answer; resolves when the phone has found its way back. */
  const breakOff = async (said: string) => {
    const [broken] = stage.sandbox.chats
    trouble.nextReply({ drop: true })
    await say(phone, said)
    await expect.poll(() => [...stage.sandbox.chats].some(chat => chat !== broken)).toBe(true)
  }
  // Before the first word has come …
  trouble.latency = 1000
  await breakOff('Tell me a story')
  await picture(phone, 'bad-network-2-failed')
  await app.getByTestId('retry').click()
  await readAnswer(stage, phone, 'Tell me a story')

  // … and in the middle of a sentence, which can still be read.
  trouble.latency = 0
  await breakOff('How are you?')
  await readAnswer(stage, phone, 'How are you?')
  await say(phone, 'Are you still there?')
  await readAnswer(stage, phone, 'Are you still there?')
  await page.context().close()
})

test('who writes while the servers are away keeps the words and sends them later', async () => {
  const phone = await stage.phone({ os: 'android' })
  const { app, page } = phone
  await meet(phone)
  await say(phone, 'Good evening')
  await readAnswer(stage, phone, 'Good evening')
  const field = app.getByTestId('chat-input')
  await stage.restart(async () => {
    await say(phone, 'Is anybody home?')
    await app.getByText('Request failed').waitFor()
    await picture(phone, 'bad-network-3-servers-away')
    expect(await field.inputValue()).toBe('Is anybody home?')
  })
  await expect.poll(() => stage.sandbox.chats.size).toBeGreaterThan(0)
  await field.press('Enter')
  await readAnswer(stage, phone, 'Is anybody home?')
  expect(await field.inputValue()).toBe('')
  await page.context().close()
})

test('a line that dies without a word is found dead by the next message', async () => {
  const phone = await stage.phone({ os: 'android' })
  const { app, page } = phone
  await meet(phone)
  await say(phone, 'Good evening')
  await readAnswer(stage, phone, 'Good evening')
  stage.sandbox.trouble.deaden()
  await say(phone, 'Are you still there?')
  await app.getByTestId('retry').click()
  await readAnswer(stage, phone, 'Are you still there?')
  await page.context().close()
})
