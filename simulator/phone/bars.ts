import { onLeaving, setAway } from '../react-native/AppState'
import { hasThreeKeys, isAndroid } from './address'
import { element } from './element'
import { hand } from './Hand'

const SIGNS = `
  <svg viewBox="0 0 66 13" aria-hidden="true">
    <path class="offline" transform="translate(26) scale(.051)" d="M240,136v32a8,8,0,0,1-8,8,7.61,7.61,0,0,1-1.57-.16L156,161v23.73l17.66,17.65A8,8,0,0,1,176,208v24a8,8,0,0,1-11,7.43l-37-14.81L91,239.43A8,8,0,0,1,80,232V208a8,8,0,0,1,2.34-5.66L100,184.69V161L25.57,175.84A7.61,7.61,0,0,1,24,176a8,8,0,0,1-8-8V136a8,8,0,0,1,4.42-7.16L100,89.06V44a28,28,0,0,1,56,0V89.06l79.58,39.78A8,8,0,0,1,240,136Z"/>
    <path class="online" d="M0 8h3v4H0zM5 6h3v6H5zM10 3h3v9h-3zM15 0h3v12h-3z"/>
    <path class="online" d="M31 1.5c3 0 5.700 1.200 7.700 3.100l-1.500 1.600A9 9 0 0 0 31 3.700a9 9 0 0 0-6.200 2.500l-1.500-1.600A11 11 0 0 1 31 1.500zm0 4.200c1.800 0 3.400.700 4.700 1.900l-1.500 1.600a4.600 4.600 0 0 0-6.400 0l-1.500-1.600A6.700 6.700 0 0 1 31 5.700zM31 9.800l1.800 1L31 12.700l-1.800-1.900z"/>
    <path d="M45 0h15a3 3 0 0 1 3 3v6a3 3 0 0 1-3 3H45a3 3 0 0 1-3-3V3a3 3 0 0 1 3-3zm0 1a2 2 0 0 0-2 2v6c0 1.100.900 2 2 2h15a2 2 0 0 0 2-2V3a2 2 0 0 0-2-2z" fill-rule="evenodd"/>
    <rect x="44.500" y="2.500" width="13" height="7" rx="1.200"/><path d="M64.500 4v4c1-.300 1.500-1 1.500-2s-.500-1.700-1.500-2z"/>
  </svg>`

/** A four-pointed star: the app's icon on the home screen. */
const STAR =
  '<svg viewBox="0 0 100 100"><path d="M50 4c5 30 16 41 46 46-30 5-41 16-46 46-5-30-16-41-46-46 30-5 41-16 46-46z"/></svg>'

const system = isAndroid ? 'android' : 'ios'

const leaveApp = () => setAway(true)

function homeBar() {
  const bar = element('div', { id: 'home', class: system })
  bar.onclick = leaveApp
  return bar
}

/** SVG paths with a view box of 24 × 24. */
const KEYS: [shape: string, press: () => void][] = [
  ['M17 4v16L5 12z', hand.back],
  ['M12 5a7 7 0 1 0 0 14 7 7 0 1 0 0-14z', leaveApp],
  ['M6 6h12v12H6z', leaveApp],
]

/** Takes all touches in its area, like Android's, and doesn't close the keyboard. */
function navigationKeys() {
  const bar = element('div', { id: 'keys', 'aria-hidden': 'true' })
  bar.onpointerdown = bar.onmousedown = event => event.preventDefault()
  for (const [shape, press] of KEYS) {
    const key = element('button', { tabindex: '-1' })
    key.innerHTML = `<svg viewBox="0 0 24 24"><path d="${shape}"/></svg>`
    key.onclick = press
    bar.append(key)
  }
  return bar
}

/** Draws the status bar, the home bar or navigation keys, and the home screen while the app is in the background. */
export function drawBars(screen: HTMLElement) {
  const clock = element('time')
  const tell = () => {
    // Formatted by hand: loading the browser's date formats takes longer than the app's start.
    const now = new Date()
    clock.textContent = `${now.getHours()}:${String(now.getMinutes()).padStart(2, '0')}`
  }
  tell()
  setInterval(tell, 10_000)
  const status = element('div', { id: 'status', class: system, 'aria-hidden': 'true' }, clock)
  status.insertAdjacentHTML('beforeend', SIGNS)

  const followNetwork = () => status.classList.toggle('away', !navigator.onLine)
  followNetwork()
  for (const change of ['online', 'offline']) window.addEventListener(change, followNetwork)

  screen.append(status, hasThreeKeys ? navigationKeys() : homeBar())

  let desk: HTMLElement | undefined
  onLeaving(isAway => {
    desk?.remove()
    desk = undefined
    document.documentElement.toggleAttribute('data-left', isAway)
    if (!isAway) return
    const icon = element('i')
    icon.innerHTML = STAR
    const open = element('button', { 'aria-label': 'Open the app' }, icon)
    open.onclick = () => setAway(false)
    desk = element('div', { id: 'desk', role: 'dialog', 'aria-modal': 'true' }, open, document.title)
    screen.append(desk)
  })
  // A field of an app in the background keeps its focus, but must not receive keys.
  window.addEventListener(
    'keydown',
    event => {
      if (!desk || desk.contains(event.target as Node)) return
      event.preventDefault()
      event.stopImmediatePropagation()
    },
    { capture: true },
  )
}
