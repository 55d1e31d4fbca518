import type { SoundFile } from '../../../src/native/media/videoSound'
import { chooseFile } from '../chooseFile'
import { files } from '../files/files'

export async function pickSound(): Promise<SoundFile | undefined> {
  const file = await chooseFile('audio/*,.mp3,.wav,.m4a')
  if (!file) return
  // The system lends the app a copy.
  const uri = `${files.caches}/picked/${file.name}`
  await files.write(uri, new Uint8Array(await file.arrayBuffer()))
  return { uri, name: file.name, size: file.size }
}
