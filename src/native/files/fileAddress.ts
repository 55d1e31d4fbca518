/** What has a scheme is an address already: "file://…", Android's "content://…", "ph://…". */
const hasScheme = (path: string) => /^[a-z][\w+.-]*:/i.test(path)

export const isRemote = (address: string) => /^https?:\/\//i.test(address)

/** A file as a picture or a video takes it. */
export const fileAddress = (path: string) =>
  hasScheme(path) ? path : `file://${encodeURI(path).replace(/[#?]/g, encodeURIComponent)}`

/** The plain path of a file's address. Other addresses have none, and stay. */
export function filePath(address = ''): string {
  if (!address.startsWith('file://')) return address
  const path = address.slice('file://'.length)
  try {
    return decodeURIComponent(path)
  } catch {
    // It was never escaped.
    return path
  }
}

/** A picture's address as it stands; the phone's own files may come without a scheme. */
export const pictureAddress = (uri: string) =>
  hasScheme(uri) ? uri : fileAddress(`/${uri.replace(/^\/+/, '')}`)

/**
 * Android's folder of the app that other programs may read, by its private one. Undefined for paths of another form:
 * vendors may store apps elsewhere.
 */
export function sharedFolderOf(documents: string): string | undefined {
  const [, user = '0', app] = documents.match(/^\/data\/(?:user\/(\d+)|data)\/([\w.]+)\/files$/) ?? []
  return app && `/storage/emulated/${user}/Android/data/${app}/files`
}
