import type { Page } from 'playwright-core'

/** Speed of time for stories, sandbox and app: at half speed, the machine seems twice as quick to them. */
const speed = Number(process.env.APP_TIME || 1)
const clock = { speed, start: Date.now() }

/** Slows the clock and timers; in a page, also the times of events. Audio keeps its speed. */
function slow({ speed, start }: typeof clock) {
  const now = performance.now.bind(performance)
  performance.now = () => now() * speed
  const realNow = Date.now
  Date.now = () => Math.floor(start + (realNow() - start) * speed)
  const slowed = (timer: typeof setTimeout | typeof setInterval) =>
    new Proxy(timer, { apply: (set, _, [run, ms = 0, ...given]) => set(run, ms / speed, ...given) })
  Object.assign(globalThis, {
    Date: new Proxy(Date, {
      construct: (real, parts) => Reflect.construct(real, parts.length ? parts : [Date.now()]),
    }),
    setTimeout: slowed(setTimeout),
    setInterval: slowed(setInterval),
  })
  if (!globalThis.window) return
  const { get } = Object.getOwnPropertyDescriptor(Event.prototype, 'timeStamp')!
  Object.defineProperty(Event.prototype, 'timeStamp', {
    get() {
      return get!.call(this) * speed
    },
  })
}
if (speed !== 1) slow(clock)

/** Converts a time of the slowed clock into the machine's own. */
export const realTime = (time: number) => clock.start + (time - clock.start) / speed

/** Slows a new page as well. */
export async function slowTime(page: Page) {
  if (speed === 1) return
  await page.addInitScript(slow, clock)
  const browser = await page.context().newCDPSession(page)
  await browser.send('Animation.enable')
  // Slows animation frames' timestamps as well.
  await browser.send('Animation.setPlaybackRate', { playbackRate: speed })
}
