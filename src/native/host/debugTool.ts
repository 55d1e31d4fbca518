import { NativeModules } from 'react-native'

const host = NativeModules.DebugsTools

/** The testers' tool of the host, where there is one: it hands a session from one app to another. */
export const debugTool = {
  setTestUserToken: (token: string): void => host?.setTestUserToken?.(token),
  getTestUserToken: async (): Promise<string> => (await host?.getTestUserToken?.()) ?? '',
}
