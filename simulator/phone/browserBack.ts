import { hand } from './Hand'

/**
 * Makes the browser's back button the phone's back key. The page adds an entry to the history for it; not before the
 * first touch, since browsers skip entries that were added without one. On the first screen the button leaves the page.
 */
export function installBrowserBack() {
  const stepAhead = () => {
    if (history.state !== 'inside') history.pushState('inside', '')
  }
  window.addEventListener('pointerdown', stepAhead, { capture: true })
  window.addEventListener('popstate', () => {
    if (hand.back()) stepAhead()
  })
}
