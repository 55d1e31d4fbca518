import { reaction } from 'mobx'
import { useEffect } from 'react'
import { Scope } from '../../../core/Scope'
import { tellMissing } from '../../../navigation/Router'
import type { HomeScreen } from '../screen/HomeScreen'

/** The composer left for the photo, and comes back only when its keyboard has gone. */
const KEYBOARD_LEAVES = 400

/** Sheets that the store can open and this version doesn't have: as with screens, a word says so. */
export function MissingSheets({ home: { model, chat } }: { home: HomeScreen }) {
  useEffect(() => {
    const life = new Scope()
    const { creations, photoPill } = chat
    const tell = (isOpen: () => boolean, close: () => void, stays = 0) =>
      life.own(
        reaction(isOpen, isOpen => {
          if (!isOpen) return
          tellMissing()
          life.after(stays, close)
        }),
      )
    tell(() => model.creations.showSelfieModal, creations.closeSelfieModal)
    tell(() => model.activeChatPhotoModal !== null, photoPill.closeChatPhotoModal, KEYBOARD_LEAVES)
    return life.end
  }, [model, chat])
  return null
}
