import { hand } from './Hand'

/**
 * The browser's way back is the phone's back key. For that the page keeps one step of history ahead of itself; it
 * begins with the first touch, because browsers pass over steps that nobody asked for. On the first screen it leaves the
 * page.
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
