/** A path with a scheme is an address already: "file://…", Android's "content://…", "ph://…". */
const hasScheme = (path: string) => /^[a-z][\w+.-]*:/i.test(path)

export const isRemote = (address: string) => /^https?:\/\//i.test(address)

/** Returns a file's address, which pictures and videos need. */
export const fileAddress = (path: string) =>
  hasScheme(path) ? path : `file://${encodeURI(path).replace(/[#?]/g, encodeURIComponent)}`

/** Returns the plain path of a "file://" address. Other addresses are returned unchanged. */
export function filePath(address = ''): string {
  if (!address.startsWith('file://')) return address
  const path = address.slice('file://'.length)
  try {
    return decodeURIComponent(path)
  } catch {
    // The address wasn't percent-encoded.
    return path
  }
}

/**
 * Percent-encodes what an address can't contain, such as spaces and single "%": Android's downloads refuse it. Encoded
 * addresses are returned unchanged.
 */
export const webAddress = (address: string) => encodeURI(address).replace(/%25(?=[\da-f]{2})/gi, '%')

/** Returns a picture's address. Only the path of a local file, which may lack its scheme, is changed. */
export const pictureAddress = (uri: string) =>
  hasScheme(uri) ? uri : fileAddress(`/${uri.replace(/^\/+/, '')}`)

/**
 * Returns the folder of the app that other Android apps can read, derived from its private one. Undefined for paths in
 * another form: some vendors store apps elsewhere.
 */
export function sharedFolderOf(documents: string): string | undefined {
  const [, user = '0', app] = documents.match(/^\/data\/(?:user\/(\d+)|data)\/([\w.]+)\/files$/) ?? []
  return app && `/storage/emulated/${user}/Android/data/${app}/files`
}
