import { useEffect, useState } from 'react'
import { MarketConfig } from '../../config/MarketConfig'
import { createLog } from '../../core/log'
import { hasOwnBadgeShop, visitBadgeShop } from '../../navigation/badgeShop'
import { RemoteConfigCache } from '../../services/saved/RemoteConfigCache'

const log = createLog('useBadgeShop')

const text = (value: unknown) => (typeof value === 'string' ? value : '')

/** The last answer: a view begins with it, so that nothing moves when the next one comes. */
let known = { picture: '', link: '' }

/**
 * Returns the badge shop's picture and `visit`, which opens it. Without `hasShop` there is no shop. The server is only
 * asked if `isNeeded`.
 */
export function useBadgeShop(isNeeded = true) {
  const [config, setConfig] = useState(known)
  useEffect(() => {
    if (!isNeeded) return
    let isOver = false
    const keys = ['tolviPurchaseAd', 'tolviPurchaseLink']
    RemoteConfigCache.requestConfigs(keys, { allowEmpty: true, waitForNetwork: true }).then(
      ({ tolviPurchaseAd, tolviPurchaseLink }) => {
        known = { picture: text(tolviPurchaseAd), link: text(tolviPurchaseLink) }
        if (!isOver) setConfig(known)
      },
      error => log.info('nothing is known of the shop', { error }),
    )
    return () => {
      isOver = true
    }
  }, [isNeeded])
  const { picture, link } = config
  // Abroad the app's own page only leads to the link.
  const hasShop = link !== '' || (hasOwnBadgeShop && MarketConfig.isChina)
  return { picture, hasShop, visit: () => visitBadgeShop(link) }
}
