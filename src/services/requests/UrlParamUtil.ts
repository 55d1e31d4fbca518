type UrlParams = Record<string, string>

/** A text without its percent escapes. What is none stays as it is: a bare "%" in a link is a "%". */
export const percentDecoded = (text: string): string =>
  text.replace(/(?:%[\da-f]{2})+/gi, escapes => {
    try {
      return decodeURIComponent(escapes)
    } catch {
      return escapes
    }
  })

/** Undoes `%41` and `%u4F60`, the old way of writing characters. */
const unescaped = (text: string): string =>
  text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, unit, byte) =>
    String.fromCharCode(Number.parseInt(unit ?? byte, 16)),
  )

/**
 * The parameters of an address; the last one of a name counts. An address inside a parameter may have a query of its
 * own, encoded or not: from the second "?" on all belongs to that parameter.
 */
export function paramURI(url: string, decode = true): UrlParams {
  const whole = decode ? percentDecoded(url) : url
  const start = whole.indexOf('?')
  if (start < 0) return {}
  const query = whole.slice(start + 1)
  const second = query.indexOf('?', 1)
  const inner = second < 0 ? '' : query.slice(second)
  const pairs = query.slice(0, query.length - inner.length).split('&')
  const params: [string, string][] = pairs.map((pair, index) => {
    const [name = '', ...value] = pair.split('=')
    return [name, unescaped(value.join('=')) + (index === pairs.length - 1 ? inner : '')]
  })
  return Object.fromEntries(params.filter(([name]) => name))
}

/** The same with further fields, which win over parameters of their name. */
export const combineParams = <Extra extends object>(url: string, extra: Extra): UrlParams & Extra => ({
  ...paramURI(url),
  ...extra,
})
