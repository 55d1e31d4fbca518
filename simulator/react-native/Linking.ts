import { BaseConfig } from '../../src/config/BaseConfig'
import { Emitter } from '../../src/core/Emitter'
import { openPermissionSettings } from '../native/permissions'
import { nativeToast } from '../native/toast'
import { address } from '../phone/address'
import { bluetooth, location } from '../phone/switches'
import { setAway } from './AppState'

const events = new Emitter<{ url: [{ url: string }] }>()

/** Opens a link of this app, as another app would. */
export const openLink = (url: string) => events.emit('url', { url })

/** The browser opens these itself. For others (phone, maps, settings) a toast names the target. */
const isForBrowser = (url: string) => /^(https?|blob|data):/.test(url)
const isOurs = (url: string) => url.startsWith(`${BaseConfig.scheme}://`)
const tellOf = (place: string) => nativeToast.show({ message: `→ ${place}`, duration: 'long' })

async function openSettings() {
  if (await openPermissionSettings()) return
  if (bluetooth.isOn) tellOf('Settings')
  else bluetooth.offer()
}

/** Opens the location settings. The app is in the background meanwhile, as on Android. */
function openLocationSettings() {
  setAway(true)
  location.offer(() => setAway(false))
}

export default {
  /** The page's own address isn't a link of the app: the link is one of its parameters. */
  getInitialURL: async () => address.get('link'),
  addEventListener: (name: 'url', listener: (event: { url: string }) => void) => ({
    remove: events.on(name, listener),
  }),
  canOpenURL: async (url: string) => isForBrowser(url) || /^(tel|sms|mailto):/.test(url),
  async openURL(url: string) {
    if (isForBrowser(url)) window.open(url, '_blank', 'noopener')
    else if (isOurs(url)) openLink(url)
    else if (url === 'app-settings:') await openSettings()
    // Private addresses of pages in the iPhone's settings, which iOS may refuse.
    else if (url.startsWith('App-Prefs:')) throw new Error(`Unable to open URL: ${url}`)
    // Only Android's browsers know what this stands for.
    else if (url.startsWith('intent:')) throw new Error(`No Activity found to handle ${url}`)
    else tellOf(url)
    return true
  },
  openSettings,
  async sendIntent(action: string) {
    if (action === 'android.settings.LOCATION_SOURCE_SETTINGS') openLocationSettings()
    else tellOf(action)
  },
}
