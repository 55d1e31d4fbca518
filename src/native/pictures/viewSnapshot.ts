import { NativeModules } from 'react-native'
import { files } from '../files/files'
import { tooOld } from '../host/tooOld'
import { isAndroid } from '../platform'
import { saved } from './saved'

/** Saves a snapshot of a view to the gallery. The host finds the view by its `nativeID`. */
export async function saveView2Image(nativeID: string): Promise<void> {
  const save = NativeModules.CommonRNModule?.saveView2Image
  if (!save) return tooOld()
  return saved(isAndroid ? save(nativeID, `file://${files.shared}/${Date.now()}.png`) : save(nativeID))
}
