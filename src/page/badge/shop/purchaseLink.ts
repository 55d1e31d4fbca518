const ADDRESS = /^https?:\/\/[^\s/?#@\\]+([/?#][^\s\\]*)?$/i
/** A link that leads back to this page would go round in circles. */
const ITSELF = /[?&#]pageName=TolviHardwareBuyPage(?=[&#]|$)/i

/** The configured address of a shop, or an empty text when it is none. */
export function purchaseLink(value: unknown): string {
  const link = typeof value === 'string' ? value.trim() : ''
  if (!ADDRESS.test(link)) return ''
  try {
    return ITSELF.test(decodeURIComponent(link)) ? '' : link
  } catch {
    return ''
  }
}
