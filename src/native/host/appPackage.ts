import { NativeModules } from 'react-native'

const { ChannelModule, AppPackageModule } = NativeModules

/** Android installs a newer host app by itself, where the app came from its makers. */
export const appPackage = {
  isOfficialChannel: async (): Promise<boolean> =>
    (await ChannelModule?.isOfficialChannel?.())?.result === true,
  /** The system's installer takes over once the package is there. Rejects when nothing can be loaded. */
  async install(options: { url: string; title: string }): Promise<void> {
    if (!AppPackageModule) throw new Error('This host app installs no packages')
    await AppPackageModule.downloadAndInstall(options)
  },
}
