import { openIfStillThere } from '../../../components/openAfter'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import type { PictureFile } from '../../../native/pictures/jpegCopy'
import type { PhotoOptions } from '../../../native/pictures/photoPicker'
import { type PictureSource, pickPicture } from '../../../services/pickers/pickPicture'
import type { Overlays } from './Overlays'

/**
 * Lets the user take or choose a picture. `then` runs only if there is one, and the user hasn't left the screen: photos
 * from the cloud may take minutes.
 */
export function choosePicture(
  overlays: Overlays,
  purpose: string,
  then: (picture: PictureFile) => Promise<unknown>,
  options?: PhotoOptions,
) {
  const from = (source: PictureSource) => () =>
    background(
      openIfStillThere(() => pickPicture(source, purpose, options), then),
      'take a picture',
    )
  overlays.show({
    kind: 'sheet',
    options: [
      { title: t('chat.album.btn.take_photo'), onPress: from('camera') },
      { title: t('roleCreate.actionsheet.pick_album'), onPress: from('album') },
      { title: t('common.title.cancel'), isApart: true },
    ],
  })
}
