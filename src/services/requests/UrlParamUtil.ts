type UrlParams = Record<string, string>

/** Decodes percent escapes. Invalid ones stay as they are, such as a bare "%" in a link. */
export const percentDecoded = (text: string): string =>
  text.replace(/(?:%[\da-f]{2})+/gi, escapes => {
    try {
      return decodeURIComponent(escapes)
    } catch {
      return escapes
    }
  })

/** Decodes `%41` and `%u4F60`, the output of JavaScript's old `escape`. */
const unescaped = (text: string): string =>
  text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, unit, byte) =>
    String.fromCharCode(Number.parseInt(unit ?? byte, 16)),
  )

/**
 * Returns the parameters of an address; the last one of each name wins. A parameter may itself be an address with a
 * query, encoded or not: everything from the second "?" on belongs to it.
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

/** Like `paramURI`, with extra fields that replace parameters of the same name. */
export const combineParams = <Extra extends object>(url: string, extra: Extra): UrlParams & Extra => ({
  ...paramURI(url),
  ...extra,
})
