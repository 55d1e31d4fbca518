import { makeAutoObservable, reaction } from 'mobx'
import { LatestTask } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { onReconnect } from '../onReconnect'
import { toastLoadError } from '../Toast'
import { tryFetchUser } from './fetchUser'
import { UserCenter } from './UserCenter'

/** The signed-in user's public id. Requested from the server if the login reply lacked it. */
export class DisplayId {
  readonly #session: Pick<typeof UserCenter, 'isLogin' | 'userInfo' | 'updateUserInfo'>
  readonly #ask: typeof tryFetchUser
  readonly #answer = new LatestTask()

  constructor(session = UserCenter, ask = tryFetchUser) {
    this.#session = session
    this.#ask = ask
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get text() {
    const { isLogin, userInfo } = this.#session
    return isLogin() ? String(userInfo().displayId ?? '') : ''
  }

  start() {
    const scope = new Scope()
    scope.own(this.#answer.cancel)
    scope.own(reaction(this.#session.userInfo, this.refresh, { fireImmediately: true }))
    scope.own(onReconnect(this.refresh))
    return scope.end
  }

  refresh() {
    const session = this.#session
    this.#answer.cancel()
    if (this.text || !session.isLogin()) return
    void this.#answer.run(
      () => this.#ask(toastLoadError),
      user => {
        if (user?.displayId) session.updateUserInfo({ ...session.userInfo(), displayId: user.displayId })
      },
    )
  }
}
