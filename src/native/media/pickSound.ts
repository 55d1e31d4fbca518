import { File } from 'expo-file-system'
import type { SoundFile } from './videoSound'

/** The system's own list of files, with the sounds in it. Nothing when the user thought better of it. */
export async function pickSound(): Promise<SoundFile | undefined> {
  const { canceled, result } = await File.pickFileAsync({ mimeTypes: ['audio/*'] })
  return canceled ? undefined : { uri: result.uri, name: result.name, size: result.size }
}
