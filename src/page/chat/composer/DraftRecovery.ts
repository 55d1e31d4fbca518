import { runInAction } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { storage } from '../../../native/files/storage'
import { storedJson } from '../../../native/files/storedJson'
import type { PictureFile } from '../../../native/pictures/jpegCopy'
import { photoPicker } from '../../../native/pictures/photoPicker'
import { isAndroid } from '../../../native/platform'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { CHAT_PHOTO_OPTIONS } from '../../../services/chat/chatPhotoMessage'
import { toastError } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'
import type { TextReply } from '../turn/TextReply'
import type { Composer } from './Composer'
import { type Draft, storeDraft } from './waitingDrafts'

const log = createLog('DraftRecovery')

const KEY = 'chat_photo_break'

/** An unsent draft, and the role it was written to. */
interface StoredDraft
  extends Draft,
    Pick<Composer, 'survivesRoleSwitch' | 'isFromEndedSession' | 'showInputBar'> {
  roleId: Id
  /** The draft's author, also after their session has expired. Empty for a guest. */
  userId: string
  /** Messages that were sent, but not confirmed by the server. */
  inDoubt: readonly TextReply[]
  /** Camera or album were open, so a photo may be waiting. */
  isPicking: boolean
}

/**
 * Restores the draft after the system has ended the app in the background (process death). Android with little memory
 * does so even while the app's camera is open, so a photo taken there is restored, too.
 */
export class DraftRecovery {
  readonly #chat
  #isPicking = false
  /** The previous run's draft has been restored. Until then it must not be overwritten. */
  isRestored = false

  constructor(chat: Pick<ChatVM, 'model' | 'composer' | 'layout' | 'photoTurn' | 'draftRoleId' | 'turn'>) {
    this.#chat = chat
  }

  /** @param pick opens the camera or the album, and resolves when the app is back */
  async persistWhile<Picked>(pick: () => Promise<Picked>): Promise<Picked> {
    if (!isAndroid) return pick()
    this.#isPicking = true
    await this.persist()
    try {
      return await pick()
    } finally {
      this.#isPicking = false
      await this.resume()
    }
  }

  /** Stores the draft: the system may end the app from here on. */
  async persist(): Promise<void> {
    if (!this.isRestored) return
    const { composer, photoTurn, draftRoleId, turn } = this.#chat
    const { survivesRoleSwitch, isFromEndedSession, showInputBar, inputText } = composer
    const photo = photoTurn.draft
    const { words, inDoubt } = turn.unconfirmed()
    const text = [words, inputText].filter(Boolean).join('\n')
    if (!text && !photo && !inDoubt.length && !this.#isPicking) return this.resume()
    const draft: StoredDraft = {
      text,
      photo,
      inDoubt,
      survivesRoleSwitch: survivesRoleSwitch || words !== '',
      isFromEndedSession,
      showInputBar,
      roleId: draftRoleId,
      userId: isFromEndedSession ? UserCenter.dataOwnerId() : UserCenter.userId(),
      isPicking: this.#isPicking,
    }
    await storage
      .setItem(KEY, JSON.stringify(draft))
      .catch(error => log.warn('the draft is not kept', { error }))
  }

  /** Deletes the stored draft: the app is active again. */
  async resume(): Promise<void> {
    if (!this.isRestored) return
    await storage.removeItem(KEY).catch(error => log.warn('the draft is not forgotten', { error }))
  }

  /**
   * Restores the draft of the previous run. Called once a role is active. Deletes the stored copy last: the system may
   * end the app again while a photo is fetched.
   */
  async restoreDraft(): Promise<void> {
    const { composer, model } = this.#chat
    const draft = (await storedJson(KEY)) as StoredDraft | null
    // Always fetched, so that the photo can't turn up later.
    const taken = draft?.isPicking
      ? await photoPicker.takeWaiting('chat', CHAT_PHOTO_OPTIONS).catch(error => void toastError(error))
      : undefined
    this.isRestored = true
    runInAction(() => {
      if (draft) this.#restore(draft, taken)
      // Last, because it may have to go on waiting.
      if (model.currentRoleId) composer.resumeDraft(model.currentRoleId)
    })
    if (draft) await this.resume()
    AppRestart.updatePersisted()
  }

  #restore(draft: StoredDraft, taken: PictureFile | undefined) {
    const { composer, photoTurn, layout, model, turn } = this.#chat
    const { text, roleId, userId } = draft
    const photo = taken ? { selected: taken, uploaded: null } : draft.photo
    // A guest's draft belongs to whoever has signed in since.
    if (userId && userId !== UserCenter.dataOwnerId()) return
    const hasSessionEnded = userId !== '' && UserCenter.isNotLogin()
    const isSameRole = sameId(roleId, model.currentRoleId)
    const isShown = draft.survivesRoleSwitch || isSameRole || hasSessionEnded
    if (draft.survivesRoleSwitch) composer.prependToDraft(text)
    else if (isShown) composer.setInputText([text, composer.inputText].filter(Boolean).join('\n'))
    else storeDraft(roleId, { text, photo })
    if (photo && isShown) photoTurn.restorePhoto(photo)
    turn.askAbout(draft.inDoubt)
    // Only the author's session could ask the server about these messages.
    if (hasSessionEnded) turn.returnUnanswered()
    if (draft.isFromEndedSession || hasSessionEnded) composer.sessionEnded()
    // After an expired session a photo is kept only beside a text, which tells whose it is.
    if (hasSessionEnded && !composer.isFromEndedSession) photoTurn.clearChatPhoto()
    if (!isSameRole || !(taken || draft.showInputBar)) return
    // Hidden at each start; the composer needs them when it closes.
    layout.setControlsVisible(true)
    composer.openInputBar()
  }
}
