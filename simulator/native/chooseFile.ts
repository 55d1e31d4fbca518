import { isAndroid } from '../phone/address'
import { whileAsked } from '../react-native/AppState'

/** The browser's file dialog. On a real phone it offers the camera too, and opens it at once with `capture`. */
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
  // An iPhone's app shows them itself.
  return isAndroid ? whileAsked(choice) : choice
}
