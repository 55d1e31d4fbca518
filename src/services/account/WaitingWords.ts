import { runInAction, when } from 'mobx'

/** A screen on which people write, while it is open. */
interface Form<Words> {
  /** What is written here, such as one role's settings: the same each time somebody comes back to it. */
  name(): string
  /** It has loaded what the servers know. */
  isReady?(): boolean
  /** What would be lost now, if anything. */
  read(): Words | undefined
  write(words: Words): void
}

/**
 * What people were writing when the server ended their session, which closes all screens. They wanted to stay: once they
 * are back, they find it where they left it. It's gone when they sign out, or somebody else comes first.
 */
export class WaitingWords {
  readonly #isLogin: () => boolean
  readonly #forms = new Set<Form<unknown>>()
  readonly #words = new Map<string, unknown>()

  constructor(isLogin: () => boolean) {
    this.#isLogin = isLogin
  }

  get areThere(): boolean {
    return this.#words.size > 0
  }

  /** For a form that has just opened: it gets what waits for it. Returns what to call when it closes. */
  guard<Words>(form: Form<Words>): () => void {
    const stop = when(
      () => form.isReady?.() ?? true,
      () => this.#begin(form as Form<unknown>),
    )
    return () => {
      stop()
      this.#forms.delete(form as Form<unknown>)
    }
  }

  #begin(form: Form<unknown>) {
    this.#forms.add(form)
    const name = form.name()
    if (!this.#isLogin() || !this.#words.has(name)) return
    const words = this.#words.get(name)
    this.#words.delete(name)
    runInAction(() => form.write(words))
  }

  /** The session ends. */
  take() {
    for (const form of this.#forms) {
      const words = form.read()
      if (words !== undefined) this.#words.set(form.name(), words)
    }
  }

  clear() {
    this.#words.clear()
  }
}
