import { percentDecoded } from '../../services/requests/UrlParamUtil'

interface Link {
  address: string
  /** The web page for phones without an app for the address. */
  page?: string
}

/** Files and records of the phone. Web views don't follow plain links to them. */
const PRIVATE = /^(content|file)\b/i

/**
 * Reads a link to another app. On Android many have a form that only browsers understand:
 * `intent://pay#Intent;scheme=shop;S.browser_fallback_url=https%3A%2F%2Fshop.example;end` stands for `shop://pay`.
 */
export function readLink(link: string): Link {
  const [, rest = '', details = ''] = link.match(/^intent:(.*)#Intent;(.*)$/) ?? []
  const detail = (name: string) => details.match(`(?:^|;)${name}=([^;]+)`)?.[1]
  const scheme = detail('scheme')
  const isOpen = scheme && !PRIVATE.test(scheme)
  const page = percentDecoded(detail('S.browser_fallback_url') ?? '')
  return { address: isOpen ? `${scheme}:${rest}` : link, page: /^https?:/.test(page) ? page : undefined }
}
