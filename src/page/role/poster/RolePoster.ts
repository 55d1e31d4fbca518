import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Latest } from '../../../core/Latest'
import { fetchActiveInviteCode } from '../../../services/campaigns/InviteCode'
import type { CharacterDetail } from '../../../services/roles/CharacterDetail'
import {
  findShareChannels,
  loadRoleSharePoster,
  type RoleSharePoster,
  type ShareChannel,
  shareRole,
} from '../../../services/sharing/RoleShareService'

/** The card by which a role is shown to others; abroad its code invites them in the user's name. */
export class RolePoster {
  readonly #opening = new Latest()
  poster: RoleSharePoster | null = null
  channels: ShareChannel[] = ['save']

  constructor() {
    makeAutoObservable(this, { poster: observableRef }, { autoBind: true })
  }

  async findChannels() {
    const channels = await findShareChannels()
    runInAction(() => {
      this.channels = channels
    })
  }

  /** There at once, and filled in as soon as its role is known. */
  showEmpty() {
    this.poster = {}
  }

  async open(role: CharacterDetail): Promise<void> {
    if (this.#opening.isRunning) return
    await this.#opening.run(async (signal, wait) => {
      const invitation = await wait(fetchActiveInviteCode())
      // It comes again if the server has better words for it.
      await loadRoleSharePoster(role, invitation, poster => {
        if (signal.aborted) return
        runInAction(() => {
          this.poster = poster
        })
      })
    })
  }

  async share(channel: ShareChannel) {
    if (this.poster) await shareRole(channel, this.poster)
  }

  close() {
    this.#opening.cancel()
    this.poster = null
  }
}
