import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application'
import { NativeModules } from 'react-native'
import { isAndroid } from '../platform'

/** Facts about the installed host app. Read once: they can't change while the script runs. */
export interface HostBuild {
  /** Version in the app stores; the script's own version may be newer. */
  version: string
  buildNumber: string
  /** Settings of the market that the host was built for, including those for script updates. Empty in an old host. */
  market: Record<string, unknown>
  /** True if the host's debug tool is switched on. */
  isDebug: boolean
  /** Address of the servers, if no settings name one. */
  serverOrigin: string
}

const { AppMarketConfig, DebugsTools } = NativeModules

export const hostBuild: HostBuild = {
  version: nativeApplicationVersion ?? '',
  buildNumber: nativeBuildVersion ?? '',
  // A native module's values can't be enumerated; `getConstants` returns all of them.
  market: AppMarketConfig?.getConstants?.() ?? {},
  isDebug: isAndroid && DebugsTools?.isDebug === true,
  serverOrigin: 'http://localhost:8080',
}
