import { makeAutoObservable, runInAction, when } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { storage } from '../../../native/files/storage'
import { isIOS } from '../../../native/platform'
import { UserCenter } from '../../../services/account/UserCenter'
import { PushService } from '../../../services/PushService'
import { requireCharacterDetail } from '../../../services/roles/CharacterDetail'
import type { ChatVM } from '../ChatVM'

const log = createLog('PushPrompt')

const LAST_SHOWN = 'lastPushPermissionModalDate'

const today = () => new Date().toDateString()

/** The role asks once a day for permission to send notifications. */
export class PushPrompt {
  readonly #chat
  readonly #asking = new LatestTask()
  /** The user was sent to the system's settings. */
  #awaitsSettings = false
  /** The role whose words are shown. */
  #asker: Id | undefined
  #stopWaiting = () => {}
  showPushPermissionModal = false
  showPushRejectAlert = false
  showPushAcceptAlert = false
  /** The role's own words; empty if it has none. */
  pushAskTitle = ''
  pushAskContent = ''

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'isSceneFree' | 'round'>) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** The user has sent something, the reply is complete, and nothing covers the scene. */
  get #isGoodMoment() {
    const { hasUserSpoken, ttsReplyEnded } = this.#chat.round
    return hasUserSpoken && ttsReplyEnded && this.#chat.isSceneFree
  }

  /** Called for each new scene. */
  async checkAndShowPushPermissionOnStoryboard(): Promise<void> {
    const { model } = this.#chat
    const { currentRole, isLoggedIn } = model
    if (!sameId(this.#asker, model.currentRoleId)) this.onClosePushPermissionModal()
    if (!isLoggedIn || !currentRole?.characterNo) return
    try {
      const status = await PushService.checkPermissionStatus()
      if (status === 'granted') return await this.registerPushAndUpdateToken()
      if (status !== 'denied' && status !== 'blocked') return
      if ((await storage.getItem(LAST_SHOWN)) === today()) return
      const { characterNo, roleId } = currentRole
      // The words belong to this role, so another role cancels the question.
      const isThere = () => model.isLoggedIn && sameId(model.currentRoleId, roleId)
      await this.#asking.run(
        (_signal, wait) => wait(this.#ownWords(characterNo)),
        words => {
          this.#stopWaiting()
          this.#stopWaiting = when(
            () => isThere() && this.#isGoodMoment,
            () => this.#ask(roleId, words),
          )
        },
        isThere,
      )
    } catch (error) {
      log.warn('the role did not ask for notifications', { error })
    }
  }

  #ask(roleId: Id, { title, content }: { title: string; content: string }) {
    // The question of a newer scene would follow this one at once.
    this.end()
    runInAction(() => {
      this.#asker = roleId
      this.pushAskTitle = title
      this.pushAskContent = content
      this.showPushPermissionModal = true
    })
    background(storage.setItem(LAST_SHOWN, today()), 'remember that the role asked')
  }

  async #ownWords(characterNo: string) {
    if (!this.#chat.device.toySn) return { title: '', content: '' }
    const { pushAskTitle, pushAskContent } = await requireCharacterDetail(characterNo, { app: 750 })
    return { title: pushAskTitle ?? '', content: pushAskContent ?? '' }
  }

  end() {
    this.#asking.cancel()
    this.#stopWaiting()
  }

  onClosePushPermissionModal() {
    this.showPushPermissionModal = false
  }

  async onConfirmPushPermissionModal(): Promise<void> {
    this.onClosePushPermissionModal()
    const { granted, shouldPromptSettings, status } = await PushService.requestPushPermissionDetailed()
    log.info('asked for notifications', { status })
    const isRefused = isIOS && (status === 'denied' || status === 'blocked')
    if (granted) await this.#accepted()
    else if (shouldPromptSettings || isRefused) runInAction(() => (this.showPushRejectAlert = true))
  }

  onPushRejectAlertClose() {
    this.showPushRejectAlert = false
  }

  onPushRejectAlertConfirm() {
    this.onPushRejectAlertClose()
    this.#awaitsSettings = true
    PushService.openSettings()
  }

  onPushAcceptAlertClose() {
    this.showPushAcceptAlert = false
  }

  async #accepted() {
    this.#awaitsSettings = false
    runInAction(() => (this.showPushAcceptAlert = true))
    await this.registerPushAndUpdateToken()
  }

  /** Checks whether the user has allowed notifications in the system's settings. */
  async foreground(): Promise<void> {
    if (!this.#awaitsSettings) return
    this.#awaitsSettings = false
    if ((await PushService.checkPermissionStatus()) === 'granted') await this.#accepted()
  }

  /** Registers this phone's notifications for the current user. */
  async registerPushAndUpdateToken(): Promise<void> {
    if (UserCenter.isNotLogin() || (await PushService.checkPermissionStatus()) !== 'granted') return
    await PushService.notifyUserAccountToken(true)
  }
}
