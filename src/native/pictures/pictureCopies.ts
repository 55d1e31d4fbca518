import { files } from '../files/files'

/** Where the system's picker and whatever cuts pictures leave their copies. Nobody else deletes them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator']
/** Pictures on their way to the gallery are named by their time. */
const SAVED = /^\d{13}\.png$/

/** While the app starts nobody needs them any more, nor after somebody has signed out. */
export async function forgetPictureCopies() {
  const loose = (await files.list(files.caches)).map(({ name }) => name).filter(name => SAVED.test(name))
  await Promise.all([...FOLDERS, ...loose].map(name => files.remove(`${files.caches}/${name}`)))
}
