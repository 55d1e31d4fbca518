/** Simulates a lost connection: requests fail, open sockets close, new ones don't connect. */

/** Read from the frame's address, so that it holds from the first request and after a restart of the app. */
let isOffline = new URLSearchParams(window.parent.location.search).has('offline')
const sockets = new Set<PhoneSocket>()

/** A port on which nothing listens. */
const NOWHERE = 'ws://localhost:9'

class PhoneSocket extends WebSocket {
  #isDropped = false

  constructor(url: string | URL, protocols?: string | string[]) {
    super(isOffline ? NOWHERE : url, protocols)
    sockets.add(this)
    this.addEventListener('close', event => {
      sockets.delete(this)
      // `drop` has already reported the end of the connection.
      if (this.#isDropped && event.isTrusted) event.stopImmediatePropagation()
    })
  }

  drop() {
    this.dispatchEvent(new CloseEvent('close', { code: 1006 }))
    this.#isDropped = true
    this.close()
  }
}

const send = XMLHttpRequest.prototype.send

/** Reads a file that is part of the app: works offline, and synchronously. */
export function readAppFile(file: string): string {
  const request = new XMLHttpRequest()
  request.open('GET', file, false)
  send.call(request)
  return request.responseText
}

export function installNetwork() {
  const ask = window.fetch.bind(window)
  window.fetch = (async (...request: Parameters<typeof ask>) => {
    // No TypeError, as browsers throw it: phones don't, and the app would report a mistake in its code.
    if (isOffline) throw new Error('Network request failed')
    return ask(...request)
  }) as typeof ask
  XMLHttpRequest.prototype.send = function (body) {
    if (isOffline) this.dispatchEvent(new ProgressEvent('error'))
    else send.call(this, body)
  }
  window.WebSocket = PhoneSocket
  const isOnline = Object.getOwnPropertyDescriptor(Navigator.prototype, 'onLine')!.get!
  Object.defineProperty(navigator, 'onLine', { get: () => !isOffline && isOnline.call(navigator) })
}

export function setOffline(offline: boolean) {
  if (offline === isOffline) return
  isOffline = offline
  window.dispatchEvent(new Event(offline ? 'offline' : 'online'))
  if (offline) for (const socket of sockets) socket.drop()
}
