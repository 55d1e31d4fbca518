import { runInAction } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { parseJson } from '../../../core/parseJson'
import { storage } from '../../../native/files/storage'
import { photoPicker } from '../../../native/pictures/photoPicker'
import { isAndroid } from '../../../native/platform'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { CHAT_PHOTO_OPTIONS } from '../../../services/chat/chatPhotoMessage'
import { toastError } from '../../../services/Toast'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { PhotoTurn } from '../turn/PhotoTurn'
import type { TextReply } from '../turn/TextReply'
import type { TextTurn } from '../turn/TextTurn'
import type { Composer } from './Composer'

const log = createLog('AppBreak')

const KEY = 'chat_photo_break'

/** What somebody was writing, and to whom. */
interface Draft extends Pick<Composer, 'isKept' | 'isLeft' | 'showInputBar'> {
  text: string
  roleId: Id
  /** Of whoever wrote it, also after their session has ended. Empty for a guest. */
  userId: string
  /** Texts that the server may have. */
  inDoubt?: readonly TextReply[]
  /** A photo for them may be waiting. Older apps kept nothing else, and didn't say so. */
  isPicking?: boolean
}

/** What this part may ask of the home store. */
interface AppBreakHost {
  readonly model: ChatScreenModel
  readonly composer: Pick<
    Composer,
    | 'inputText'
    | 'isKept'
    | 'isLeft'
    | 'showInputBar'
    | 'setInputText'
    | 'prependToDraft'
    | 'sessionEnded'
    | 'openInputBar'
  >
  readonly turn: Pick<TextTurn, 'unconfirmed' | 'askAbout' | 'returnUnheard'>
  readonly photoTurn: Pick<PhotoTurn, 'uploadSelectedChatPhoto'>
}

/**
 * A phone may end an app that people have left (process death); an Android with little memory does so even while its
 * camera is open. The next start goes on where somebody was: with what they were writing, and with their photo.
 */
export class AppBreak {
  readonly #chat: AppBreakHost
  #isPicking = false
  /** What an earlier run has kept has found its place. */
  #hasGoneOn = false

  constructor(chat: AppBreakHost) {
    this.#chat = chat
  }

  /** @param pick opens the camera or the album, and resolves when the app is back */
  async during<Picked>(pick: () => Promise<Picked>): Promise<Picked> {
    if (!isAndroid) return pick()
    this.#isPicking = true
    await this.keep()
    try {
      return await pick()
    } finally {
      this.#isPicking = false
      await this.resume()
    }
  }

  /** The phone may end the app from here on. */
  async keep(): Promise<void> {
    if (!this.#hasGoneOn) return
    const { composer, model, turn } = this.#chat
    const { isKept, isLeft, showInputBar, inputText } = composer
    const { words, inDoubt } = turn.unconfirmed()
    const text = [words, inputText].filter(Boolean).join('\n')
    if (!text && !inDoubt.length && !this.#isPicking) return this.resume()
    const draft: Draft = {
      text,
      inDoubt,
      isKept: isKept || words !== '',
      isLeft,
      showInputBar,
      roleId: model.currentRoleId,
      userId: isLeft ? UserCenter.writerId() : UserCenter.userId(),
      isPicking: this.#isPicking,
    }
    await storage
      .setItem(KEY, JSON.stringify(draft))
      .catch(error => log.warn('the draft is not kept', { error }))
  }

  /** It hasn't. */
  async resume(): Promise<void> {
    if (!this.#hasGoneOn) return
    await storage.removeItem(KEY).catch(error => log.warn('the draft is not forgotten', { error }))
  }

  /** The app has started, and a role is there. */
  async goOn(): Promise<void> {
    const { composer, photoTurn, model, turn } = this.#chat
    const draft = parseJson(await storage.getItem(KEY)) as Draft | undefined
    this.#hasGoneOn = true
    if (!draft) return
    await storage.removeItem(KEY)
    // It was for this role alone: whoever has turned to another one gets no old photo there.
    const { isPicking = true } = draft
    const photo = isPicking
      ? await photoPicker.takeWaiting('chat', CHAT_PHOTO_OPTIONS).catch(toastError)
      : undefined
    const { userId, inDoubt = [] } = draft
    if (userId ? userId !== UserCenter.writerId() : UserCenter.isLogin()) return
    const hasSessionEnded = userId !== '' && UserCenter.isNotLogin()
    const isSameRole = sameId(draft.roleId, model.currentRoleId)
    runInAction(() => {
      if (draft.isKept) composer.prependToDraft(draft.text)
      else if ((isSameRole || hasSessionEnded) && !composer.inputText) composer.setInputText(draft.text)
      turn.askAbout(inDoubt)
      // Only their writer's session could be asked about them.
      if (hasSessionEnded) turn.returnUnheard()
      if (draft.isLeft || hasSessionEnded) composer.sessionEnded()
      if (isSameRole && (photo || draft.showInputBar)) composer.openInputBar()
    })
    AppRestart.keepAnew()
    // Without words beside it nothing tells whose photo it is.
    const isTheirs = !hasSessionEnded || composer.isLeft
    if (photo && isSameRole && isTheirs) await photoTurn.uploadSelectedChatPhoto(photo)
  }
}
