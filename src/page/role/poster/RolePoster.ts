import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { LatestTask } from '../../../core/LatestTask'
import { fetchActiveInviteCode } from '../../../services/campaigns/InviteCode'
import type { CharacterDetail } from '../../../services/roles/CharacterDetail'
import {
  findShareChannels,
  loadRoleSharePoster,
  type RoleSharePoster,
  type ShareChannel,
  shareRole,
} from '../../../services/sharing/RoleShareService'

/** Poster for sharing a role. Abroad its QR code carries the user's invite code. */
export class RolePoster {
  readonly #opening = new LatestTask()
  poster: RoleSharePoster | null = null
  channels: ShareChannel[] = ['save']

  constructor() {
    makeAutoObservable(this, { poster: observableRef }, { autoBind: true })
  }

  async findChannels() {
    const channels = await findShareChannels()
    runInAction(() => (this.channels = channels))
  }

  /** Shows the poster before the role has loaded. The link, which lets people share it, is still to get its invite code. */
  showEarly(known?: CharacterDetail) {
    this.poster = { ...known, shareUrl: undefined }
  }

  async open(role: CharacterDetail): Promise<void> {
    if (this.#opening.isRunning) return
    await this.#opening.run(async (signal, wait) => {
      const invitation = await wait(fetchActiveInviteCode())
      // Called a second time if the remote configuration has another subtitle.
      await loadRoleSharePoster(role, invitation, poster => {
        if (signal.aborted) return
        runInAction(() => (this.poster = poster))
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
