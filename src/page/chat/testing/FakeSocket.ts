import type { OutgoingFrame } from '../frames'

/** The outgoing frames of one type. */
export type Sent<Type> = Extract<OutgoingFrame, { type: Type }>

export const framesOf = <Type extends Sent<string>['type']>(frames: OutgoingFrame[], type: Type) =>
  frames.filter((frame): frame is Sent<Type> => 'type' in frame && frame.type === type)

/** The phone's end of a web socket; the test plays the server. */
export class FakeSocket {
  static readonly OPEN = 1
  readyState = 0
  binaryType = ''
  onopen: (() => void) | null = null
  onmessage: ((event: { data: unknown }) => void) | null = null
  onerror: (() => void) | null = null
  onclose: ((event: { code: number }) => void) | null = null
  /** The frames that the phone has sent. */
  readonly heard: OutgoingFrame[] = []
  /** Number of voice packets from the phone. */
  packets = 0
  onheard?: (frame: OutgoingFrame) => void
  /** Drops everything in both directions, without a close event. */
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

  /** Closes the socket from the server's side. */
  drop() {
    if (this.readyState === 3) return
    this.readyState = 3
    this.onclose?.({ code: 1006 })
  }
}
