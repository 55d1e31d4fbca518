import { File } from 'expo-file-system'
import type { SoundFile } from './videoSound'

/** As the system lends it: an Android's address may name neither the file nor its kind, which only `type` tells. */
interface LentSound extends SoundFile {
  type: string
}

/** The system's own list of files, with the sounds in it. Nothing when the user thought better of it. */
export async function pickSound(): Promise<LentSound | undefined> {
  const { canceled, result } = await File.pickFileAsync({ mimeTypes: ['audio/*'] })
  if (!canceled) return { uri: result.uri, name: result.name, size: result.size, type: result.type }
}
