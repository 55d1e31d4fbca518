import path from 'node:path'
import type { Frame } from 'playwright-core'
import { Stage } from '../../e2e/browser'
import { meet, say } from '../../e2e/talking'
import type { Sandbox } from '../../sandbox/Sandbox'
import type { Phone as BarePhone } from '../../sandbox/testing/Phone'
import { Scope } from '../../src/core/Scope'
import { embed } from '../bundle'
import { root } from '../tools'
import { installProbe } from './probe'
import { inMs, median, type Row } from './Row'
import { telling } from './telling'

const ROUNDS = 9

declare global {
  interface Window {
    barePhone: BarePhone
    started: Promise<unknown>
  }
}

const { pause } = new Scope()

/** Records when the sandbox sends the first sound of a reply. */
function watchSounds(sandbox: Sandbox) {
  const watch = { firstSound: 0 }
  const { connect } = sandbox
  sandbox.connect = (url, wire) =>
    connect(url, {
      close: () => wire.close(),
      send(data) {
        if (typeof data !== 'string') watch.firstSound ||= performance.timeOrigin + performance.now()
        wire.send(data)
      },
    })
  return watch
}

/** Returns the times of the next reply's first letter and first sound. */
const watchReply = (page: Frame) =>
  page.evaluate(async () => {
    window.probe.sentence = ''
    const isSpeaking = () => {
      const { sentence } = window.probe
      const texts = document.querySelectorAll('[data-testid="reply"], [data-testid="reply"] *')
      return [...texts].some(({ textContent }) => textContent && sentence.startsWith(textContent))
    }
    const [letter, heard] = await Promise.all([window.probe.shown(isSpeaking), window.probe.heard()])
    return { ...letter, heard }
  })

async function bareClient(stage: Stage) {
  const script = path.join(root, 'build/bench/bareClient.js')
  await embed('scripts/bench/bareClient.ts', script)
  const page = await stage.page(installProbe)
  await page.goto(`${stage.sandbox.address}/sandbox`)
  await page.addScriptTag({ path: script })
  await page.evaluate(() => window.started)
  return {
    frame: page.mainFrame(),
    say: (text: string) => page.evaluate(text => void window.barePhone.say(text), text),
  }
}

/**
 * Measures the time from a reply's first sound packet to its first letter on the screen and its first sound, compared
 * with a minimal client.
 */
export async function reply(site: string): Promise<Row[]> {
  const stage = await Stage.open({ folder: site, world: telling('one sentence'), trials: 1000 })
  const watch = watchSounds(stage.sandbox)
  // The phone draws few frames: without a graphics card, the page would wait for the software that draws them.
  const phone = await stage.phone({}, installProbe)
  await meet(phone)
  const clients = [{ frame: phone.app, say: (text: string) => say(phone, text) }, await bareClient(stage)]

  const times = clients.map(() => ({ written: [] as number[], seen: [] as number[], heard: [] as number[] }))
  for (let round = 0; round <= ROUNDS; round++)
    for (const [index, client] of clients.entries()) {
      watch.firstSound = 0
      const watched = watchReply(client.frame)
      await client.say(String(round))
      const came = await watched
      // The first round isn't counted: it opens audio output and decoder.
      if (round)
        for (const name of ['written', 'seen', 'heard'] as const)
          times[index]![name].push(came[name] - watch.firstSound)
      while ([...stage.sandbox.chats].some(chat => chat.describe().isSpeaking)) await pause(100)
      // The sandbox finishes slightly before the sound does.
      await pause(500)
    }
  await stage.close()

  const row = (what: string, name: keyof (typeof times)[0], most?: number): Row => {
    const [app, bare] = times.map(client => median(client[name])) as [number, number]
    return {
      what,
      app: inMs(app),
      beside: `${inMs(bare)} in a bare client`,
      compared: `${inMs(app - bare)} more`,
      goal: most === undefined ? most : `less than ${most} ms more`,
      isReached: most === undefined ? undefined : app - bare < most,
    }
  }
  return [
    row('a reply is heard', 'heard', 40),
    row('its first letter is written', 'written', 30),
    row('… and drawn by this browser', 'seen'),
  ]
}
