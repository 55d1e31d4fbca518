import http from 'node:http'
import type { AddressInfo } from 'node:net'
import os from 'node:os'
import { Readable } from 'node:stream'
import { WebSocketServer } from 'ws'
import { createLog } from '../src/core/log'
import type { Sandbox } from './Sandbox'

const log = createLog('Sandbox')

export interface Listener {
  address: string
  close(): Promise<void>
}

/** Where other machines in the same network find this one. */
export const networkAddresses = (): string[] =>
  Object.values(os.networkInterfaces())
    .flatMap(found => found ?? [])
    .filter(({ internal, family }) => !internal && family === 'IPv4')
    .map(({ address }) => address)

/**
 * What is asked for, at the address as the caller wrote it: a phone in the same network uses another than this machine
 * does. Nothing for strangers. Every page in the developer's browser can send requests here; those of other sites name
 * their origin, and one that has its own name lead to this machine names that host.
 */
function urlOf(
  { headers: { host, origin }, url }: http.IncomingMessage,
  scheme: 'http' | 'ws',
  isForPhones: boolean,
): URL | undefined {
  const place = URL.parse(`http://${host}`)
  const isHere =
    place?.hostname === 'localhost' || (isForPhones && networkAddresses().includes(place?.hostname ?? ''))
  const found =
    isHere && [undefined, place?.origin].includes(origin) && URL.parse(`${scheme}://${host}${url}`)
  if (found) return found
  log.warn('refused', { path: url?.replace(/\?.*/, ''), code: 403, reason: REFUSAL })
}

const REFUSAL = 'Only localhost and its own pages are answered; --phones lets phones in the same network in.'

async function pass(
  sandbox: Sandbox,
  url: URL,
  incoming: http.IncomingMessage,
  outgoing: http.ServerResponse,
) {
  const hasBody = !['GET', 'HEAD'].includes(incoming.method ?? 'GET')
  const headers = Object.entries(incoming.headers).flatMap(([name, value]) =>
    value === undefined ? [] : [[name, String(value)] as [string, string]],
  )
  const response = await sandbox.fetch(
    new Request(url, {
      method: incoming.method,
      headers,
      body: hasBody ? (Readable.toWeb(incoming) as BodyInit) : null,
      duplex: 'half',
    } as RequestInit),
  )
  outgoing.writeHead(response.status, Object.fromEntries(response.headers))
  if (!response.body) return void outgoing.end()
  const body = Readable.fromWeb(response.body as Parameters<typeof Readable.fromWeb>[0])
  // Whoever goes away in the middle ends the stream; that is no fault.
  body.on('error', () => outgoing.destroy())
  outgoing.on('close', () => body.destroy())
  body.pipe(outgoing)
}

/** Opens a port for a sandbox: on this machine alone, or also for phones in the same network. */
export async function listen(port: number, sandbox: Sandbox, isForPhones = false): Promise<Listener> {
  const { bundler } = sandbox
  const server = http.createServer((incoming, outgoing) => {
    const url = urlOf(incoming, 'http', isForPhones)
    if (!url) return void outgoing.writeHead(403).end(REFUSAL)
    if (bundler?.owns(url)) return bundler.pass(incoming, outgoing)
    pass(sandbox, url, incoming, outgoing).catch(error => {
      log.error('a request failed', { path: incoming.url?.replace(/\?.*/, ''), error })
      if (!outgoing.headersSent) outgoing.writeHead(500)
      outgoing.end()
    })
  })
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request, connection, head) => {
    // Whoever asks may be gone before the answer. Without a listener that error would end the program.
    connection.on('error', () => connection.destroy())
    const url = urlOf(request, 'ws', isForPhones)
    if (!url) return void connection.end('HTTP/1.1 403 Forbidden\r\n\r\n')
    if (bundler?.owns(url)) return bundler.connect(request, connection, head)
    if (!sandbox.trouble.isChatReachable) return void connection.destroy()
    sockets.handleUpgrade(request, connection, head, socket => {
      socket.on('error', () => socket.terminate())
      const chat = sandbox.connect(url, socket)
      if (!chat) return socket.close(1008)
      socket.on('message', (data, isBinary) => {
        // Whatever somebody in the same network sends, everybody else's phone goes on.
        try {
          chat.receive(isBinary ? new Uint8Array(data as Buffer) : data.toString())
        } catch (error) {
          log.error('a frame failed', { error })
        }
      })
      socket.on('close', chat.end)
    })
  })
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, isForPhones ? undefined : 'localhost', resolve)
  })
  return {
    address: `http://localhost:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise(resolve => {
        for (const socket of sockets.clients) socket.terminate()
        server.close(() => resolve())
        server.closeAllConnections()
      }),
  }
}
