import { File } from 'expo-file-system'

/** Opens the system's file picker for text files. Resolves with undefined if the user cancels. */
export async function pickTextFile(): Promise<{ name: string; size: number } | undefined> {
  const { canceled, result } = await File.pickFileAsync({ mimeTypes: ['text/plain'] })
  return canceled ? undefined : { name: result.name, size: result.size }
}
