/** Takes the network from the app and gives it back: requests fail, open sockets break off, new ones don't connect. */

/** The frame's address has it from the first moment on, also when the app starts again by itself. */
let isOffline = new URLSearchParams(window.parent.location.search).has('offline')
const sockets = new Set<PhoneSocket>()

/** Nobody listens there. */
const NOWHERE = 'ws://localhost:9'

class PhoneSocket extends WebSocket {
  #isDropped = false

  constructor(url: string | URL, protocols?: string | string[]) {
    super(isOffline ? NOWHERE : url, protocols)
    sockets.add(this)
    this.addEventListener('close', event => {
      sockets.delete(this)
      // The app has heard of the end when the network went.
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

/** What lies on the phone itself is there without network, and at once. */
export function readOwn(file: string): string {
  const request = new XMLHttpRequest()
  request.open('GET', file, false)
  send.call(request)
  return request.responseText
}

export function installNetwork() {
  const ask = window.fetch.bind(window)
  window.fetch = (async (...request: Parameters<typeof ask>) => {
    if (isOffline) throw new TypeError('Network request failed')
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
