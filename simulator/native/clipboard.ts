import type { clipboard as Phone } from '../../src/native/clipboard'

/** Copies without moving the focus, so that the keyboard stays open. */
function copy(text: string) {
  const take = (event: ClipboardEvent) => {
    event.clipboardData?.setData('text/plain', text)
    event.preventDefault()
  }
  document.addEventListener('copy', take)
  document.execCommand('copy')
  document.removeEventListener('copy', take)
}

export const clipboard: typeof Phone = {
  // Some browsers refuse access to the clipboard, or ask for permission first.
  setText: async text => navigator.clipboard?.writeText(text).catch(() => copy(text)) ?? copy(text),
}
