import http from 'node:http'
import net from 'node:net'
import type { Duplex } from 'node:stream'

/** Paths of the bundler: scripts, source maps, assets, hot reload. */
const OWN = /^\/(hot|message|symbolicate|assets\/)$|\.(bundle|map)$/

/** Proxy for the JavaScript bundler that serves the app's code during development. */
export class Bundler {
  readonly #port: number

  constructor(port: number) {
    this.#port = port
  }

  owns = ({ pathname }: URL): boolean => OWN.test(pathname)

  pass(incoming: http.IncomingMessage, outgoing: http.ServerResponse) {
    const { method, headers, url = '' } = incoming
    // Without a density in the path the bundler returns the smallest size of a picture.
    const path = url.replace(/(unstable_path=[^&]*)\.png/, '$1@2x.png')
    const request = http.request({ port: this.#port, method, headers, path }, answer => {
      outgoing.writeHead(answer.statusCode!, answer.headers)
      answer.pipe(outgoing)
    })
    request.on('error', () => outgoing.destroy())
    incoming.pipe(request)
  }

  /** Proxies a WebSocket upgrade; `head` is what the phone has already sent. */
  connect({ method, url, rawHeaders }: http.IncomingMessage, phone: Duplex, head: Buffer) {
    const line = net.connect({ port: this.#port }, () => {
      const headers = rawHeaders.map((word, i) => word + (i % 2 ? '\r\n' : ': '))
      line.write(`${method} ${url} HTTP/1.1\r\n${headers.join('')}\r\n`)
      line.write(head)
      phone.pipe(line).pipe(phone)
    })
    phone.on('error', () => line.destroy())
    line.on('error', () => phone.destroy())
  }
}
