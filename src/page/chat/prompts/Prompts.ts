import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { storage } from '../../../native/files/storage'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { ChatVM } from '../ChatVM'
import { getRoleDisplayName } from '../roles/getRoleDisplayName'
import { PushPrompt } from './PushPrompt'

const log = createLog('Prompts')

/**
 * What surrounds the scene: unread moments, the switch for its caption, notifications, and the links to moments and
 * history.
 */
export class Prompts {
  readonly #chat
  readonly push: PushPrompt
  readonly #counting = new LatestTask()
  readonly #schedule = new LatestTask()
  /** Moments of the current role that the user hasn't seen. */
  momentBadgeCount = 0
  /** `momentBadgeCount` is the server's for the current role and user. */
  isCountFresh = false
  /** The device's setting for a caption that tells what the role is doing. */
  scheduleOverviewEnabled = false

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'isSceneFree' | 'round'>) {
    this.#chat = chat
    this.push = new PushPrompt(chat)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Called for each new scene: the role may have posted a moment. */
  sceneAccepted() {
    background(this.fetchMomentUnreadCount(), 'count the moments')
    background(this.push.checkAndShowPushPermissionOnStoryboard(), 'ask for notifications')
  }

  get momentBadgeText() {
    if (this.momentBadgeCount <= 0) return ''
    return this.momentBadgeCount > 99 ? '99+' : String(this.momentBadgeCount)
  }

  /** The old count belongs to the previous role. */
  roleChanged() {
    this.momentBadgeCount = 0
    background(this.fetchMomentUnreadCount(), 'count the moments')
  }

  /** Fetches the number of moments posted since the user last looked. After a failure the badge stays as it is. */
  async fetchMomentUnreadCount(): Promise<void> {
    this.isCountFresh = false
    const { model } = this.#chat
    const roleId = model.currentRoleId
    if (!roleId) return
    if (UserCenter.isNotLogin()) {
      this.momentBadgeCount = 0
      return
    }
    const isSameUser = UserCenter.sameUserCheck()
    const counted = this.#counting.run(
      async (_signal, wait) => {
        const lastId = await wait(storage.getItem(`moment_last_id_${UserCenter.userId()}_${roleId}`))
        const { data } = await ApiClient.query<{ unreadCount?: number }>(
          '/api/userRoleSchedule/timelineUnreadCount',
          { lastId: lastId ? Number(lastId) : null, roleId },
        )
        return Number(data?.unreadCount) || 0
      },
      count => {
        this.momentBadgeCount = count
        this.isCountFresh = true
      },
      () => sameId(model.currentRoleId, roleId) && isSameUser(),
    )
    await counted.catch(error => log.warn('moments not counted', { error }))
  }

  /** Fetches the device's setting, which older servers don't send with "ready_new". */
  async fetchScheduleOverviewSwitch(): Promise<void> {
    const serialNumber = this.#chat.device.toySn
    if (!serialNumber) return
    const asked = this.#schedule.run(
      () =>
        ApiClient.query<{ scheduleOverviewSwitch?: string }>('/api/dcc/dcc/device/queryDeviceBaseInfo', {
          serialNumber,
          bizCode: 'badge',
          withConfig: true,
        }),
      ({ data }) => this.setScheduleOverview(data?.scheduleOverviewSwitch),
    )
    await asked.catch(error => log.warn('schedule switch unknown', { error }))
  }

  /** Sets a value from the server, and cancels a running request, whose answer would be older. */
  setScheduleOverview(value: unknown) {
    this.#schedule.cancel()
    this.scheduleOverviewEnabled = value === 'open'
  }

  onPressRoleMoment() {
    const { model, device } = this.#chat
    this.#counting.cancel()
    this.momentBadgeCount = 0
    Router.gotoPage('RoleMomentPage', {
      toySn: device.toySn,
      roleId: model.currentRoleId,
      roleName: getRoleDisplayName(model.currentRole),
    })
  }

  onPressHistory() {
    const { model, device } = this.#chat
    const role = model.currentRole
    if (!role) return
    Router.gotoPage('ChatHistoryPage', {
      userId: device.getUserId() ?? '',
      roleId: role.roleId,
      roleName: getRoleDisplayName(role),
      avatarUrl: role.avatarImageUrl ?? '',
      backgroundImage: model.backgroundImage,
    })
  }

  /** The chat drops its role and scene, and keeps its connection. */
  reset() {
    this.setScheduleOverview(undefined)
    this.push.onClosePushPermissionModal()
  }

  end() {
    this.#counting.cancel()
    this.#schedule.cancel()
    this.push.end()
  }
}
