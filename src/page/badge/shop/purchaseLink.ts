const ADDRESS = /^https?:\/\/[^\s/?#@\\]+([/?#][^\s\\]*)?$/i
/** Matches a link that leads back to the page that opens it. */
const ITSELF = /[?&#]pageName=TolviHardwareBuyPage(?=[&#]|$)/i

/** Returns the configured address of the shop, or an empty text if it is invalid. */
export function purchaseLink(value: unknown): string {
  const link = typeof value === 'string' ? value.trim() : ''
  if (!ADDRESS.test(link)) return ''
  try {
    return ITSELF.test(decodeURIComponent(link)) ? '' : link
  } catch {
    return ''
  }
}
