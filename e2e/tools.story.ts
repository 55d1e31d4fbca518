import { expect, test } from 'vitest'
import { MINUTE } from '../src/core/time'
import { openScreen, openStage, picture } from './browser'

const stage = await openStage({ pace: 0 })

test(
  'whoever runs the product makes ten roles out of a list; other phones don’t know the testers’ page',
  async () => {
    const options = { os: 'android', market: 'china', lang: 'zh-CN', debug: '1' } as const
    const phone = await stage.phoneOf({ diamonds: 2000 }, options)
    const { page, app, person } = phone
    await openScreen(phone, 'DebugPage')
    await picture(phone, 'tools-debug')

    await openScreen(phone, 'BatchRoleCreatePage')
    await app.getByTestId('batch-address').fill(`${stage.sandbox.address}/role-list.json`)
    await app.getByTestId('batch-load').click()
    await app.getByText('创建角色总数（12）').waitFor()
    await app.getByTestId('batch-run').click()
    await expect
      .poll(() => app.getByTestId('batch-results').textContent({ timeout: 0 }), { timeout: 2 * MINUTE })
      .toMatch(/成功: 10 +失败: 2/)
    await picture(phone, 'tools-batch')
    expect(person.works).toHaveLength(10)
    expect(person.voices).toHaveLength(1)
    await page.context().close()

    const other = await stage.phoneOf()
    await openScreen(other, 'BatchRoleCreatePage')
    const refused = other.app.getByText('Restart the app to see this page').waitFor()
    const opened = openScreen(other, 'DebugPage').then(() => 'opened')
    expect(await Promise.race([opened, refused])).toBeUndefined()
    opened.catch(() => {})
    await other.page.context().close()
  },
  5 * MINUTE,
)
