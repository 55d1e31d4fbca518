import { BaseConfig } from '../../src/config/BaseConfig'
import { Emitter } from '../../src/core/Emitter'
import { openPermissionSettings } from '../native/permissions'
import { nativeToast } from '../native/toast'
import { address } from '../phone/address'
import { offerBluetooth } from '../phone/bluetoothSwitch'

const events = new Emitter<{ url: [{ url: string }] }>()

/** Another app, or a hand on the frame, opens a link of this app. */
export const openLink = (url: string) => events.emit('url', { url })

/** What a browser can do by itself; of the dialler, maps and the settings it only tells. */
const isForBrowser = (url: string) => /^(https?|blob|data):/.test(url)
const isOurs = (url: string) => url.startsWith(`${BaseConfig.scheme}://`)
const tellOf = (place: string) => nativeToast.show({ message: `→ ${place}`, duration: 'long' })

async function openSettings() {
  if (!(await openPermissionSettings())) tellOf('Settings')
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
    else if (url === 'App-Prefs:Bluetooth') offerBluetooth()
    else tellOf(url)
    return true
  },
  openSettings,
  sendIntent: async () => {},
}
