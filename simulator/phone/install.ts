import { watchCodes } from '../frame/codes'
import { isRealPhone } from './address'
import { installNetwork } from './airplane'
import { installAnimations } from './animations'
import { drawBars } from './bars'
import { installBrowserBack } from './browserBack'
import { installClock } from './clock'
import { installDragging } from './dragging'
import { installFonts } from './fonts'
import { hand } from './Hand'
import { installKeyboard } from './keyboard'
import { installLocking } from './locking'
import { installPinching } from './pinching'
import { installPinning } from './pinning'
import { installTabbing } from './tabbing'
import { installTapping } from './tapping'

// Before `installNetwork`: the bundler's connection for reloading must work while the phone is offline.
if (__DEV__) require('expo')

// Sets the phone up before the app's first line runs.
installClock()
installFonts()
installAnimations()
installNetwork()
installKeyboard(document.body)
installDragging()
installPinching()
installTapping()
installPinning()
installTabbing()
installLocking()
if (isRealPhone) watchCodes(hand.fillIn)
else drawBars(document.body)
window.phone = hand
installBrowserBack()

// The escape key is the back key.
window.addEventListener('keydown', event => event.key === 'Escape' && hand.back(), { capture: true })
