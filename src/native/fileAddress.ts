/** A file as a picture or a video takes it. */
export const fileAddress = (path: string) => (path.startsWith('file://') ? path : `file://${path}`)

/** The plain path of a file's address. */
export const filePath = (address = '') => address.replace(/^file:\/\//, '')
