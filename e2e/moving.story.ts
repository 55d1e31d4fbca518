import { type TestContext, test } from 'vitest'
import { start } from '../sandbox/Sandbox'
import { gestureFor } from '../sandbox/testing/hand'
import { fox } from '../sandbox/world/roles/fox'
import { world } from '../sandbox/world/world'
import type { OutfitPack } from '../src/page/touch/OutfitPack'
import { BarePhone, SIZE } from './bare/BarePhone'
import type { DrawnView, Touch } from './bare/DrawnTree'
import type { OS } from './bare/systemModules'
import { phonesScript } from './phonesScript'
import { signedIn } from './signedIn'

const isClip = ({ name }: DrawnView) => name === 'SideMaskVideoView'

/** Touches the scene. The events have times of their own, so that a quick movement stays quick on a busy machine. */
function handOn({ tree, pause }: BarePhone) {
  let time = 0
  return async (kind: Touch, lasts: number, ...points: [x: number, y: number][]) => {
    if (kind === 'down') time = performance.now()
    const places = points.map(([x, y]) => ({ x, y }))
    tree.touch('scene', kind, places, time)
    time += lasts
    await pause(lasts)
  }
}

/** Opens the home with the fox on a phone whose language is written from right to left. `more` is stored there, too. */
async function home(system: OS, { onTestFinished }: TestContext, more = {}) {
  const sandbox = await start({ world, port: 0, pace: 0.1 })
  const { person, stored } = signedIn(sandbox, { role: fox.id })
  const phone = new BarePhone(phonesScript(system, sandbox), system, {
    isMirrored: true,
    stored: { ...stored, ...more },
  })
  onTestFinished(async () => {
    phone.end()
    await sandbox.stop()
  })
  await phone.shown('scene')
  return { sandbox, person, phone, tree: phone.tree }
}

const systems = test.concurrent.for(['ios', 'android'] as const)

systems(
  'on %s a role feels hands where she is seen, also after two fingers have enlarged her',
  async (system, context) => {
    const { expect } = context
    const { person, phone, tree } = await home(system, context)
    const clip = () => tree.seen(tree.views.find(isClip)!)
    const finger = handOn(phone)
    const { slots } = fox.outfits[0]!.interaction as unknown as OutfitPack
    const feels = (part: string, words: string) => {
      const touch = async () => {
        const { x, y, width, height } = clip()
        for (const { kind, point, lasts } of gestureFor(slots.find(({ id }) => id === part)!))
          await finger(kind, lasts, [x + point[0] * width, y + point[1] * height])
      }
      const said = () => person.rounds.at(-1)?.said
      const felt = async () => {
        if (said() !== words) await touch()
        return said()
      }
      return expect.poll(felt, { interval: 1000 }).toBe(words)
    }
    await phone.press('scene')
    await phone.shown('interaction')

    // Thrown aside, she glides: from then on the phone moves her without the script.
    const { x } = clip()
    for (const kind of ['down', 'move', 'move', 'up'] as const)
      await finger(kind, 16, [kind === 'down' ? 150 : 180, 400])
    await expect.poll(() => clip().x).toBeGreaterThan(x + 100)
    await phone.press('interaction')
    await phone.press('interaction-tutorial-close')

    /** Where a finger's light is drawn. */
    const light = () => {
      const image = tree.inside('interaction-feedback-contact').find(view => view.name.includes('Image'))
      const { x, y, width, height } = image ? tree.seen(image) : { x: 0, y: 0, width: 0, height: 0 }
      return [x + width / 2, y + height / 2].map(Math.round)
    }
    const shines = async () => {
      await finger('down', 200, [60, 300])
      const place = light()
      await finger('up', 200, [60, 300])
      return place
    }
    await expect.poll(shines).toEqual([60, 300])
    await feels('light', 'I touch your light.')

    const { width } = clip()
    for (const [far, kind] of [
      [50, 'down'],
      [70, 'move'],
      [90, 'move'],
      [90, 'up'],
    ] as const)
      await finger(kind, 16, [195 - far, 400], [195 + far, 400])
    expect(clip().width).toBeGreaterThan(1.4 * width)
    await feels('sleeve', 'I lift your sleeve. What is in there?')
    expect(phone.faults).toEqual([])
  },
)

systems('on %s a cut-scene moves without the script changing a view', async (system, context) => {
  const { expect } = context
  const { sandbox, phone, tree } = await home(system, context, { tolvi_home_keyboard_display: 'cg' })
  await expect.poll(() => sandbox.chats.size > 0 && tree.views.some(isClip)).toBe(true)
  sandbox.trouble.pushScene()
  await phone.shown('cut-scene')
  const place = () => tree.seen(tree.inside('cut-scene').at(-1)!)
  const second = async () => {
    const [changes, before] = [tree.changes, place()]
    await phone.pause(1000)
    return { changes: tree.changes - changes, hasMoved: place().x !== before.x }
  }
  await expect.poll(second).toEqual({ changes: 0, hasMoved: true })
  // The picture is as narrow as the phone: enlarged, it fills the square over which the camera moves.
  expect(place().width).toBeGreaterThan(2 * SIZE.height)
  expect(phone.faults).toEqual([])
})
