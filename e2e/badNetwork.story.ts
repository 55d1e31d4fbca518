import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { giveCommonPast } from '../sandbox/Past'
import { Viewpoint } from '../sandbox/Viewpoint'
import { HOUR } from '../src/core/time'
import type { ScreenName } from '../src/navigation/Screens'
import { openScreen, openStage, type Phone, type PhoneOptions, picture } from './browser'
import { readAnswer } from './readAnswer'
import { meet, say } from './talking'

const keep = fs.mkdtempSync(path.join(os.tmpdir(), 'companion-'))
afterAll(() => fs.rmSync(keep, { recursive: true }))
const stage = await openStage({ keep })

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

  /** Closes the socket during the next answer, and waits until the phone has reconnected. */
  const breakOff = async (said: string) => {
    const [broken] = stage.sandbox.chats
    trouble.nextReply({ drop: true })
    await say(phone, said)
    await expect.poll(() => [...stage.sandbox.chats].some(chat => chat !== broken)).toBe(true)
  }
  // The connection is lost before the first word …
  trouble.latency = 1000
  await breakOff('Tell me a story')
  await picture(phone, 'bad-network-2-failed')
  await app.getByTestId('retry').click()
  await readAnswer(stage, phone, 'Tell me a story')

  // … and in the middle of a sentence: the text so far stays visible.
  trouble.latency = 0
  await breakOff('How are you?')
  await readAnswer(stage, phone, 'How are you?')
  await say(phone, 'Are you still there?')
  await readAnswer(stage, phone, 'Are you still there?')
  await page.context().close()
})

test('pictures that were just seen are there at once, and stay if they can’t be loaded under new addresses', async () => {
  const phone = await stage.phoneOf({}, { os: 'ios' })
  const { app, page } = phone
  const answered = new Set<string>()
  page.on('response', response => answered.add(response.url()))
  const picture = app.getByTestId('moment-media').locator('img[src*="/media/"]').first()
  const isSeen = () => picture.evaluate((image: HTMLImageElement) => image.naturalWidth > 0)
  const open = () => openScreen(phone, 'RoleMomentPage', { roleId: '1001' })
  const close = async () => {
    await page.keyboard.press('Escape')
    await app.getByTestId('RoleMomentPage').waitFor({ state: 'detached' })
  }
  await open()
  await expect.poll(isSeen).toBe(true)
  await close()
  // Only what the phone has in its cache comes.
  await page.route('**/media/**', route =>
    answered.has(route.request().url()) ? route.continue() : route.abort(),
  )
  const failed = page.waitForEvent('requestfailed')
  await open()
  await expect.poll(isSeen).toBe(true)
  await failed
  await page.waitForTimeout(500)
  expect(await isSeen()).toBe(true)
  await close()
  // Not even that: people are told, instead of waiting for ever.
  await page.route('**/media/**', route => route.abort())
  await open()
  await app.getByTestId('moment-media').first().click()
  await app.getByText('Couldn’t load. Try again.').first().waitFor()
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
  stage.sandbox.trouble.freezeConnection()
  await say(phone, 'Are you still there?')
  await app.getByTestId('retry').click()
  await readAnswer(stage, phone, 'Are you still there?')
  await page.context().close()
})

const PHONES: PhoneOptions[] = [{ os: 'ios' }, { os: 'android', market: 'china', lang: 'zh-CN' }]

/** Scrolls a screen's longest list to its end, repeatedly, until `hasHappened` returns true. */
const readOn = ({ app }: Phone, pageName: string, hasHappened: () => boolean | Promise<boolean>) =>
  expect
    .poll(async () => {
      await app.getByTestId(pageName).evaluate(screen => {
        const views = [...screen.querySelectorAll('*')].filter(
          view => getComputedStyle(view).overflowY === 'auto',
        )
        const list = views.sort((one, other) => other.scrollHeight - one.scrollHeight)[0]
        if (list) list.scrollTop = list.scrollHeight
      })
      return hasHappened()
    })
    .toBe(true)

