import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application'
import { NativeModules } from 'react-native'
import { isAndroid } from '../platform'

/** What the installed host app says of itself; read once, it can't change while the script runs. */
export interface HostBuild {
  /** The version in the app stores, which the script's own version may run ahead of. */
  version: string
  buildNumber: string
  /** The market's record as the host holds it, code-push settings included. An old host has none. */
  market: Record<string, unknown>
  /** A host with its debug tool switched on. */
  isDebug: boolean
  /** Where the servers stand when no settings name them. */
  serverOrigin: string
}

const { AppMarketConfig, DebugsTools } = NativeModules

export const hostBuild: HostBuild = {
  version: nativeApplicationVersion ?? '',
  buildNumber: nativeBuildVersion ?? '',
  // A module shows what it is asked for by name; only this tells all that it has.
  market: AppMarketConfig?.getConstants?.() ?? {},
  isDebug: isAndroid && DebugsTools?.isDebug === true,
  serverOrigin: 'http://localhost:8080',
}
