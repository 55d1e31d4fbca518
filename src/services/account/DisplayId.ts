import { makeAutoObservable } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { Latest } from '../../core/Latest'
import { Scope } from '../../core/Scope'
import { onceOnlineAgain } from '../onceOnlineAgain'
import { toastLoadError } from '../Toast'
import { askForUser } from './askForUser'
import { UserCenter } from './UserCenter'

/** The signed-in user's public id. Requested from the server if the login reply lacked it. */
export class DisplayId {
  text = ''
  readonly #session: Pick<typeof UserCenter, 'isLogin' | 'userInfo' | 'updateUserInfo'>
  readonly #ask: typeof askForUser
  readonly #answer = new Latest()

  constructor(session = UserCenter, ask = askForUser) {
    this.#session = session
    this.#ask = ask
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const scope = new Scope()
    scope.own(this.#answer.cancel)
    scope.own(appEvents.on('USER_INFO_UPDATED', this.refresh))
    scope.own(appEvents.on('logout_success', this.refresh))
    scope.own(appEvents.on('APP_STATE_CHANGE', state => state === 'active' && this.refresh()))
    scope.own(onceOnlineAgain(this.refresh))
    this.refresh()
    return scope.end
  }

  refresh() {
    const session = this.#session
    this.#answer.cancel()
    this.text = session.isLogin() ? String(session.userInfo().displayId ?? '') : ''
    if (this.text || !session.isLogin()) return
    this.#answer.run(
      () => this.#ask(toastLoadError),
      user => {
        if (user?.displayId) session.updateUserInfo({ ...session.userInfo(), displayId: user.displayId })
      },
    )
  }
}
