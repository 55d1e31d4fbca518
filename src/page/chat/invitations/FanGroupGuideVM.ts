import { makeAutoObservable } from 'mobx'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { fetchHomeNotification } from '../../../services/homeNotification'
import type { ChatVM } from '../ChatVM'

const log = createLog('FanGroupGuideVM')

const FAN_GROUP_GUIDE_DISMISSED_KEY = 'tolvi_home_fan_group_guide_dismissed'

/** The invitation to the fans' group: a banner that can be dismissed, and the picture with the group's code. */
export class FanGroupGuideVM {
  readonly #model
  readonly #loading = new LatestTask()
  #wasDismissed = false
  fanGroupNotification = { title: '', imageUrl: '' }
  isLoaded = false
  /** True until loaded. */
  fanGroupGuideDismissed = true
  showFanGroupModal = false

  constructor(chat: Pick<ChatVM, 'model'>) {
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isAvailable() {
    return this.fanGroupNotification.imageUrl !== ''
  }

  /** Only signed-in users get the banner; guests have a button. */
  get isBannerShown() {
    return this.#model.isLoggedIn && this.isAvailable && !this.fanGroupGuideDismissed
  }

  get title() {
    const fallback = this.fanGroupNotification.title || t('chat.fan_group.notification_fallback')
    return tOr('apollo.home_notification.title', fallback)
  }

  async load() {
    const ask = () =>
      Promise.all([fetchHomeNotification(), storage.getItem(FAN_GROUP_GUIDE_DISMISSED_KEY).catch(() => null)])
    await this.#loading.run(ask, ([notification, dismissed]) => {
      this.fanGroupNotification = notification
      this.fanGroupGuideDismissed = this.#wasDismissed || dismissed === '1'
      this.isLoaded = true
    })
  }

  open() {
    if (this.isAvailable) this.showFanGroupModal = true
  }

  close() {
    this.showFanGroupModal = false
  }

  async dismiss() {
    this.#wasDismissed = true
    this.fanGroupGuideDismissed = true
    try {
      await storage.setItem(FAN_GROUP_GUIDE_DISMISSED_KEY, '1')
    } catch (error) {
      log.warn('the banner will come again', { error })
    }
  }

  end() {
    this.#loading.cancel()
  }
}
