import { Emitter } from '../../src/core/Emitter'

/** A program on a computer that shows a code until it is signed in. */
export class Computer {
  readonly program: string
  /** Name of the user who signed it in; empty while it shows the code. */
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
