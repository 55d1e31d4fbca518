import { files } from '../files/files'

/** Where the system's picker and whatever cuts pictures leave their copies. Nobody else deletes them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator']

/** While the app starts nobody needs them any more, nor after somebody has signed out. */
export const forgetPictureCopies = () =>
  Promise.all(FOLDERS.map(name => files.remove(`${files.caches}/${name}`)))
