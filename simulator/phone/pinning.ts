/**
 * Undoes scrolling of views that only clip their content. Browsers scroll those to a focused field or button, which
 * phones don't, and the layout would stay shifted. Lists aren't affected.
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
