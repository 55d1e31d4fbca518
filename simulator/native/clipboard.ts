import type { clipboard as Phone } from '../../src/native/clipboard'

/** As the copy key does it: no field loses the focus, and the keyboard stays. */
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
  // Some browsers give the clipboard to no page, or ask first.
  setText: async text => navigator.clipboard?.writeText(text).catch(() => copy(text)) ?? copy(text),
}
