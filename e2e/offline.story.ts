import { expect, test } from 'vitest'
import { MINUTE, SECOND } from '../src/core/time'
import type { ScreenName } from '../src/navigation/Screens'
import { openScreen, openStage, type Phone, type PhoneOptions, phoneOn } from './browser'
import { screensIn, VISITS, type World, worldOf } from './visits'

const stage = await openStage()

/** Requests that may be repeated after a short loss of the line, and why. */
const MAY_ASK: Record<string, string> = {
  '/api/user/userToyDevice/queryList': 'the chat asks with each connection',
  '/api/user/apollo/config/getList': 'the chat asks with its first connection, which may come late',
  '/api/badge/diamond/diamondRechargeOrder/query': 'polls for an order that doesn’t exist',
  '/api/badge/iosAudit/order/query': 'polls for an order that doesn’t exist',
  '/api/withdraw/detail': 'polls for a withdrawal that doesn’t exist',
  '/api/ingot/convert/detail': 'polls for a conversion that doesn’t exist',
  '/api/character/getSelfCharacterList':
    'is asked again soon after the screen opens, as a server may be behind',
  '/api/character/queryCharacterPreViewImage': 'is refused for a role of others',
  '/api/userRoleSchedule/timelineV2': 'polls while the screen is open',
  '/api/userRoleSchedule/pilotQualification': 'polls while the screen is open',
  '/api/userRoleSchedule/pilotNumericState': 'polls while the screen is open',
  '/api/dcc/dcc/device/queryNetConnectionInfo': 'polls while the screen is open',
}

/** Screens that can't be compared, and why. */
const LEFT_OUT: Partial<Record<ScreenName, string>> = {
  BluetoothSearchPage: 'its title is animated',
  CostumePreviewPage: 'the preview has failed, and offers to try again',
  NewCustomerGiftPage: 'no link leads home again',
  ShortDramaPlayerPage: 'a film is playing',
}

/**
 * Returns test ids, texts and input of everything visible, without the status bar and toasts. Times are left out: they
 * pass.
 */
const read = ({ app }: Phone) =>
  app.evaluate(() => {
    const seen: string[] = []
    const look = (node: Element) => {
      if (node.matches('#status, [role=status], style, script, svg')) return
      if (!node.checkVisibility({ visibilityProperty: true })) return
      const id = node.getAttribute('data-testid')
      if (id) seen.push(`#${id}`)
      if (node instanceof HTMLInputElement || node instanceof HTMLTextAreaElement)
        seen.push(`[${node.value || node.placeholder}]`)
      for (const child of node.childNodes)
        if (child instanceof Text) seen.push(child.data.replace(/\d+:\d\d(:\d\d)?/g, '').trim())
        else if (child instanceof Element) look(child)
    }
    look(document.body)
    return seen.filter(Boolean)
  })

/** Returns all toasts since the app was loaded. */
const toasts = ({ app }: Phone) => app.evaluate(() => Object(window).toasts as string[])

/** Runs in the app before its own code. */
function keepToasts() {
  const told: string[] = []
  Object.assign(window, { toasts: told })
  new MutationObserver(changes => {
    for (const node of changes.flatMap(({ addedNodes }) => [...addedNodes]))
      if (node instanceof Element && node.matches('[role=status]')) told.push(node.textContent)
  }).observe(document, { childList: true, subtree: true })
}

/** Returns the lines that only one of two lists has. */
function difference(before: string[], after: string[]): string[] {
  const gone = [...before]
  const news = after.filter(line => !gone.includes(line) || !gone.splice(gone.indexOf(line), 1))
  return [...gone.map(line => `− ${line}`), ...news.map(line => `+ ${line}`)]
}

/** How often a screen is read before it counts as drawn: a number, since a busy machine needs more time. */
const MOST_READS = 60

/** Waits until a screen may have drawn more: on a busy machine long lists seem finished between two of their steps. */
async function drawOn({ page, app }: Phone) {
  await page.waitForTimeout(SECOND / 6)
  await app.evaluate(
    () => new Promise(done => requestAnimationFrame(() => requestIdleCallback(done, { timeout: 5000 }))),
  )
}

/** Returns what is on the screen once nothing has changed for half a second; after some time in any case. */
async function settled(phone: Phone): Promise<string[]> {
  let seen = await read(phone)
  for (let same = 0, reads = 0; same < 3 && reads < MOST_READS; reads++) {
    await drawOn(phone)
    const now = await read(phone)
    same = difference(seen, now).length ? 0 : same + 1
    seen = now
  }
  return seen
}

const open = async (phone: Phone, name: ScreenName, world: World) => {
  if (name !== 'ChatPage') {
    await openScreen(phone, name, VISITS[name].props?.(world))
    // Until the new screen has slid over it, the home screen could be read as well.
    return phone.app.getByTestId('ChatPage').waitFor({ state: 'hidden' })
  }
  await phone.app.getByTestId('scene').waitFor()
  await phone.app.getByTestId('cold-start').waitFor({ state: 'detached' })
}

