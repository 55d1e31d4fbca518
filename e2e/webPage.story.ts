import http from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, expect, test } from 'vitest'
import { linkTo, openStage } from './browser'

/** A page of another origin that tries to control the app. */
const stranger = http.createServer((_request, response) => {
  const message = JSON.stringify({ action: 'goBackPage' })
  response.setHeader('content-type', 'text/html')
  response.end(`<h1>Strange</h1><script>
    parent.postMessage('${message}', '*')
    for (const place of [window, parent]) try { place.ReactNativeWebView.postMessage('${message}') } catch {}
  </script>`)
})

await new Promise<void>(resolve => stranger.listen(0, resolve))
afterAll(() => void stranger.close())
const stage = await openStage()

test('a page of ours gets its order and leads on; a page of others moves nothing', async () => {
  const { sandbox } = stage
  const phone = await stage.phoneOf()
  const { page, app } = phone
  await app.getByTestId('ChatPage').waitFor()

  const order = { Buyer: `O'Neill "the mill"` }
  const [detail, url] = [JSON.stringify(order), `${sandbox.address}/invoice`].map(encodeURIComponent)
  await page.getByRole('button', { name: 'Open a link' }).click()
  await page.keyboard.type(linkTo(phone, `web?showCloseButton=1&orderDetail=${detail}&url=${url}`))
  await page.keyboard.press('Enter')
  const pages = app.getByTestId('WebPage')
  const web = pages.last().frameLocator('iframe')
  await web.getByText(`Buyer: O'Neill "the mill"`).waitFor()
  expect(await app.getByRole('heading', { name: 'Tax invoice' }).count()).toBe(1)
  // The system drops the page to free memory; it has to load again.
  await page.getByRole('button', { name: 'Little memory' }).click()
  await web.getByText(`Buyer: O'Neill "the mill"`).waitFor()

  const { port } = stranger.address() as AddressInfo
  await web
    .locator('body')
    .evaluate((_body, address) => location.assign(address), `http://127.0.0.1:${port}/`)
  await web.getByText('Strange').waitFor()
  expect(await pages.count()).toBe(1)
  await app.getByTestId('TopBar_back').click()

  await web.getByText('Get the app').click()
  await expect.poll(() => pages.count()).toBe(2)
  await page.context().close()
})

test.each(['android', 'ios'] as const)(
  'a form of several steps (%s): its last field stands above the keyboard, its links lead to other apps, and back is one step',
  async os => {
    const phone = await stage.phoneOf({}, { os })
    const { page, app } = phone
    const url = encodeURIComponent(`${stage.sandbox.address}/payout?account=1&lang=en`)
    await app.getByTestId('ChatPage').waitFor()
    await app.evaluate(
      link => window.phone?.openLink(link),
      linkTo(phone, `web?showCloseButton=1&url=${url}`),
    )
    // Until the page has slid in, taps would miss its buttons.
    await app.getByTestId('ChatPage').waitFor({ state: 'hidden' })
    const web = app.getByTestId('WebPage').frameLocator('iframe')
    await web.getByPlaceholder('Your name').fill('Ada')
    await web.getByText('Continue').click()
    await web.getByText('help@stripe.invalid').click()
    await app.getByText('→ mailto:help@stripe.invalid').waitFor()

    const field = web.getByPlaceholder('Account number')
    await field.click()
    const keyboard = app.locator('#keyboard')
    const topOf = async (view: typeof field) => (await view.boundingBox())!.y
    await expect.poll(async () => (await topOf(keyboard)) - (await topOf(field))).toBeGreaterThan(40)

    await field.blur()
    if (os === 'android') await app.evaluate(() => window.phone?.back())
    else {
      const { x, y } = (await app.getByTestId('WebPage').boundingBox())!
      await page.mouse.move(x + 4, y + 300)
      await page.mouse.down()
      await page.mouse.move(x + 300, y + 300, { steps: 10 })
      await page.mouse.up()
    }
    await web.getByPlaceholder('Your name').waitFor()
    await page.context().close()
  },
)
