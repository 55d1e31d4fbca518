import { AppConfig } from '../config/AppConfig'
import { BaseConfig } from '../config/BaseConfig'
import { settings } from '../config/settings'

/**
 * Only what every browser reads as one plain host name counts: a backslash, an "@" or a line break could hide another
 * host in front of a known one.
 */
function isListed(address: string, domains: readonly string[]): boolean {
  const host = address.match(/^https?:\/\/([\p{L}\p{N}._-]+(?::\d+)?)(?:\/|$)/u)?.[1]
  if (!host) return false
  return domains.some(
    domain => host === domain || host.endsWith(domain.startsWith('.') ? domain : `.${domain}`),
  )
}

/** Whether a page may open inside the app. */
export const isWhiteListed = (
  address: string,
  domains: readonly string[] = AppConfig.WhiteDomains,
): boolean => !domains.length || address.startsWith(`${BaseConfig.scheme}://`) || isListed(address, domains)

/** Whether a page may learn the session's token: nobody reads along on the way there, but on a developer's machine. */
export const mayKnowUser = (
  address: string,
  domains: readonly string[] = AppConfig.WhiteDomains,
  ownOrigin = settings.webOrigin,
): boolean =>
  isListed(address, domains) && (address.startsWith('https://') || address.startsWith(`${ownOrigin}/`))
