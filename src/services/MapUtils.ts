import { Linking } from 'react-native'
import { settings } from '../config/settings'
import { launchGaode, type Place } from '../native/mapApp'
import { isAndroid } from '../native/platform'
import { paramURI } from './requests/UrlParamUtil'
import { toast } from './Toast'

/** Encodes a text for an address. Half an emoji, left by a name that was cut, can't be encoded. */
const encoded = (text: string) => encodeURIComponent(text.replace(/[\ud800-\udfff]/gu, ''))

/** Tries Amap's app, then Baidu's app, then a web page. */
async function openPlace(place: Place, description: string, openPage: (url: string) => void) {
  const { latitude, longitude } = place
  const [name, content] = [place.name, description].map(encoded)
  const amap = `iosamap://viewMap?sourceApplication=quendraapp&poiname=${name}&lat=${latitude}&lon=${longitude}&dev=1`
  const baidu = `baidumap://map/marker?location=${latitude},${longitude}&title=${name}&content=${content}&coord_type=gcj02`
  const tries = [() => (isAndroid ? launchGaode(place) : Linking.openURL(amap)), () => Linking.openURL(baidu)]
  for (const open of tries) {
    try {
      await open()
      return
    } catch {
      // The app isn't installed.
    }
  }
  openPage(`${settings.mapOrigin}/marker?position=${longitude},${latitude}`)
}

export const MapUtils = {
  /**
   * Opens a link such as "…://openmap?latitude=…" on a map.
   * @param openPage opens a web page in the app
   */
  openByUri(uri: string, openPage: (url: string) => void): Promise<void> | undefined {
    // The links misspell "longitude".
    const { longtitue: longitude, latitude, storeName, content } = paramURI(uri)
    if (!longitude || !latitude) return void toast('参数异常')
    return openPlace({ name: storeName || '-', latitude, longitude }, content || '-', openPage)
  },
}
