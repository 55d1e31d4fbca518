import type { IncomingFrame, OutgoingFrame } from '../frames'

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

  send(text: string) {
    this.heard.push(JSON.parse(text))
  }

  close() {
    this.readyState = 3
  }

  open() {
    this.readyState = FakeSocket.OPEN
    this.onopen?.()
  }

  say(frame: IncomingFrame) {
    this.onmessage?.({ data: JSON.stringify(frame) })
  }

  /** The connection is lost. */
  drop() {
    this.readyState = 3
    this.onclose?.()
  }
}
