import { reaction } from 'mobx'
import { useEffect } from 'react'
import { tellMissing } from '../../../navigation/Router'
import type { HomeScreen } from '../screen/HomeScreen'

/** Sheets that the store can open and this version doesn't have: as with screens, a word says so. */
export function MissingSheets({ home: { model, chat } }: { home: HomeScreen }) {
  useEffect(() => {
    const close = () => {
      if (model.showSelfieModal) return chat.creations.closeSelfieModal
      if (model.showDeviceSelector) return chat.devices.closeDeviceSelector
      if (model.showScanModal) return chat.devices.closeScanModal
      if (model.activeChatPhotoModal) return chat.photoPill.closeChatPhotoModal
    }
    return reaction(close, close => {
      if (!close) return
      close()
      tellMissing()
    })
  }, [model, chat])
  return null
}
