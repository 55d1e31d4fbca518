import { File } from 'expo-file-system'
import type { SoundFile } from './videoSound'

/** The picked file. On Android its address may contain neither name nor extension: only `type` tells the format. */
interface LentSound extends SoundFile {
  type: string
}

/** Opens the system's file picker for sounds. Resolves with undefined if the user cancels. */
export async function pickSound(): Promise<LentSound | undefined> {
  const { canceled, result } = await File.pickFileAsync({ mimeTypes: ['audio/*'] })
  if (!canceled) return { uri: result.uri, name: result.name, size: result.size, type: result.type }
}
