import { BaseConfig } from '../../src/config/BaseConfig'
import { Emitter } from '../../src/core/Emitter'
import { openPermissionSettings } from '../native/permissions'
import { nativeToast } from '../native/toast'
import { address } from '../phone/address'
import { bluetooth, location } from '../phone/switches'
import { setAway } from './AppState'

const events = new Emitter<{ url: [{ url: string }] }>()

/** Another app, or a hand on the frame, opens a link of this app. */
export const openLink = (url: string) => events.emit('url', { url })

/** What a browser can do by itself; of the dialler, maps and the settings it only tells. */
const isForBrowser = (url: string) => /^(https?|blob|data):/.test(url)
const isOurs = (url: string) => url.startsWith(`${BaseConfig.scheme}://`)
const tellOf = (place: string) => nativeToast.show({ message: `→ ${place}`, duration: 'long' })

async function openSettings() {
  if (await openPermissionSettings()) return
  if (bluetooth.isOn) tellOf('Settings')
  else bluetooth.offer()
}

/** One page of Android's settings; the app lies in the background meanwhile. */
function openLocationSettings() {
  setAway(true)
  location.offer(() => setAway(false))
}

export default {
  /** The link that opened the app is part of the phone's address, never the page's own address. */
  getInitialURL: async () => address.get('link'),
  addEventListener: (name: 'url', listener: (event: { url: string }) => void) => ({
    remove: events.on(name, listener),
  }),
  canOpenURL: async (url: string) => isForBrowser(url) || /^(tel|sms|mailto):/.test(url),
  async openURL(url: string) {
    if (isForBrowser(url)) window.open(url, '_blank', 'noopener')
    else if (isOurs(url)) openLink(url)
    else if (url === 'app-settings:') await openSettings()
    // Pages of an iPhone's settings have private addresses, which it may refuse.
    else if (url.startsWith('App-Prefs:')) throw new Error(`Unable to open URL: ${url}`)
    else tellOf(url)
    return true
  },
  openSettings,
  async sendIntent(action: string) {
    if (action === 'android.settings.LOCATION_SOURCE_SETTINGS') openLocationSettings()
    else tellOf(action)
  },
}