/** Some screens of one phone. */
interface Tour extends Pick<PhoneOptions, 'os' | 'market'> {
  names: ScreenName[]
}

/** Screens of a tour. More of them take longer, fewer need more phones. */
const STOPS = 6

const tours = (['global', 'china'] as const).flatMap(market => {
  const names = (['ChatPage', ...screensIn(market)] as ScreenName[]).filter(name => !LEFT_OUT[name])
  return (['ios', 'android'] as const).flatMap(os =>
    Array.from({ length: Math.ceil(names.length / STOPS) }, (_, at): Tour => {
      return { os, market, names: names.slice(at * STOPS, (at + 1) * STOPS) }
    }),
  )
})

// All of them take minutes.
test.concurrent.each(tours.filter((_, at) => process.env.ALL_STORIES || at % 7 === 0))(
  'a screen opened offline, or as the line is lost, is whole once the phone is online, and a short loss changes nothing: $os, $market, from $names.0',
  async ({ names, ...options }) => {
    const contact = { email: `${options.os}-${names[0]}@home.example`, mobile: '+8613800000002' }
    const phone = await stage.phoneOf({ diamonds: 200, ...contact }, options)
    const { page, person } = phone
    const world = worldOf(stage, person)
    await open(phone, 'ChatPage', world)
    await phone.app.evaluate(market => {
      for (const name of ['bluetooth', 'location'])
        localStorage.setItem(`phone:${market}:permission:${name}`, 'granted')
    }, options.market)
    const online = new Map<ScreenName, string[]>()
    for (const name of names) {
      await open(phone, name, world)
      online.set(name, await settled(phone))
      if (name !== 'ChatPage') await openScreen(phone, 'ChatPage')
    }

    await page.addInitScript(keepToasts)
    const faults: string[] = []
    let asked = new Set<string>()
    /** Paths whose newest request has been answered. */
    const answered = new Set<string>()
    page.on('requestfinished', request => answered.add(new URL(request.url()).pathname))
    page.on('request', request => {
      const { pathname } = new URL(request.url())
      asked.add(pathname)
      answered.delete(pathname)
      if (/"(toySn|deviceSn)":""/.test(request.postData() ?? '')) faults.push(`${pathname} names no device`)
    })
    const line = page.locator('#offline')
    for (const name of names) {
      const tell = (when: string, lines: string[]) =>
        faults.push(...lines.map(one => `${name}, ${when}: ${one}`))
      const openAgain = async () => {
        await page.reload()
        const again = await phoneOn(page)
        answered.clear()
        await openScreen(again, name, name === 'ChatPage' ? {} : VISITS[name].props?.(world))
        return again
      }
      const compare = async (again: Phone) => {
        for (let reads = 0; ; reads++) {
          const differs = difference(online.get(name)!, await read(again))
          if (!differs.length || reads === MOST_READS) return differs
          await drawOn(again)
        }
      }
      // Requests get no answer. Only for now: the browser caches nothing meanwhile.
      await page.route('**/api/**', () => {})
      const hanging = await openAgain()
      await page.waitForTimeout(SECOND)
      let lostAt = Date.now()
      await line.click()
      await page.waitForTimeout(SECOND)
      await page.unroute('**/api/**')
      await line.click()
      // On a busy machine the loss may be long enough to be told.
      let isShort = Date.now() - lostAt < 2 * SECOND
      tell('opened as the line was lost', await compare(hanging))
      if (isShort) tell('told of a short loss', await toasts(hanging))

      await line.click()
      const again = await openAgain()
      await line.click()
      tell('opened offline', await compare(again))

      const field = again.app
        .getByTestId(name)
        .locator('input:not([type=file], [readonly]), textarea')
        .first()
      const isForm = name !== 'ChatPage' && (await field.isVisible()) && (await field.isEditable())
      const held = isForm ? await field.inputValue() : ''
      if (isForm) await field.fill('12')
      const before = await settled(again)
      const known = new Set(answered)
      const told = await toasts(again)
      lostAt = Date.now()
      await line.click()
      await page.waitForTimeout(SECOND)
      tell('line lost', difference(before, await read(again)))
      asked = new Set()
      await line.click()
      isShort = Date.now() - lostAt < 2 * SECOND
      await page.waitForTimeout(SECOND / 2)
      tell('line back', difference(before, await read(again)))
      if (isShort) tell('told of a short loss', (await toasts(again)).slice(told.length))
      tell(
        'asks again',
        [...asked].filter(path => path.startsWith('/api/') && known.has(path) && !MAY_ASK[path]),
      )
      // Another screen may show what was written here.
      if (isForm) await field.fill(held)
    }
    expect(faults).toEqual([])
    await page.context().close()
  },
  10 * MINUTE,
)
