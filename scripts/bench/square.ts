/*
 * Measures scrolling through a list of cards in one run. The frame rate at rest comes first; then
 * the frame rate and the share of late pictures are taken together, while the wheel turns until
 * both have settled. Only the late pictures have a goal.
 */
import { openScreen, type Phone, Stage } from '../../e2e/browser'
import { Scope } from '../../src/core/Scope'
import { during, smoothnessText, watch } from './motion'
import type { Row } from './Row'

/** Points scrolled per frame, as after a flick. */
const FLING = 60
const { pause } = new Scope()

/** Returns the share of visible cards whose picture hasn't loaded yet, measured while scrolling. */
const lateCards = ({ app }: Phone): Promise<number> =>
  app.evaluate(async () => {
    let [seen, late] = [0, 0]
    const until = performance.now() + 4000
    while (performance.now() < until) {
      for (const card of document.querySelectorAll('[data-testid^="role-"]')) {
        const { top, bottom } = card.getBoundingClientRect()
        // In a window 800 points high, a card from 790 to 990 counts, but one from 810 doesn't.
        if (bottom < 0 || top > innerHeight) continue
        seen++
        const picture = card.querySelector('img')
        // A picture that failed to load is complete too, but has no width.
        if (!picture?.complete || !picture.naturalWidth) late++
      }
      await new Promise(resolve => setTimeout(resolve, 100))
    }
    // Cards are counted anew at each look, so a picture missing for longer weighs more: 5 late of
    // 200 seen give 0.025.
    return late / seen
  })

async function scrollDuring<Result>({ page, app }: Phone, watched: Promise<Result>): Promise<Result> {
  const card = app.getByTestId(/^role-\d+$/).first()
  const { x, y, width, height } = (await card.boundingBox())!
  // The wheel scrolls what lies under the pointer.
  await page.mouse.move(x + width / 2, y + height / 2)
  return during(watched, () => page.mouse.wheel(0, FLING))
}

/** Measures how smoothly the square scrolls, and whether pictures load before they come into view. */
export async function square(site: string): Promise<Row[]> {
  const stage = await Stage.open({ folder: site })
  const phone = await stage.phoneOf({}, { os: 'android' })
  await openScreen(phone, 'SquarePage')
  await phone.app
    .getByTestId(/^role-\d+$/)
    .first()
    .waitFor()
  await pause(2000)
  // Names no moving element, because watch would throw when it stands still.
  const rest = await watch(phone)
  const [scrolling, late] = await scrollDuring(
    phone,
    Promise.all([watch(phone, '[data-testid^="role-"]'), lateCards(phone)]),
  )
  await stage.close()
  return [
    {
      what: 'the square is scrolled',
      app: smoothnessText(scrolling),
      beside: `${smoothnessText(rest)} at rest`,
      compared: `${(scrolling.fps / rest.fps).toFixed(2)} times the frames`,
    },
    {
      what: '… and pictures that come late',
      app: `${(100 * late).toFixed(1)} % of the cards in view`,
      beside: '',
      compared: '',
      goal: 'none',
      isReached: late === 0,
    },
  ]
}
