/** SVG pictures begin with "<", too. */
const WEB_PAGE = /^\s*<(!doctype\s+html|html|head|title|script)\b/i

/** Bytes that tell a web page from other files. */
export const BEGINNING = 256

/**
 * True if the text begins like a web page. A Wi-Fi's sign-in and a company's proxy answer any request with one, and call
 * it a success.
 */
export const isWebPage = (text: string): boolean => WEB_PAGE.test(text)

/** Throws if a downloaded file begins like a web page. */
export function refuseWebPage(beginning: Uint8Array): void {
  if (isWebPage(new TextDecoder().decode(beginning))) throw new Error('A web page came in place of the file')
}