/** Opens the square while its portraits can't be loaded. Afterwards they can. */
async function openSquareWithoutPictures(phone: Phone) {
  const { page } = phone
  const portraits = /\/portrait\./
  await page.route(portraits, route => route.abort())
  const lost = page.waitForEvent('requestfailed', request => portraits.test(request.url()))
  await openScreen(phone, 'SquarePage')
  await lost
  await page.unroute(portraits)
}

test.each(PHONES)('lists go on to their ends, and ask once for each page: $os', async options => {
  const { trouble, cast, moments } = stage.sandbox
  // The home screen below keeps showing its loading animation, which must not hold up the lists.
  trouble.isSocketDown = true
  const phone = await stage.phoneOf({}, options)
  const { app, page, person } = phone
  const role = cast.find(1001)!
  giveCommonPast(person, role, new Viewpoint('', 'en-US'), 70)
  person.movements = Array.from({ length: 70 }, (_, at) => ({
    at,
    diamonds: 1,
    remark: { en: 'Found', zh: '捡到的' },
  }))
  // Twelve pictures per day, so that the album's first page doesn't fill the screen.
  moments.posting(person, role).posts = []
  const lastNight = new Date().setHours(0, 0, 0, 0) - HOUR
  for (let ago = 69; ago >= 0; ago--) moments.post(person, role, lastNight - ago * 2 * HOUR, 2)

  // Otherwise the newest moments are asked for every 20 seconds, which only slow machines reach.
  await page.route(/pilotQualification/, route => route.abort())
  const asked: string[] = []
  const answered: string[] = []
  const broken: string[] = []
  const pathOf = (message: { url(): string }) => new URL(message.url()).pathname
  page.on('request', request => asked.push(pathOf(request)))
  page.on('response', response => answered.push(pathOf(response)))
  page.on('requestfailed', request => broken.push(pathOf(request)))
  const leave = async (pageName: string) => {
    await page.keyboard.press('Escape')
    await app.getByTestId(pageName).waitFor({ state: 'detached' })
  }
  // Fills the cache: the next time the screen shows the stored roles first.
  await openSquareWithoutPictures(phone)
  const portrait = app
    .getByTestId(/^role-/)
    .first()
    .locator('[style*="/portrait."]')
  await expect
    .poll(async () => {
      for (const _ of ['offline', 'online']) await page.locator('#offline').click()
      return portrait.isVisible()
    })
    .toBe(true)
  await leave('SquarePage')
  trouble.latency = 300

  const readToItsEnd = async (pageName: string, path: string, end: RegExp) => {
    const retry = app.getByTestId(pageName).getByTestId('list-more')
    const count = (paths: string[]) => paths.filter(other => other === path).length
    const before = count(asked)
    const answeredBefore = count(answered)
    await openScreen(phone, pageName, { roleId: role.id })
    if (pageName === 'RoleMomentPage') await app.getByTestId('layout').click()
    await readOn(phone, pageName, () => count(answered) > answeredBefore)

    trouble.refuse(path, 500)
    await readOn(phone, pageName, () => retry.isVisible())
    const refused = count(asked)
    await page.waitForTimeout(700)
    expect(count(asked)).toBe(refused)
    await picture(phone, `lists-${options.os}-${pageName}-1-refused`)
    await retry.click()
    await retry.waitFor({ state: 'detached' })

    const brokenBefore = count(broken)
    await page.locator('#offline').click()
    await readOn(phone, pageName, () => retry.isVisible())
    // A request in flight ends with the line, and is repeated.
    const repeated = count(broken) - brokenBefore
    await page.locator('#offline').click()
    await readOn(phone, pageName, () => app.getByTestId(pageName).getByText(end).isVisible())
    await picture(phone, `lists-${options.os}-${pageName}-2-end`)
    await leave(pageName)
    return count(asked) - before - repeated
  }
  const noMore = /^(no more|没有更多了)$/
  // One request per page, and one more for the page that was refused.
  expect([
    await readToItsEnd('SquarePage', '/api/character/getCharacterList', noMore),
    await readToItsEnd('RoleMomentPage', '/api/userRoleSchedule/timelineAlbum', /^(The above|以上)/),
    await readToItsEnd('DiamondRecordsPage', '/api/badge/diamond/detail/page', noMore),
    await readToItsEnd('ChatHistoryPage', '/api/scc/infra/message/page', /^(Already .* top|已经到顶了)$/),
  ]).toEqual([5, 9, 5, 5])
  trouble.latency = 0
  trouble.isSocketDown = false
  await page.context().close()
})

