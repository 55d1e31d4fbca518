/** A file as a picture or a video takes it. */
export const fileAddress = (path: string) => (path.startsWith('file://') ? path : `file://${path}`)

/** The plain path of a file's address. */
export const filePath = (address = '') => address.replace(/^file:\/\//, '')

/** A picture's address as it stands; the phone's own files may come without a scheme. */
export const pictureAddress = (uri: string) =>
  /^[a-z]+:/i.test(uri) ? uri : fileAddress(`/${uri.replace(/^\/+/, '')}`)
