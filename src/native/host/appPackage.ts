import { NativeModules } from 'react-native'

const { ChannelModule, AppPackageModule } = NativeModules

/** Updates the host app on Android, if it was installed from the official channel. */
export const appPackage = {
  isOfficialChannel: async (): Promise<boolean> =>
    (await ChannelModule?.isOfficialChannel?.())?.result === true,
  /** Downloads the package and passes it to the system's installer. Rejects if the download fails. */
  async install(options: { url: string; title: string }): Promise<void> {
    if (!AppPackageModule) throw new Error('This host app installs no packages')
    await AppPackageModule.downloadAndInstall(options)
  },
}
