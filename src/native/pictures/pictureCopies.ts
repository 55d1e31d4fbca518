import { files } from '../files/files'

/** Folders of temporary copies made by the picker and the image manipulator, which never delete them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator'].map(name => `${files.caches}/${name}`)
/** Pictures that the gallery has copied: their names are time stamps. */
const SAVED = /^\d{13}\.png$/

/**
 * Deletes copies older than `age` milliseconds, except for those that `drafts` names: a photo taken with the app's own
 * camera exists nowhere else. Leaves the shared folder alone: a gallery may show its pictures from there.
 */
export async function forgetPictureCopies(age = 0, drafts = '') {
  const latest = Date.now() - age
  const oldIn = async (folder: string) =>
    (await files.list(folder)).flatMap(({ name, modifiedAt }) =>
      modifiedAt <= latest && !drafts.includes(name) && (FOLDERS.includes(folder) || SAVED.test(name))
        ? `${folder}/${name}`
        : [],
    )
  const copies = await Promise.all([files.caches, ...FOLDERS].map(oldIn))
  await Promise.all(copies.flat().map(files.remove))
}
