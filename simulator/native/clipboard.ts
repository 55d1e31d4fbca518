import type { clipboard as Phone } from '../../src/native/clipboard'

export const clipboard: typeof Phone = {
  // A browser gives the clipboard to pages that it trusts; elsewhere the old way still works.
  async setText(text) {
    if (navigator.clipboard) return navigator.clipboard.writeText(text)
    const field = document.createElement('textarea')
    field.value = text
    document.body.append(field)
    field.select()
    document.execCommand('copy')
    field.remove()
  },
}
