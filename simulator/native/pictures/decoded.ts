import { moduleFailure } from '../../phone/moduleFailure'
import { addressOf } from '../files/files'

/** Returns a decoded image, ready to be drawn on a canvas. */
export async function decoded(uri: string): Promise<HTMLImageElement> {
  const picture = new Image()
  picture.src = await addressOf(uri)
  await picture.decode().catch(() => {
    throw moduleFailure('ExpoImageManipulator', 'renderAsync', 'Could not load the image')
  })
  return picture
}
