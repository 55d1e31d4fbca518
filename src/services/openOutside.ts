import { Linking } from 'react-native'
import { toast } from './Toast'

/** Opens an address in the browser or another app. Tells the user if none can open it. */
export async function openOutside(address: string): Promise<void> {
  try {
    await Linking.openURL(address)
  } catch {
    toast('没有可以打开此链接的应用')
  }
}
