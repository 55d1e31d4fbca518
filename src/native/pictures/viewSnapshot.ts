import type { ComponentRef } from 'react'
import { findNodeHandle, NativeModules, type View } from 'react-native'
import { files } from '../files/files'
import { tooOld } from '../host/tooOld'
import { isAndroid } from '../platform'

/** A view on the screen, as its `ref` gives it. */
export type ShownView = ComponentRef<typeof View>

/** Puts a picture of a view into the phone's gallery. */
export async function saveView2Image(view: ShownView): Promise<void> {
  const save = NativeModules.CommonRNModule?.saveView2Image
  if (!save) return tooOld()
  const tag = findNodeHandle(view)
  const isSaved = await (isAndroid ? save(tag, `file://${files.caches}/${Date.now()}.png`) : save(tag))
  if (isSaved === false) throw new Error('The host saved no picture')
}
