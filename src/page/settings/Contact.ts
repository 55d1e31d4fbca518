import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { askForContact } from '../../services/account/askForUser'
import type { UserInfo } from '../../services/saved/LocalCacheStore'

/** The address or number with which the user signs in. */
export class Contact {
  userInfo: UserInfo = {}

  constructor() {
    makeAutoObservable(this, { userInfo: observableRef }, { autoBind: true })
  }

  async fetchUserInfo(): Promise<void> {
    const user = await askForContact()
    runInAction(() => {
      this.userInfo = user ?? {}
    })
  }
}
