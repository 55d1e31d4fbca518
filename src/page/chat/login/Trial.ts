import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { UserCenter } from '../../../services/account/UserCenter'
import { fetchHome } from '../../../services/roles/fetchHome'
import type { ChatVM } from '../ChatVM'

/** The free messages of a guest. */
export class Trial {
  readonly #chat
  readonly #asking = new LatestTask()
  /** Undefined until the server has answered, and for signed-in users. */
  remainDialogCount?: number
  /** The server's text about the remaining messages. */
  remainDialogCountText = ''

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'openLogin'>) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** A guest without free messages has to sign in. */
  get isOver() {
    return !this.#chat.model.isLoggedIn && this.remainDialogCount !== undefined && this.remainDialogCount <= 0
  }

  reqRemainDialogCount() {
    if (UserCenter.isLogin()) {
      this.#asking.cancel()
      return this.setRemaining(undefined)
    }
    const asked = this.#asking.run(
      () => fetchHome({ userId: this.#chat.device.getUserId(), guest: true }),
      home => this.setRemaining(home.remainDialogCount ?? 0, home.remainDialogCountText),
      UserCenter.isNotLogin,
    )
    background(asked, 'ask for the remaining messages')
  }

  setRemaining(count: number | undefined, text = '') {
    runInAction(() => {
      this.remainDialogCount = count
      this.remainDialogCountText = text
    })
  }

  onPressRemainDialogCount() {
    if (UserCenter.isNotLogin()) this.#chat.openLogin()
  }

  end() {
    this.#asking.cancel()
  }
}
