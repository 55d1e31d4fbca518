import { File } from 'expo-file-system'

/** The system's own list of files, with the texts in it. Nothing when the user thought better of it. */
export async function pickTextFile(): Promise<{ name: string; size: number } | undefined> {
  const { canceled, result } = await File.pickFileAsync({ mimeTypes: ['text/plain'] })
  return canceled ? undefined : { name: result.name, size: result.size }
}
