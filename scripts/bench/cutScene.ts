import path from 'node:path'
import { BarePhone } from '../../e2e/bare/BarePhone'
import { type Phone, Stage } from '../../e2e/browser'
import { phonesScript } from '../../e2e/phonesScript'
import { signedIn } from '../../e2e/signedIn'
import { start } from '../../sandbox/Sandbox'
import { world } from '../../sandbox/world/world'
import { Scope } from '../../src/core/Scope'
import { HOUR, SECOND } from '../../src/core/time'
import { buildForNode } from '../build'
import { smoothnessText, watch } from './motion'
import type { Row } from './Row'

const { pause } = new Scope()
/** By then the clip beneath the cut-scene has reached its end, where it rests. */
const SETTLED = 12 * SECOND

const role = world.roles.find(({ scenes }) => scenes.some(({ data }) => data.cgDetails))!

/** A user who finds the role in a scene with or without a cut-scene. */
function meeting(hasCutScene: boolean) {
  const scene = role.scenes.find(({ data }) => Boolean(data.cgDetails) === hasCutScene)!
  return { role: role.id, scenes: { [role.id]: { id: scene.id, until: Date.now() + HOUR } } }
}

/** Returns the part of the time in which the page's thread is busy. */
async function busy({ page }: Phone, work: () => Promise<unknown>): Promise<number> {
  const browser = await page.context().newCDPSession(page)
  await browser.send('Performance.enable')
  const look = async () => {
    const { metrics } = await browser.send('Performance.getMetrics')
    const of = (name: string) => metrics.find(metric => metric.name === name)!.value
    return { task: of('TaskDuration'), time: of('Timestamp') }
  }
  const before = await look()
  await work()
  const after = await look()
  return (after.task - before.task) / (after.time - before.time)
}

/** Measures the page's thread, with a cut-scene or the role alone. */
async function inBrowser(site: string, hasCutScene: boolean) {
  const stage = await Stage.open({ folder: site })
  const phone = await stage.phoneOf(meeting(hasCutScene), { frames: 'all' })
  await phone.app.getByTestId(hasCutScene ? 'cut-scene' : 'scene').waitFor()
  await pause(SETTLED)
  let smoothness = ''
  const part = await busy(phone, async () => {
    smoothness = smoothnessText(await watch(phone, hasCutScene ? '[data-testid="cut-scene"] img' : ''))
  })
  await stage.close()
  return { part, text: `${Math.round(100 * part)} % of a core, ${smoothness}` }
}

/** Counts the views that the phones' script changes in a second while a cut-scene drifts. */
async function onPhone(folder: string): Promise<number> {
  const sandbox = await start({ world, port: 0 })
  const { stored } = signedIn(sandbox, meeting(true))
  const phone = new BarePhone(phonesScript('ios', sandbox, folder), 'ios', { stored })
  const { tree } = phone
  while (!tree.find('cut-scene')) await pause(100)
  await pause(SETTLED)
  const place = () => JSON.stringify(tree.seen(tree.find('cut-scene')!.children[0]!.children[0]!))
  const [changes, before] = [tree.changes, place()]
  await pause(SECOND)
  const found = tree.changes - changes
  if (place() === before) throw new Error('The cut-scene stood still on the phone.')
  phone.end()
  await sandbox.stop()
  return found
}

/** Measures what a cut-scene costs, which is on screen most of the time: it comes by itself when nobody speaks. */
export async function cutScene(site: string): Promise<Row[]> {
  const changes = await onPhone(path.dirname(await buildForNode('ios')))
  const drifting = await inBrowser(site, true)
  const alone = await inBrowser(site, false)
  return [
    {
      what: 'a cut-scene drifts',
      app: drifting.text,
      beside: `${alone.text} without it`,
      compared: `${(drifting.part / alone.part).toFixed(2)} times the work`,
    },
    {
      what: '… on a phone',
      app: `${changes} views changed by the script in a second`,
      beside: '',
      compared: '',
      goal: 'none',
      isReached: changes === 0,
    },
  ]
}
