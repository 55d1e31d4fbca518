import { AppConfig } from '../config/AppConfig'
import { BaseConfig } from '../config/BaseConfig'

/**
 * Whether a page may open inside the app, where it may learn who is signed in. Only what every browser reads as one plain
 * host name counts: a backslash, an "@" or a line break could hide another host in front of a known one.
 */
export function isWhiteListed(address: string, domains: readonly string[] = AppConfig.WhiteDomains): boolean {
  if (!domains.length || address.startsWith(`${BaseConfig.scheme}://`)) return true
  const host = address.match(/^https?:\/\/([\p{L}\p{N}._-]+(?::\d+)?)(?:\/|$)/u)?.[1]
  if (!host) return false
  return domains.some(
    domain => host === domain || host.endsWith(domain.startsWith('.') ? domain : `.${domain}`),
  )
}
