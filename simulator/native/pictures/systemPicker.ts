import type { HandedFile, SystemPicker } from '../../../src/native/pictures/systemPicker'
import { address, androidVersion, isAndroid } from '../../phone/address'
import { moduleFailure } from '../../phone/moduleFailure'
import { chooseFile } from '../chooseFile'
import { files } from '../files/files'
import { uuid } from '../host/uuid'
import { permissions } from '../permissions'
import { decoded } from './decoded'

/** `?os=android&memory=little`: Android kills the app while the camera or gallery is open. */
const hasLittleMemory = isAndroid && address.get('memory') === 'little'
/** Tells which file was picked while the app was killed. */
const WAITING = `${files.caches}/ImagePicker/waiting`

/** File name extension of photos. On iOS it is "heic", although the content is what the browser provides. */
const PHOTO = isAndroid ? 'jpeg' : 'heic'

async function handOver(file: File): Promise<HandedFile> {
  const [kind, format] = file.type.split('/')
  const uri = `file://${files.caches}/ImagePicker/${uuid()}.${format === 'jpeg' ? PHOTO : format}`
  await files.write(uri, new Uint8Array(await file.arrayBuffer()))
  if (kind === 'video') return { uri, width: 0, height: 0 }
  const { naturalWidth: width, naturalHeight: height } = await decoded(uri)
  return { uri, width, height }
}

async function choose(accept: string, capture?: string) {
  const file = await chooseFile(accept, capture)
  const handed = file && (await handOver(file))
  if (!handed || !hasLittleMemory) return handed
  await files.write(WAITING, JSON.stringify(handed))
  location.reload()
  return new Promise<undefined>(() => {})
}

/** Android 9 and older also ask for the permission to store photos. */
async function openCamera() {
  const isGuarded = isAndroid && androidVersion < 29
  if (isGuarded && (await permissions.request('savePhotos')) !== 'granted')
    throw moduleFailure('ExponentImagePicker', 'launchCameraAsync', 'User rejected permissions')
  return choose('image/*', 'environment')
}

export const systemPicker: SystemPicker = {
  openCamera,
  openLibrary: () => choose('image/*'),
  openVideos: () => choose('video/*'),
  async takeWaiting() {
    if (!hasLittleMemory || !(await files.stat(WAITING))) return
    const handed = JSON.parse(await files.readText(WAITING)) as HandedFile
    await files.remove(WAITING)
    return handed
  },
}
