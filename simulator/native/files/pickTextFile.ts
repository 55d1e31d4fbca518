import { chooseFile } from '../chooseFile'

export async function pickTextFile() {
  const file = await chooseFile('text/plain,.txt')
  return file && { name: file.name, size: file.size }
}
