import { watchCodes } from '../frame/codes'
import { isRealPhone } from './address'
import { installNetwork } from './airplane'
import { drawBars } from './bars'
import { installBrowserBack } from './browserBack'
import { installClock } from './clock'
import { installDragging } from './dragging'
import { installFonts } from './fonts'
import { hand } from './Hand'
import { installKeyboard } from './keyboard'
import { installPinching } from './pinching'
import { installPinning } from './pinning'
import { installTabbing } from './tabbing'
import { installTapping } from './tapping'

// The line on which a developer's bundler tells of changes is no part of the phone's network.
if (__DEV__) require('expo')

// The phone around the app: it stands before the app's first line runs.
installClock()
installFonts()
installNetwork()
installKeyboard(document.body)
installDragging()
installPinching()
installTapping()
installPinning()
installTabbing()
if (isRealPhone) watchCodes(hand.type)
else drawBars(document.body)
window.phone = hand
installBrowserBack()

// Escape is a computer's back key.
window.addEventListener('keydown', event => event.key === 'Escape' && hand.back(), { capture: true })
