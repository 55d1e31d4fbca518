import { isAndroid } from '../phone/address'
import { whileAsked } from '../react-native/AppState'

let closings = 0
/** An iPhone's picker closes when a modal opens, and its promise never settles. */
export const closePicker = () => {
  if (!isAndroid) closings++
}

/**
 * Opens the browser's file dialog. On a real phone this offers the camera, too, or opens it directly with `capture`.
 */
export function chooseFile(accept: string, capture?: string): Promise<File | undefined> {
  const field = document.createElement('input')
  field.type = 'file'
  field.accept = accept
  if (capture) field.setAttribute('capture', capture)
  const before = closings
  const choice = new Promise<File | undefined>(resolve => {
    field.onchange = () => closings === before && resolve(field.files?.[0])
    field.oncancel = () => closings === before && resolve(undefined)
    field.click()
  })
  // On iOS the picker is part of the app, which stays active.
  return isAndroid ? whileAsked(choice) : choice
}
