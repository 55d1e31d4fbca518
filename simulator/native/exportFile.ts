import { files } from './files'

/** The browser downloads it. */
export async function exportFile(path: string, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(new Blob([await files.readText(path)]))
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 10_000)
}
