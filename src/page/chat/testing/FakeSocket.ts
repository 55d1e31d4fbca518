import type { OutgoingFrame } from '../frames'

/** The frames of one type that the phone sends. */
export type Sent<Type> = Extract<OutgoingFrame, { type: Type }>

export const framesOf = <Type extends Sent<string>['type']>(frames: OutgoingFrame[], type: Type) =>
  frames.filter((frame): frame is Sent<Type> => 'type' in frame && frame.type === type)

/** The near end of a web socket, as far as the chat needs one. The test is the far end. */
export class FakeSocket {
  static readonly OPEN = 1
  readyState = 0
  binaryType = ''
  onopen: (() => void) | null = null
  onmessage: ((event: { data: unknown }) => void) | null = null
  onerror: (() => void) | null = null
  onclose: (() => void) | null = null
  /** What the phone has said. */
  readonly heard: OutgoingFrame[] = []
  /** Of the user's voice. */
  packets = 0
  onheard?: (frame: OutgoingFrame) => void
  /** The line swallows everything, and neither side knows. */
  isDead = false

  send(data: string | Uint8Array) {
    if (this.isDead) return
    if (typeof data !== 'string') {
      this.packets += 1
      return
    }
    const frame = JSON.parse(data)
    this.heard.push(frame)
    this.onheard?.(frame)
  }

  close() {
    this.readyState = 3
  }

  open() {
    this.readyState = FakeSocket.OPEN
    this.onopen?.()
  }

  say(data: string | ArrayBuffer) {
    if (this.readyState === FakeSocket.OPEN && !this.isDead) this.onmessage?.({ data })
  }

  /** The connection is lost. */
  drop() {
    if (this.readyState === 3) return
    this.readyState = 3
    this.onclose?.()
  }
}
