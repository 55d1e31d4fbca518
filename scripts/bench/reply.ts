import path from 'node:path'
import type { Frame } from 'playwright-core'
import { Stage } from '../../e2e/browser'
import { meet, say } from '../../e2e/talking'
import type { Sandbox } from '../../sandbox/Sandbox'
import type { Phone as BarePhone } from '../../sandbox/testing/Phone'
import { voiceFile } from '../../sandbox/world/types'
import { world } from '../../sandbox/world/world'
import { Scope } from '../../src/core/Scope'
import { embed } from '../bundle'
import { root } from '../tools'
import { installProbe } from './probe'
import { inMs, median, type Row } from './Row'

const ROUNDS = 9

declare global {
  interface Window {
    /** Of the bare client. */
    barePhone: BarePhone
    started: Promise<unknown>
  }
}

const { pause } = new Scope()
const wallClock = () => performance.timeOrigin + performance.now()

/** A world whose role knows one sentence, which begins with its voice: every reply is the same. */
function tellingOneSentence() {
  const role = world.roles[0]!
  const line = role.lines.find(({ text: { en } }) => en.length === 1 && !/[()]/.test(en[0]!))
  if (!line) throw new Error('The first role has no line of one spoken sentence')
  return { ...world, roles: [{ ...role, lines: [line] }] }
}

/** Notes when the first sound of a reply is sent. */
function watchSounds(sandbox: Sandbox) {
  const watch = { firstSound: 0 }
  const { connect } = sandbox
  sandbox.connect = (url, wire) =>
    connect(url, {
      close: () => wire.close(),
      send(data) {
        if (typeof data !== 'string') watch.firstSound ||= wallClock()
        wire.send(data)
      },
    })
  return watch
}

/** When the first letter of the next reply is seen, and when its first sound is heard. */
const watchReply = (page: Frame) =>
  page.evaluate(async () => {
    window.probe.sentence = ''
    const isSpeaking = () => {
      const { sentence } = window.probe
      const texts = document.querySelectorAll('[data-testid="reply"], [data-testid="reply"] *')
      return [...texts].some(({ textContent }) => textContent && sentence.startsWith(textContent))
    }
    return Promise.all([window.probe.seen(isSpeaking), window.probe.heard()])
  })

/** From a reply's first sound on the wire to its first letter and its first sound, against a bare socket client. */
export async function reply(site: string): Promise<Row[]> {
  const stage = await Stage.open({ folder: site, world: tellingOneSentence(), trials: 1000 })
  const watch = watchSounds(stage.sandbox)
  const phone = await stage.phone({}, installProbe)
  await meet(phone)

  const script = path.join(root, 'build/bench/bareClient.js')
  await embed('scripts/bench/bareClient.ts', script)
  const page = await stage.page(installProbe)
  await page.goto(`${stage.sandbox.address}/sandbox`)
  await page.addScriptTag({ path: script })
  await page.evaluate(() => window.started)

  const talkers = [
    { page: phone.app, say: (text: string) => say(phone, text) },
    {
      page: page.mainFrame(),
      say: (text: string) => page.evaluate(text => void window.barePhone.say(text), text),
    },
  ]
  const letters: number[][] = [[], []]
  const sounds: number[][] = [[], []]
  for (let round = 0; round <= ROUNDS; round++)
    for (const [index, talker] of talkers.entries()) {
      watch.firstSound = 0
      const watched = watchReply(talker.page)
      await talker.say(`${round}`)
      const [letter, sound] = await watched
      if (round) {
        letters[index]!.push(letter - watch.firstSound)
        sounds[index]!.push(sound - watch.firstSound)
      }
      while ([...stage.sandbox.chats].some(chat => chat.describe().isSpeaking)) await pause(100)
      await pause(500)
    }
  await stage.close()

  const row = (what: string, times: number[][], most: number): Row => {
    const [app, bare] = times.map(median) as [number, number]
    return {
      what,
      app: inMs(app),
      beside: `${inMs(bare)} with a bare client`,
      compared: `${inMs(app - bare)} more`,
      goal: `less than ${most} ms more`,
      isReached: app - bare < most,
    }
  }
  return [row('first sound of a reply', sounds, 80), row('first letter of its subtitle', letters, 30)]
}
