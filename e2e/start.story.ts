import { afterAll, beforeAll, expect, test } from 'vitest'
import { Stage } from './browser'

let stage: Stage
beforeAll(async () => {
  stage = await Stage.open()
})
afterAll(() => stage.close())

test.each([
  { os: 'ios', market: 'global' },
  { os: 'android', market: 'global' },
  { os: 'ios', market: 'china' },
  { os: 'android', market: 'china' },
] as const)('a new phone opens on the home screen: $os, $market', async options => {
  const { page, app } = await stage.phone(options)
  const faults: string[] = []
  page.on('pageerror', error => faults.push(error.message))
  await app.getByTestId('ChatPage').waitFor()
  expect(faults).toEqual([])
  await page.context().close()
})