test('pictures that failed load again when their list is pulled down', async () => {
  const phone = await stage.phoneOf()
  const { app, page } = phone
  await openSquareWithoutPictures(phone)
  const role = app.getByTestId(/^role-/).first()
  // Waits until the screen takes touches.
  await role.click({ trial: true })
  const { x, y } = (await role.boundingBox())!
  await page.mouse.move(x + 50, y + 50)
  await page.mouse.down()
  await page.mouse.move(x + 50, y + 400, { steps: 20 })
  await page.mouse.up()
  await role.locator('[style*="/portrait."]').waitFor()
  await page.context().close()
})

/**
 * Buttons that wait for a response before they open something: screen, button, and what opens. The app starts on the
 * home screen, so that comes first.
 */
const ASKING: Record<'global' | 'china', [screen: ScreenName, button: string, opens: string][]> = {
  global: [
    ['ChatPage', 'checkin', 'CheckinBoard'],
    ['ChatPage', 'share', 'role-share'],
  ],
  china: [
    ['CreatorCenterPage', 'withdraw', 'YuanbaoWithdrawPage'],
    ['RoleSettingNewPage', 'put-into-tolvi', 'DeviceSelectActionSheet'],
  ],
}

test('on a slow line nothing opens twice, nor over what people have gone on to', async () => {
  const { trouble } = stage.sandbox
  const certified = { name: '林*', idNumber: '310***11' }
  const phones = await Promise.all(
    (['global', 'china'] as const).map(async market => ({
      steps: ASKING[market],
      // Without a gender, the square asks for it.
      ...(await stage.phoneOf({ certified, gender: undefined }, { os: 'android', market })),
    })),
  )
  const back = ({ app }: Phone) => app.evaluate(() => window.phone?.back())
  for (const step of [0, 1]) {
    const buttons = await Promise.all(
      phones.map(async phone => {
        const [screen, button] = phone.steps[step]!
        if (screen !== 'ChatPage') await openScreen(phone, screen, { roleId: 1001, characterNo: 'C1001' })
        else if (!step) await phone.app.getByTestId('scene').click()
        // Waits for the slide-in animation: a moving button can't be pressed.
        await phone.page.waitForTimeout(700)
        const { x, y, width, height } = (await phone.app.getByTestId(button).first().boundingBox())!
        return { x: x + width / 2, y: y + height / 2 }
      }),
    )
    trouble.latency = 2500
    await Promise.all(
      phones.map(async (phone, index) => {
        const { x, y } = buttons[index]!
        await phone.page.mouse.click(x, y)
        await phone.page.waitForTimeout(500)
        await phone.page.mouse.click(x, y)
        await back(phone)
        const opened = phone.app.getByTestId(phone.steps[step]![2])
        await opened.waitFor()
        await phone.page.waitForTimeout(500)
        expect(await opened.count()).toBe(1)
        await picture(phone, `slow-line-${phone.steps[step]![2]}`)
        await back(phone)
        await opened.waitFor({ state: 'detached' })
      }),
    )
    trouble.latency = 0
  }

  const [abroad] = phones
  const question = abroad!.app.getByTestId('IdentitySelectPage')
  trouble.latency = 2500
  await openScreen(abroad!, 'SquarePage')
  await back(abroad!)
  await abroad!.page.waitForTimeout(3000)
  expect(await question.count()).toBe(0)
  trouble.latency = 0
  await openScreen(abroad!, 'SquarePage')
  await question.waitFor()
  await Promise.all(phones.map(({ page }) => page.context().close()))
})
