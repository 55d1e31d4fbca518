import type { CDPSession } from 'playwright-core'
import { Stage } from '../../e2e/browser'
import { meet, say } from '../../e2e/talking'
import { Scope } from '../../src/core/Scope'
import type { Row } from './Row'

const ROUNDS = 200
/** Number of rounds after which all code has run and all caches are filled. */
const SETTLED = 20
const MOST = 0.1
const { pause } = new Scope()

export const inMB = (bytes: number) => `${(bytes / 1024 / 1024).toFixed(1)} MB`

interface Snapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } }
  nodes: number[]
}

/**
 * Returns the size in bytes of the page's objects after garbage collection. Compiled code isn't counted: it grows for a
 * while in any page.
 */
export async function heldBy(browser: CDPSession): Promise<number> {
  // Logged objects stay in memory for the developer tools.
  await browser.send('Runtime.discardConsoleEntries')
  await browser.send('HeapProfiler.collectGarbage')
  const chunks: string[] = []
  const collect = ({ chunk }: { chunk: string }) => void chunks.push(chunk)
  browser.on('HeapProfiler.addHeapSnapshotChunk', collect)
  await browser.send('HeapProfiler.takeHeapSnapshot', { reportProgress: false })
  browser.off('HeapProfiler.addHeapSnapshotChunk', collect)
  const { snapshot, nodes } = JSON.parse(chunks.join('')) as Snapshot
  const { node_fields: fields, node_types: types } = snapshot.meta
  const code = types[0].indexOf('code')
  let size = 0
  for (let at = 0; at < nodes.length; at += fields.length)
    if (nodes[at + fields.indexOf('type')] !== code) size += nodes[at + fields.indexOf('self_size')]!
  return size
}

/** Measures how much the memory in use grows over many rounds of conversation. */
export async function memory(site: string): Promise<Row[]> {
  const stage = await Stage.open({ folder: site, trials: 2 * ROUNDS, pace: 0 })
  const phone = await stage.phone({ frames: 'all' })
  await meet(phone)
  const browser = await phone.page.context().newCDPSession(phone.page)
  const [chat] = stage.sandbox.chats
  const talk = async (from: number, to: number) => {
    for (let round = from; round <= to; round++) {
      await say(phone, `Round ${round}`)
      while (chat!.person.rounds.length < round || chat!.describe().isSpeaking) await pause(5)
    }
    // Waits until the last reply has been spoken.
    await pause(5000)
    return heldBy(browser)
  }
  const settled = await talk(1, SETTLED)
  const end = await talk(SETTLED + 1, ROUNDS)
  await stage.close()
  const growth = end / settled - 1
  return [
    {
      what: `memory after ${ROUNDS} rounds`,
      app: inMB(end),
      beside: `${inMB(settled)} after ${SETTLED}`,
      compared: `${(100 * growth).toFixed(1)} % more`,
      goal: `at most ${100 * MOST} % more`,
      isReached: growth <= MOST,
    },
  ]
}
