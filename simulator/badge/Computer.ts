import { Emitter } from '../../src/core/Emitter'

/** A program on a computer that shows a code, until somebody scans it and signs it in. */
export class Computer {
  readonly program: string
  /** Who signed it in. */
  user = ''
  readonly events = new Emitter<{ changed: [] }>()
  readonly #line: EventSource

  constructor(program: string) {
    this.program = program
    this.#line = new EventSource(`/sandbox/computer?program=${encodeURIComponent(program)}`)
    this.#line.onmessage = ({ data }) => {
      this.user = JSON.parse(data).name
      this.events.emit('changed')
    }
  }

  get code() {
    return `${location.origin}/computer?clientId=${encodeURIComponent(this.program)}`
  }

  end = () => this.#line.close()
}
