import { expect, test } from 'vitest'
import { openScreen, openStage, type Phone, phoneOn, picture } from './browser'

const stage = await openStage()

/** Checks for an update and installs it. */
async function update({ page, app }: Phone) {
  await app.getByTestId('versionUpdate').click()
  await app.getByTestId('ScriptUpdateModal').waitFor()
  await picture({ page, app }, 'update')
  await app.getByText('Update', { exact: true }).click()
}

test('the app updates itself, refuses what isn’t ours, and comes back from what doesn’t start', async () => {
  const { page, app } = await stage.phoneOf()
  /** Opens the settings. The script's version stands there before that of the host. */
  const settings = async () => {
    await expect.poll(async () => (await phoneOn(page)).app.getByTestId('ChatPage').isVisible()).toBe(true)
    const phone = await phoneOn(page)
    await openScreen(phone, 'SystemSettingPage')
    return phone
  }
  const version = async (text: string) => {
    const phone = await settings()
    await phone.app.getByText(`${text}(`).waitFor()
    return phone
  }
  await app.getByTestId('scene').waitFor()
  const phone = await settings()
  const [shipped] = (await phone.app.getByText(/^V[\d.]+\(/).innerText()).split('(')
  const dialog = phone.app.getByTestId('ScriptUpdateModal')
  for (const fault of ['forged', 'damaged'] as const) {
    stage.sandbox.updates.release('98.0.0', fault)
    await update(phone)
    await dialog.getByText('doesn’t come from us').waitFor()
    await picture(phone, 'update-refused')
    await dialog.getByRole('button', { name: 'OK' }).click()
    await dialog.waitFor({ state: 'detached' })
  }

  // While the update starts, the update service is offline. That must not count as a failed start.
  await page.route(/originInfo/, route => route.abort())
  const restarted = page.waitForEvent('framenavigated')
  stage.sandbox.updates.release('98.0.0')
  await update(phone)
  await restarted
  await version('V98.0.0')
  await page.unroute(/originInfo/)
  await page.reload()
  const newer = await version('V98.0.0')

  const broken = page.waitForEvent('framenavigated')
  stage.sandbox.updates.release('99.0.0', 'crashing')
  await update(newer)
  await broken
  await version(shipped!)
  await page.context().close()
})
