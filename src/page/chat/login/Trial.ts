import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { UserCenter } from '../../../services/account/UserCenter'
import { askForHome } from '../../../services/roles/askForHome'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Connection } from '../connection/Connection'

/** What this part may ask of the home store. */
interface TrialHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId'>
  readonly login: { openLoginModal(): void }
}

/** The messages that a guest has for free. */
export class Trial {
  readonly #chat: TrialHost
  readonly #asking = new Latest()
  /** Messages that a guest has left; nothing until the server has said it. */
  remainDialogCount?: number
  /** The same in the server's words. */
  remainDialogCountText = ''

  constructor(chat: TrialHost) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** A guest without any left has to sign in first. */
  get isOver() {
    return !this.#chat.model.isLoggedIn && this.remainDialogCount !== undefined && this.remainDialogCount <= 0
  }

  reqRemainDialogCount() {
    if (UserCenter.isLogin()) {
      this.#asking.cancel()
      return this.take(undefined)
    }
    const asked = this.#asking.run(
      () => askForHome({ userId: this.#chat.connection.getUserId(), guest: true }),
      home => this.take(home.remainDialogCount ?? 0, home.remainDialogCountText),
      UserCenter.isNotLogin,
    )
    background(asked, 'ask for the remaining messages')
  }

  take(count: number | undefined, text = '') {
    runInAction(() => {
      this.remainDialogCount = count
      this.remainDialogCountText = text
    })
  }

  onPressRemainDialogCount() {
    if (UserCenter.isNotLogin()) this.#chat.login.openLoginModal()
  }

  end() {
    this.#asking.cancel()
  }
}
