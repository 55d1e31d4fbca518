import { AppConfig } from '../config/AppConfig'
import { BaseConfig } from '../config/BaseConfig'
import { settings } from '../config/settings'

/**
 * Accepts only a plain host name that every browser reads alike: a backslash, an "@" or a line break could hide another
 * host in front of a listed one.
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

const { china, global: abroad, never, ossDomain, tosDomain } = settings.imageHosts
const UPLOADS = [...china, ...abroad, ...never, ossDomain, tosDomain]

/** Whether the host serves uploaded files: anybody can upload a page, too. */
function isUpload(address: string): boolean {
  const { prefix, domain } = settings.objectStorage
  // The domain may have pages of ours beside the storage.
  const isStored = isListed(address, [domain]) && address.split('/')[2]!.includes(prefix)
  return isStored || isListed(address, UPLOADS)
}

/** Other letters could hide a host of uploads: browsers read them alike. */
const PLAIN_HOST = /^https?:\/\/[a-z\d._:-]+(\/|$)/

/**
 * Whether a page may get the session token: only listed pages, over an encrypted connection. The developer's own
 * machine needs no encryption.
 */
export const mayKnowUser = (
  address: string,
  domains: readonly string[] = AppConfig.WhiteDomains,
  ownOrigin = settings.webOrigin,
): boolean =>
  PLAIN_HOST.test(address) &&
  isListed(address, domains) &&
  !isUpload(address) &&
  (address.startsWith('https://') || address.startsWith(`${ownOrigin}/`))
