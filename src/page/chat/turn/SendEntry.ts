import { makeAutoObservable, runInAction } from 'mobx'
import { sameId } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toast, toastError } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'
import type { SendOptions } from './TextDelivery'
import { checkChatToken } from './tokenExpiryCheck'

/** Entry point of everything that the user sends: validates it, then passes it on. */
export class SendEntry {
  readonly #chat
  /** A message is being checked or sent; others are refused meanwhile. */
  isCheckingContentModeration = false
  isSendingSuggestion = false

  constructor(
    chat: Pick<
      ChatVM,
      'model' | 'composer' | 'device' | 'funnel' | 'openLogin' | 'photoTurn' | 'roles' | 'trial' | 'turn'
    >,
  ) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Resolves with whether the message was sent. Otherwise its text stays in the input, or on screen with a retry. */
  async onSendMessage(text = this.#chat.composer.inputText, options: SendOptions = {}): Promise<boolean> {
    const { trial, turn, photoTurn, composer, openLogin, funnel } = this.#chat
    const { preserveDraft = false } = options
    const words = text.trim()
    const photo = preserveDraft ? null : photoTurn.selectedChatPhoto
    // Not for a photo that is still uploading: pressing "send" does nothing then, so the text hasn't failed.
    if (!preserveDraft && (words || photoTurn.isReady)) composer.keepText()
    if (this.isCheckingContentModeration || options.canSend?.() === false) return false
    if (photo ? !photoTurn.isReady : !words) {
      if (photo && photoTurn.chatPhotoFailed) toast(t('chat.text.photo_upload_failed'))
      return false
    }

    funnel.sendAttempted()
    if (trial.isOver) {
      openLogin('trial_limit')
      return false
    }
    this.isCheckingContentModeration = true
    this.isSendingSuggestion = preserveDraft
    if (!preserveDraft) composer.beginSending()
    try {
      if (!(await this.#isAllowed(words))) return false
      // The photo was removed or exchanged during the check.
      if (photo) return photoTurn.selectedChatPhoto === photo && (await photoTurn.send(words, turn.sendPhoto))
      if (!preserveDraft) composer.removeSent()
      return await turn.sendDeviceText(words, options)
    } catch (error) {
      toastError(error)
      return false
    } finally {
      runInAction(() => {
        this.isCheckingContentModeration = false
        this.isSendingSuggestion = false
      })
    }
  }

  /** Sends a suggested reply; the draft stays in the input. */
  onSendSuggestion(text: string): Promise<boolean> {
    return this.onSendMessage(text, { preserveDraft: true })
  }

  /**
   * Also false if the role or the user changed during the checks: the text was meant for the previous one. The same
   * goes for a text that was written while there was no role.
   */
  async #isAllowed(words: string): Promise<boolean> {
    const { model, roles } = this.#chat
    const role = model.currentRoleId
    const isSameUser = UserCenter.sameUserCheck()
    // Both at once: on a slow line each takes seconds.
    const moderation = words ? this.checkContentModeration(words) : Promise.resolve(true)
    // After a failed session check, whose reason the user has read, nobody awaits it.
    moderation.catch(() => {})
    if (!(await checkChatToken()) || !(await moderation)) return false
    await roles.switching.untilConfirmed()
    return role !== '' && sameId(model.currentRoleId, role) && isSameUser()
  }

  /** Speech isn't sent by `onSendMessage`, but blocks other messages in the same way. */
  setChecking(isChecking: boolean) {
    this.isCheckingContentModeration = isChecking
  }

  async checkContentModeration(text: string): Promise<boolean> {
    const { data } = await ApiClient.query<{ safe?: boolean }>(
      '/api/scc/biz/chain/checkVisitorContentModeration',
      { userId: this.#chat.device.getUserId(), text, params_encrypt: true },
    )
    if (data?.safe === true) return true
    toastError('消息中包含敏感信息，请修改后重试')
    return false
  }
}
