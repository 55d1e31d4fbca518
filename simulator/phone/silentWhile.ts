/** These ask the phone alone, or somebody’s parents. */
const LOCAL = ['supportsSk2', 'addSk2TransactionListener', 'onPurchase', 'approve']

/** The same shop, which says nothing at all while its own service is lost. */
export function silentWhile<Shop extends object>(isLost: () => boolean, shop: Shop): Shop {
  const members = Object.entries(shop).map(([name, ask]) =>
    LOCAL.includes(name)
      ? [name, ask]
      : [name, (...words: unknown[]) => (isLost() ? new Promise(() => {}) : ask(...words))],
  )
  return Object.fromEntries(members)
}
