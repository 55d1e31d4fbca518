import { setStringAsync } from 'expo-clipboard'

export const clipboard = {
  setText: async (text: string): Promise<void> => void (await setStringAsync(text)),
}
