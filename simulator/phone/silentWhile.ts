/** Methods that need no connection to the store's server. */
const LOCAL = ['supportsSk2', 'addSk2TransactionListener', 'onPurchase', 'approve']

/** Returns the store with all other methods never settling while `isLost()`. */
export function silentWhile<Shop extends object>(isLost: () => boolean, shop: Shop): Shop {
  const members = Object.entries(shop).map(([name, ask]) =>
    LOCAL.includes(name)
      ? [name, ask]
      : [name, (...words: unknown[]) => (isLost() ? new Promise(() => {}) : ask(...words))],
  )
  return Object.fromEntries(members)
}
