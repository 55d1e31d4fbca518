import { NativeModules } from 'react-native'

export interface Place {
  name: string
  latitude: string
  longitude: string
}

/** Opens a place in the Amap app on Android. Rejects if that isn't possible. */
export const launchGaode = async ({ name, latitude, longitude }: Place): Promise<unknown> => {
  const launch = NativeModules.CommonRNModule?.launchGaode
  if (!launch) throw new Error('The host opens no map')
  return launch({ poiname: name, lat: latitude, lon: longitude, appname: 'Brisemont', dev: '0' })
}
