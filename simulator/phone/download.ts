/** Saves a file as a browser download, which stands in for the phone's gallery and file storage. */
export function download(address: string, name: string) {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
}
