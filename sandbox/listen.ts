import http from 'node:http'
import type { AddressInfo } from 'node:net'
import { Readable } from 'node:stream'
import { WebSocketServer } from 'ws'
import { createLog } from '../src/core/log'
import type { Sandbox } from './Sandbox'

const log = createLog('Sandbox')

export interface Listener {
  address: string
  close(): Promise<void>
}

/** The address as the caller wrote it: a phone in the same network uses another than this machine does. */
const urlOf = (request: http.IncomingMessage, scheme: string) =>
  new URL(`${scheme}://${request.headers.host ?? 'localhost'}${request.url}`)

async function pass(sandbox: Sandbox, incoming: http.IncomingMessage, outgoing: http.ServerResponse) {
  const hasBody = !['GET', 'HEAD'].includes(incoming.method ?? 'GET')
  const headers = Object.entries(incoming.headers).flatMap(([name, value]) =>
    value === undefined ? [] : [[name, String(value)] as [string, string]],
  )
  const response = await sandbox.fetch(
    new Request(urlOf(incoming, 'http'), {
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

/** Opens a port for a sandbox. */
export async function listen(port: number, sandbox: Sandbox): Promise<Listener> {
  const server = http.createServer((incoming, outgoing) => {
    pass(sandbox, incoming, outgoing).catch(error => {
      log.error('a request failed', { path: incoming.url?.replace(/\?.*/, ''), error })
      if (!outgoing.headersSent) outgoing.writeHead(500)
      outgoing.end()
    })
  })
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request, connection, head) => {
    sockets.handleUpgrade(request, connection, head, socket => {
      const chat = sandbox.connect(urlOf(request, 'ws'), socket)
      if (!chat) return socket.close(1008)
      socket.on('message', (data, isBinary) =>
        chat.receive(isBinary ? new Uint8Array(data as Buffer) : data.toString()),
      )
      socket.on('close', chat.end)
      socket.on('error', chat.end)
    })
  })
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, resolve)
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
