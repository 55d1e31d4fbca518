import { runInAction } from 'mobx'
import { background } from '../../../../core/background'
import { type Id, sameId } from '../../../../core/ids'
import { createLog } from '../../../../core/log'
import { parseJson } from '../../../../core/parseJson'
import { storage } from '../../../../native/files/storage'
import { photoPicker } from '../../../../native/pictures/photoPicker'
import { isAndroid } from '../../../../native/platform'
import { UserCenter } from '../../../../services/account/UserCenter'
import { CHAT_PHOTO_OPTIONS } from '../../../../services/chat/chatPhotoMessage'
import { toastError } from '../../../../services/Toast'
import type { ChatScreenModel } from '../../ChatScreenModel'
import type { PhotoTurn } from '../../turn/PhotoTurn'
import type { Composer } from '../Composer'

const log = createLog('PhotoBreak')

const KEY = 'chat_photo_break'

/** What somebody was writing, and to whom. */
interface Draft {
  text: string
  roleId: Id
  /** Empty for a guest. */
  userId: string
}

/** What this part may ask of the home store. */
interface PhotoBreakHost {
  readonly model: ChatScreenModel
  readonly composer: Pick<Composer, 'inputText' | 'setInputText' | 'openInputBar'>
  readonly photoTurn: Pick<PhotoTurn, 'uploadSelectedChatPhoto'>
}

/**
 * An Android with little memory ends the app while its camera is open (process death). The next start goes on where
 * somebody was: with what they were writing, and with their photo.
 */
export class PhotoBreak {
  readonly #chat: PhotoBreakHost

  constructor(chat: PhotoBreakHost) {
    this.#chat = chat
  }

  /** @param pick opens the camera or the album, and resolves when the app is back */
  async during<Picked>(pick: () => Promise<Picked>): Promise<Picked> {
    if (!isAndroid) return pick()
    const { composer, model } = this.#chat
    const draft: Draft = {
      text: composer.inputText,
      roleId: model.currentRoleId,
      userId: UserCenter.userId(),
    }
    await storage
      .setItem(KEY, JSON.stringify(draft))
      .catch(error => log.warn('the draft is not kept', { error }))
    try {
      return await pick()
    } finally {
      background(storage.removeItem(KEY), 'forget the draft under the camera')
    }
  }

  /** The app has started, and a role is there. */
  async goOn(): Promise<void> {
    const { composer, photoTurn, model } = this.#chat
    const draft = parseJson(await storage.getItem(KEY)) as Draft | undefined
    if (!draft) return
    await storage.removeItem(KEY)
    // It was for this role alone: whoever has turned to another one gets no old photo there.
    const photo = await photoPicker.takeWaiting('chat', CHAT_PHOTO_OPTIONS).catch(toastError)
    if (!sameId(draft.roleId, model.currentRoleId) || draft.userId !== UserCenter.userId()) return
    if (!photo && !draft.text) return
    runInAction(() => {
      if (!composer.inputText) composer.setInputText(draft.text)
      composer.openInputBar()
    })
    if (photo) await photoTurn.uploadSelectedChatPhoto(photo)
  }
}
