import type * as Phone from '../../../src/native/media/pickSound'
import { isAndroid } from '../../phone/address'
import { chooseFile } from '../chooseFile'
import { files } from '../files/files'

export const pickSound: typeof Phone.pickSound = async () => {
  const file = await chooseFile('audio/*,.mp3,.wav,.m4a')
  if (!file) return
  const number = `audio:${1_000_000_000 + file.size}`
  // iOS gives the app a copy of the file, Android an address without the file's name.
  const lent = isAndroid
    ? {
        uri: `content://com.android.providers.media.documents/document/${encodeURIComponent(number)}`,
        name: number,
      }
    : { uri: `${files.caches}/picked/${file.name}`, name: file.name }
  await files.write(lent.uri, new Uint8Array(await file.arrayBuffer()))
  return { ...lent, size: file.size, type: file.type }
}
