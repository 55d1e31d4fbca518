import { isAndroid } from '../phone/address'
import { whileAsked } from '../react-native/AppState'

/**
 * Opens the browser's file dialog. On a real phone this offers the camera, too, or opens it directly with `capture`.
 */
export function chooseFile(accept: string, capture?: string): Promise<File | undefined> {
  const field = document.createElement('input')
  field.type = 'file'
  field.accept = accept
  if (capture) field.setAttribute('capture', capture)
  const choice = new Promise<File | undefined>(resolve => {
    field.onchange = () => resolve(field.files?.[0])
    field.oncancel = () => resolve(undefined)
    field.click()
  })
  // On iOS the picker is part of the app, which stays active.
  return isAndroid ? whileAsked(choice) : choice
}
