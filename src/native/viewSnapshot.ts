import type { ComponentRef } from 'react'
import { findNodeHandle, NativeModules, type View } from 'react-native'
import { files } from './files'
import { isAndroid } from './platform'

/** A view on the screen, as its `ref` gives it. */
export type ShownView = ComponentRef<typeof View>

/**
 * Puts a picture of a view into the phone's gallery. An older host can't: the failure's words are for people, as
 * `toastError` shows them.
 */
export async function saveView2Image(view: ShownView): Promise<void> {
  const save = NativeModules.CommonRNModule?.saveView2Image
  if (!save) throw new Error('App版本过低,请升级')
  const tag = findNodeHandle(view)
  if (isAndroid) await save(tag, `file://${files.caches}/${Date.now()}.png`)
  else await save(tag)
}
