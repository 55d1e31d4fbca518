import type { ChatSession, Wire } from './socket/ChatSession'

type Connect = (url: URL, wire: Wire) => ChatSession | undefined

export type SocketClass = new (
  url: string | URL,
) => EventTarget & Pick<WebSocket, 'send' | 'close' | 'readyState'>

const HANDLERS = ['open', 'message', 'error', 'close'] as const

/**
 * Returns a `WebSocket` class without a network. Events fire in the order of a real one, and without timers, so that
 * tests can use fake ones.
 */
export const createSocketClass = (connect: Connect): SocketClass =>
  class MemorySocket extends EventTarget {
    static readonly CONNECTING = 0
    static readonly OPEN = 1
    static readonly CLOSING = 2
    static readonly CLOSED = 3
    readyState: number = MemorySocket.CONNECTING
    binaryType = 'arraybuffer'
    onopen?: (event: Event) => void
    onmessage?: (event: Event) => void
    onerror?: (event: Event) => void
    onclose?: (event: Event) => void
    #chat?: ChatSession

    constructor(url: string | URL) {
      super()
      for (const name of HANDLERS) this.addEventListener(name, event => this[`on${name}`]?.(event))
      queueMicrotask(() => this.#open(new URL(url)))
    }

    #open(url: URL) {
      if (this.readyState !== MemorySocket.CONNECTING) return
      this.#chat = connect(url, {
        send: data =>
          queueMicrotask(() => {
            if (this.readyState !== MemorySocket.OPEN) return
            const copy = typeof data === 'string' ? data : Uint8Array.from(data).buffer
            this.dispatchEvent(new MessageEvent('message', { data: copy }))
          }),
        close: () => this.#closed(),
      })
      if (!this.#chat) {
        this.dispatchEvent(new Event('error'))
        return this.#closed()
      }
      this.readyState = MemorySocket.OPEN
      this.dispatchEvent(new Event('open'))
    }

    send(data: string | ArrayBuffer | ArrayBufferView) {
      if (this.readyState === MemorySocket.CONNECTING)
        throw new DOMException('Still connecting', 'InvalidStateError')
      if (this.readyState !== MemorySocket.OPEN) return
      const bytes = ArrayBuffer.isView(data)
        ? new Uint8Array(data.buffer, data.byteOffset, data.byteLength)
        : data instanceof ArrayBuffer
          ? new Uint8Array(data)
          : data
      queueMicrotask(() => this.#chat?.receive(bytes))
    }

    close() {
      this.#closed()
    }

    #closed() {
      if (this.readyState === MemorySocket.CLOSED) return
      this.readyState = MemorySocket.CLOSED
      this.#chat?.end()
      queueMicrotask(() => this.dispatchEvent(new Event('close')))
    }
  } as SocketClass
