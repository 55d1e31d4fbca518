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

/** Returns the IPv4 addresses of this machine in its network. */
export const networkAddresses = (): string[] =>
  Object.values(os.networkInterfaces())
    .flatMap(found => found ?? [])
    .filter(({ internal, family }) => !internal && family === 'IPv4')
    .map(({ address }) => address)

/**
 * Returns the request's URL with the host that the caller used, which differs between this machine and phones;
 * undefined if the request is refused. Web pages in the developer's browser can send requests here, too: those of other
 * sites are recognised by their `Origin`, and DNS rebinding by the `Host`.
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
  // A client that disconnects during the response is no error.
  body.on('error', () => outgoing.destroy())
  outgoing.on('close', () => body.destroy())
  body.pipe(outgoing)
}

/** Listens on a port, for this machine only or for phones in the same network, too. */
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
    // Without a listener, the error of a client that has disconnected would end the process.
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
        // An invalid frame must not end the process for all other phones.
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
