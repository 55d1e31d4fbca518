import { androidVersion, isAndroid } from '../../phone/address'
import { download } from '../../phone/download'
import { moduleFailure } from '../../phone/moduleFailure'
import { permissions } from '../permissions'

/**
 * Downloads the file: the browser's downloads stand for the gallery. Android before 10 requires a permission for this.
 */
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
