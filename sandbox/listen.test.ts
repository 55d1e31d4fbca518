/*
 * Starts real servers and checks whom they answer, judged by the `Host` and `Origin` headers, and
 * that broken input doesn't stop them. Two servers are shared by the tests: `alone` answers this
 * machine only, `forPhones` also its network. Several tests end with an ordinary exchange, which
 * succeeds only if the server has survived.
 */
import http from 'node:http'
import net from 'node:net'
import os from 'node:os'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { networkAddresses } from './listen'
import { type Sandbox, start } from './Sandbox'
import { Phone } from './testing/Phone'
import { tinyWorld } from './testing/tinyWorld'

/**
 * On a machine without a network address, the case of the phone expects a refusal from both
 * servers.
 */
const [elsewhere = ''] = networkAddresses()
let alone: Sandbox
let forPhones: Sandbox
beforeAll(async () => {
  // Port 0 lets the system pick a free one; the tests read it from `address`.
  alone = await start({ world: tinyWorld, port: 0 })
  forPhones = await start({ world: tinyWorld, port: 0, isForPhones: true })
})
afterAll(() => Promise.all([alone.stop(), forPhones.stop()]))

/** Returns the status of an HTTP request and of a WebSocket upgrade. */
async function knock({ address }: Sandbox, headers: http.OutgoingHttpHeaders): Promise<unknown[]> {
  const statusOf = (path: string, more: http.OutgoingHttpHeaders = {}) =>
    new Promise((resolve, reject) => {
      // The http module sends `Host`, `Origin` and `Upgrade` as given here.
      const request = http.get(`${address}${path}`, { headers: { ...headers, ...more } }, answer => {
        // The body isn't needed, but has to be read for the response to finish.
        answer.resume()
        resolve(answer.statusCode)
      })
      request.on('error', reject)
      // An accepted upgrade arrives as this event, a refused one as an ordinary response, so
      // either way there is a status.
      request.on('upgrade', (answer, socket) => {
        // An upgraded socket belongs to the caller and would stay open.
        socket.destroy()
        resolve(answer.statusCode)
      })
    })
  const socket = {
    connection: 'Upgrade',
    upgrade: 'websocket',
    'sec-websocket-version': '13',
    'sec-websocket-key': 'c2FuZGJveCBzYW5kYm94IQ==',
  }
  return [await statusOf('/sandbox'), await statusOf('/ws/dgw-secure', socket)]
}

/**
 * A page answers with 200, an accepted WebSocket with 101.
 */
const OPEN = [200, 101]
const SHUT = [403, 403]
// Each case has a name, its headers, and what `alone` and `forPhones` should answer. Headers are
// made from the port, as the two servers differ in it. Where a site's name leads here, `Host` and
// `Origin` agree, so only the host name can give it away.
test.each<[string, (port: string) => http.OutgoingHttpHeaders, number[], number[]]>([
  ['a program of this machine', () => ({}), OPEN, OPEN],
  ['its own page', port => ({ origin: `http://localhost:${port}` }), OPEN, OPEN],
  ['a page of another site', () => ({ origin: 'https://evil.example' }), SHUT, SHUT],
  ['another program’s page', () => ({ origin: 'http://localhost:1' }), SHUT, SHUT],
  ['a page that hides where it is from', () => ({ origin: 'null' }), SHUT, SHUT],
  [
    'a site whose name leads to this machine',
    port => ({ host: `evil.example:${port}`, origin: `http://evil.example:${port}` }),
    SHUT,
    SHUT,
  ],
  ['a scanner that writes nonsense', () => ({ host: '[bad' }), SHUT, SHUT],
  ['a phone in the same network', port => ({ host: `${elsewhere}:${port}` }), SHUT, elsewhere ? OPEN : SHUT],
])('who may speak to it, alone and opened for phones: %s', async (_case, headers, byItself, opened) => {
  const knocked = [alone, forPhones].map(sandbox => knock(sandbox, headers(new URL(sandbox.address).port)))
  expect(await Promise.all(knocked)).toEqual([byItself, opened])
})

test.each([
  { who: 'has gone already', host: 'evil.example', isGone: true, words: '' },
  { who: 'talks nonsense', host: 'localhost', isGone: false, words: 'nonsense' },
])('whoever is refused a socket and $who ends nothing', async ({ host, isGone, words }) => {
  // Written by hand, because an HTTP client wouldn't send `words`: they follow the blank line that
  // ends the headers, where the server expects WebSocket frames.
  const ask = [
    'GET /ws/dgw-secure HTTP/1.1',
    `Host: ${host}`,
    'Connection: Upgrade',
    'Upgrade: websocket',
    'Sec-WebSocket-Version: 13',
    'Sec-WebSocket-Key: c2FuZGJveCBzYW5kYm94IQ==',
    '',
    words,
  ]
  const port = Number(new URL(alone.address).port)
  await new Promise<void>(resolve => {
    // A reset, unlike an orderly close, can make the server's own writing to the connection fail.
    const socket = net.connect(port, 'localhost', () =>
      socket.write(ask.join('\r\n'), () => isGone && socket.resetAndDestroy()),
    )
    // Without reading, the end of the connection would go unnoticed and `close` might not come.
    socket.resume().on('close', () => resolve())
  })
  expect((await fetch(`${alone.address}/sandbox`)).status).toBe(200)
})

// A null byte and names beyond the usual 255 bytes make file functions fail with other errors than
// that of an absent file; the answer should still be 404.
test.each(['%00', 'a'.repeat(300), `media/${'a'.repeat(300)}`])('no file has such a name: %s', async name => {
  const sandbox = await start({ world: tinyWorld, folder: os.tmpdir(), port: 0 })
  expect((await fetch(`${sandbox.address}/${name}`)).status).toBe(404)
  await sandbox.stop()
})

test('no frame ends it', async () => {
  const phone = await new Phone({ address: forPhones.address, fetch, WebSocket: WebSocket as never }).start()
  // The first type throws when it is turned into a string, and `constructor` is found in any plain
  // object used as a table.
  for (const type of [{ toString: 1 }, 'constructor', null, ['hello']]) phone.send({ type })
  phone.say('Hello')
  // The reply comes over the same socket, so the odd frames have closed neither it nor the server.
  await phone.next('tts')
})
