/**
 * What is cut off at a phone's edge stays there. A browser scrolls to a field or button beyond it, and the whole layout
 * would stay shifted. Lists are no matter of this: they may be moved by the app alone.
 */
export function installPinning() {
  document.addEventListener(
    'scroll',
    ({ target }) => {
      if (!(target instanceof HTMLDivElement) || 'taps' in target.dataset) return
      const { overflowX, overflowY } = getComputedStyle(target)
      if (overflowX === 'hidden' && overflowY === 'hidden') target.scrollTo(0, 0)
    },
    { capture: true, passive: true },
  )
}
