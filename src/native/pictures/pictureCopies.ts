import { files } from '../files/files'

/** Where the system's picker and whatever cuts pictures leave their copies. Nobody else deletes them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator'].map(name => `${files.caches}/${name}`)
/** Pictures on their way to the gallery are named by their time. */
const SAVED = /^\d{13}\.png$/

/**
 * Deletes those that are older, in milliseconds. While the app starts nobody needs them any more, but for a photo for
 * which a phone with little memory has just ended the app: it is among them, and somebody will ask for it again.
 */
export async function forgetPictureCopies(age = 0) {
  const latest = Date.now() - age
  const oldIn = async (folder: string) =>
    (await files.list(folder)).flatMap(({ name, modifiedAt }) =>
      modifiedAt <= latest && (folder !== files.caches || SAVED.test(name)) ? `${folder}/${name}` : [],
    )
  const copies = await Promise.all([files.caches, ...FOLDERS].map(oldIn))
  await Promise.all(copies.flat().map(files.remove))
}
