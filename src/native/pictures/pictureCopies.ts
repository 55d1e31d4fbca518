import { files } from '../files/files'

/** Folders of temporary copies made by the picker and the image manipulator, which never delete them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator'].map(name => `${files.caches}/${name}`)
/** Pictures that are saved to the gallery: their names are time stamps. */
const SAVED = /^\d{13}\.png$/

/**
 * Deletes copies older than `age` milliseconds. The app's start passes an hour: a photo taken while the system had
 * killed the app is still needed.
 */
export async function forgetPictureCopies(age = 0) {
  const latest = Date.now() - age
  const oldIn = async (folder: string) =>
    (await files.list(folder)).flatMap(({ name, modifiedAt }) =>
      modifiedAt <= latest && (FOLDERS.includes(folder) || SAVED.test(name)) ? `${folder}/${name}` : [],
    )
  const copies = await Promise.all([files.caches, files.shared, ...FOLDERS].map(oldIn))
  await Promise.all(copies.flat().map(files.remove))
}
