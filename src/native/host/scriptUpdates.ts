import { NativeModules } from 'react-native'
import { isAndroid } from '../platform'
import { onHostEvent } from './hostEvents'

/** Where this phone's script updates come from. */
export interface UpdateServer {
  deploymentKey?: string
  serverUrl?: string
}

/** A newer script that the service has. */
export interface ScriptPackage {
  packageHash: string
  downloadUrl: string
  label?: string
  /** Bytes. */
  packageSize?: number
}

/** How the start of the installed package went. */
interface DeploymentReport {
  status: 'installed' | 'failed'
  packageHash?: string
}

/** Who asks the update service for an update. The build's own key and server count until the service names others. */
interface UpdateOrigin extends UpdateServer {
  originUrl: string
  appName: string
  os: string
  deployment: string
  userId: string
}

/**
 * The host's part of updating the script. It alone may put another script in the place of the one that runs, so these are
 * its duties: a package is installed only if its signature is our key's and its files are those that were signed; after a
 * package that isn't confirmed at its first start, the one before comes back, and the failed one isn't offered again.
 */
export interface ScriptUpdates {
  /** What the host app was built with. */
  getNativeConfiguration(): Promise<UpdateServer>
  /** Asks the service which key and server this user has. */
  askOrigin(origin: UpdateOrigin): Promise<UpdateServer>
  /** Null when nothing is newer. */
  queryUpdate(server: UpdateServer): Promise<ScriptPackage | null>
  /** Loads, checks and keeps a package for the next start; rejects with the code NOT_OURS when it isn't what was signed. */
  install(
    update: ScriptPackage,
    onProgress: (receivedBytes: number, totalBytes: number) => void,
  ): Promise<void>
  /** The running package has started well. Nothing when there is nothing to tell. */
  notifyReady(): Promise<DeploymentReport | undefined>
  /** Android counts failed starts. */
  clearRetryCounter(): void
  /** From the next start on the script that shipped with the app runs. */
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
