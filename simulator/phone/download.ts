/** The browser's downloads are the phone's gallery, and where people put what they save. */
export function download(address: string, name: string) {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
}
