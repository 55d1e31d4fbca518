import type { HandedPicture, SystemPicker } from '../../../src/native/pictures/systemPicker'
import { address, isAndroid } from '../../phone/address'
import { chooseFile } from '../chooseFile'
import { files } from '../files/files'
import { uuid } from '../host/uuid'
import { decoded } from './decoded'

/** `?os=android&memory=little`: Android kills the app while the camera or gallery is open. */
const hasLittleMemory = isAndroid && address.get('memory') === 'little'
/** The picture that was taken while the app was killed. */
const WAITING = `${files.caches}/ImagePicker/waiting`

/** File name extension of photos. On iOS it is "heic", although the content is what the browser provides. */
const PHOTO = isAndroid ? 'jpeg' : 'heic'

async function handOver(data: Uint8Array, type: string): Promise<HandedPicture> {
  const kind = type.replace('image/', '')
  const uri = `file://${files.caches}/ImagePicker/${uuid()}.${kind === 'jpeg' ? PHOTO : kind}`
  await files.write(uri, data)
  const { naturalWidth: width, naturalHeight: height } = await decoded(uri)
  return { uri, width, height }
}

async function choose(capture?: string) {
  const file = await chooseFile('image/*', capture)
  if (!file) return
  const data = new Uint8Array(await file.arrayBuffer())
  if (!hasLittleMemory) return handOver(data, file.type)
  await files.write(WAITING, data)
  location.reload()
  return new Promise<undefined>(() => {})
}

export const systemPicker: SystemPicker = {
  openCamera: () => choose('environment'),
  openLibrary: () => choose(),
  async takeWaiting() {
    if (!hasLittleMemory || !(await files.stat(WAITING))) return
    const data = await files.read(WAITING)
    await files.remove(WAITING)
    return handOver(data, 'image/jpeg')
  },
}
