import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import { isKeptAwake } from '../native/keepAwake'
import { setAway } from '../react-native/AppState'
import { address } from './address'

/** Films keep a phone awake by themselves. */
const isFilmPlaying = () => [...document.querySelectorAll('video')].some(film => !film.paused)

/** `?lock=30`: the phone locks itself after 30 seconds without a touch. */
export function installLocking() {
  const patience = Number(address.get('lock')) * SECOND
  if (!patience) return
  let touchedAt = Date.now()
  const touched = () => {
    touchedAt = Date.now()
  }
  for (const type of ['pointerdown', 'pointerup', 'keydown'])
    window.addEventListener(type, touched, { capture: true })
  new Scope().every(SECOND, () => {
    if (isKeptAwake() || isFilmPlaying()) touched()
    else if (Date.now() - touchedAt >= patience) setAway(true)
  })
}
