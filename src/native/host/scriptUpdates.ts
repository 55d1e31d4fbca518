import { NativeModules } from 'react-native'
import { isAndroid } from '../platform'
import { onHostEvent } from './hostEvents'

/** The server for this phone's script updates, and the key to its packages. */
export interface UpdateServer {
  deploymentKey?: string
  serverUrl?: string
}

/** A newer script that the update service offers. */
export interface ScriptPackage {
  packageHash: string
  downloadUrl: string
  label?: string
  /** Bytes. */
  packageSize?: number
}

/** Result of the installed package's first start. */
interface DeploymentReport {
  status: 'installed' | 'failed'
  packageHash?: string
}

/**
 * Sent to the update service to find out the key and server for this user. The build's own ones are used until the
 * service names others.
 */
interface UpdateOrigin extends UpdateServer {
  originUrl: string
  appName: string
  os: string
  deployment: string
  userId: string
}

/**
 * The host's part of script updates, because only the host can replace the running script. Its duties: it installs a
 * package only if that was signed with our key and contains the signed files. If a package isn't confirmed at its first
 * start, it restores the previous one and doesn't offer the failed one again.
 */
export interface ScriptUpdates {
  /** The host's own key and server. Each counts only if `AppMarketConfig` doesn't name it. */
  getNativeConfiguration(): Promise<UpdateServer>
  /** Asks the update service for this user's key and server. */
  askOrigin(origin: UpdateOrigin): Promise<UpdateServer>
  /** Null if the newest package is the one that runs from the next start on. */
  queryUpdate(server: UpdateServer): Promise<ScriptPackage | null>
  /**
   * Downloads and verifies a package, and keeps it for the next start. Rejects with the code NOT_OURS if signature or
   * files are wrong.
   */
  install(
    update: ScriptPackage,
    onProgress: (receivedBytes: number, totalBytes: number) => void,
  ): Promise<void>
  /**
   * Confirms that the running package has started well: called as soon as the home screen is shown, even offline.
   * Resolves with a report, if there is anything to report.
   */
  notifyReady(): Promise<DeploymentReport | undefined>
  /** Resets Android's counter of failed starts, which only the host reads. */
  clearRetryCounter(): void
  /** From the next start on, the script runs that was shipped with the app. */
  clearUpdates(): void
}

const { ScriptUpdateClient: client, CodePushManager, RNStorageModule } = NativeModules

const missing = () => Promise.reject(new Error('This host app takes no script updates'))

export const scriptUpdates: ScriptUpdates = {
  getNativeConfiguration: () => client?.getNativeConfiguration() ?? missing(),
  askOrigin: origin => client?.askOrigin(origin) ?? missing(),
  queryUpdate: server => client?.queryUpdate(server) ?? missing(),
  async install(update, onProgress) {
    if (!client) return missing()
    const stop = onHostEvent<{ receivedBytes: number; totalBytes: number }>(
      client,
      'ScriptUpdateProgress',
      ({ receivedBytes, totalBytes }) => onProgress(receivedBytes, totalBytes),
    )
    try {
      await client.install(update)
    } finally {
      stop()
    }
  },
  notifyReady: async () => (await client?.notifyReady()) ?? undefined,
  clearRetryCounter() {
    if (isAndroid) RNStorageModule?.putPreferenceInt?.('CodePush', 'CODE_PUSH_ANDROID_RETRY', 0)
  },
  clearUpdates: () => CodePushManager?.clearCodePush?.(),
}
