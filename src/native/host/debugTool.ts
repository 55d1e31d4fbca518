import { NativeModules } from 'react-native'

const host = NativeModules.DebugsTools

/** The host's tool for testers, which passes a session on from one app to another. Missing in other hosts. */
export const debugTool = {
  setTestUserToken: (token: string): void => host?.setTestUserToken?.(token),
  getTestUserToken: async (): Promise<string> => (await host?.getTestUserToken?.()) ?? '',
}
