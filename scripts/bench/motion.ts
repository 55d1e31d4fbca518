import { type Phone, Stage } from '../../e2e/browser'
import { lookUp, meet, say } from '../../e2e/talking'
import { Scope } from '../../src/core/Scope'
import type { Row } from './Row'
import { telling } from './telling'

/** Length of a measurement in milliseconds. */
const SPAN = 4000
const { pause } = new Scope()

interface Smoothness {
  fps: number
  /** Number of tasks that blocked the page for more than 50 ms, and their total time in milliseconds. */
  longTasks: number
  blocked: number
}

/** Least share of frames in which a moving element must change. Low, because subtitles change only with each letter. */
const LEAST = 0.05

/**
 * Measures the frame rate. Throws if the element `moving` (a selector) stands still, since the result would be
 * meaningless.
 */
export async function watch({ app }: Phone, moving = ''): Promise<Smoothness> {
  const { changes, frames, ...found } = await app.evaluate(countFrames, { span: SPAN, moving })
  if (moving && changes < LEAST * frames)
    throw new Error(`${moving} stood still: it moved in ${changes} of ${frames} frames.`)
  return found
}

/** Runs in the page. */
async function countFrames({ span, moving }: { span: number; moving: string }) {
  const look = () => {
    const thing = moving && document.querySelector(moving)
    if (!thing) return ''
    const { left, top } = thing.getBoundingClientRect()
    return `${left} ${top} ${thing.textContent}`
  }
  const tasks: number[] = []
  const observer = new PerformanceObserver(list => {
    for (const { duration } of list.getEntries()) tasks.push(duration)
  })
  observer.observe({ type: 'longtask' })
  const began = performance.now()
  let [frames, changes] = [0, 0]
  let now = began
  let seen = look()
  while (now - began < span) {
    now = await new Promise<number>(requestAnimationFrame)
    frames++
    const next = look()
    if (next !== seen) changes++
    seen = next
  }
  observer.disconnect()
  return {
    fps: (1000 * frames) / (now - began),
    longTasks: tasks.length,
    blocked: tasks.reduce((sum, task) => sum + task, 0),
    frames,
    changes,
  }
}

/** Calls `act` for each frame until the promise settles. */
export async function during<Result>(watched: Promise<Result>, act: (step: number) => Promise<void>) {
  let isOver = false
  const over = () => {
    isOver = true
  }
  watched.then(over, over)
  for (let step = 0; !isOver; step++) {
    await act(step)
    await pause(16)
  }
  return watched
}

/** Drags the scene left and right until the promise settles. */
async function dragDuring<Result>({ page, app }: Phone, watched: Promise<Result>): Promise<Result> {
  const { x, y, width, height } = (await app.getByTestId('scene').boundingBox())!
  await page.mouse.move(x + width / 2, y + height / 3)
  await page.mouse.down()
  const found = await during(watched, step =>
    page.mouse.move(x + (width / 2) * (1 + 0.6 * Math.sin(step / 20)), y + height / 3),
  )
  await page.mouse.up()
  return found
}

export const smoothnessText = ({ fps, longTasks, blocked }: Smoothness) =>
  `${Math.round(fps)} frames/s, ${longTasks ? `${longTasks} long tasks, ${Math.round(blocked)} ms` : 'no long task'}`

/** Measures stroking the role: light and stars follow the finger, and her picture is distorted. */
async function stroked(site: string): Promise<Smoothness> {
  const stage = await Stage.open({ folder: site })
  const phone = await stage.phoneOf({}, { frames: 'all' })
  const { app } = phone
  await app.getByTestId('scene').waitFor()
  await pause(2000)
  if (!(await app.getByTestId('interaction').isVisible())) await app.getByTestId('scene').click()
  await app.getByTestId('interaction').click()
  await app.getByTestId('interaction-tutorial-close').click()
  await pause(1000)
  const found = await dragDuring(phone, watch(phone, '[data-testid^="interaction-feedback"] img'))
  await stage.close()
  return found
}

/**
 * Measures how smoothly the scene moves while the role speaks, and while it is dragged as well, compared with the scene
 * at rest.
 */
export async function motion(site: string): Promise<Row[]> {
  const stage = await Stage.open({ folder: site, world: telling('much'), trials: 1000 })
  const phone = await stage.phone({ frames: 'all' })
  await meet(phone)
  await pause(1000)
  const rest = await watch(phone)
  const whileSpeaking = async (
    moving: string,
    look: (watched: Promise<Smoothness>) => Promise<Smoothness>,
  ) => {
    await say(phone, 'Tell me')
    await lookUp(phone)
    while (![...stage.sandbox.chats].some(chat => chat.describe().isSpeaking)) await pause(20)
    await pause(800)
    return look(watch(phone, moving))
  }
  const speaking = await whileSpeaking('[data-testid="reply-text"]', watched => watched)
  const dragged = await whileSpeaking('canvas', watched => dragDuring(phone, watched))
  await stage.close()
  const row = (what: string, found: Smoothness): Row => ({
    what,
    app: smoothnessText(found),
    beside: `${smoothnessText(rest)} at rest`,
    compared: `${(found.fps / rest.fps).toFixed(2)} times the frames`,
  })
  return [
    row('the role speaks', speaking),
    row('… and a finger drags the scene', dragged),
    row('a hand strokes the role', await stroked(site)),
  ]
}
