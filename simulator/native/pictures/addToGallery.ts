import { androidVersion, isAndroid } from '../../phone/address'
import { download } from '../../phone/download'
import { moduleFailure } from '../../phone/moduleFailure'
import { permissions } from '../permissions'

/** The browser's downloads are the phone's gallery. The oldest Androids let only those add to it who may. */
export async function addToGallery(address: string, name: string) {
  const isGuarded = isAndroid && androidVersion < 29
  if (isGuarded && (await permissions.check('savePhotos')) !== 'granted')
    throw moduleFailure(
      'CommonRNModule',
      'save',
      `java.io.FileNotFoundException: ${name} (Permission denied)`,
    )
  download(address, name)
}
