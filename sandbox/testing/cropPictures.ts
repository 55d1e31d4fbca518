import { vi } from 'vitest'
import * as cutter from '../../simulator/native/pictures/cutPicture'
import * as cropper from '../../src/modals/PictureCropModal'

const PART = { x: 0, y: 0, width: 900, height: 900 }

/** Replaces the crop screen: always returns the same part of the picture. */
export function cropPictures() {
  vi.spyOn(cropper, 'chooseCrop').mockImplementation(async ({ work }) => {
    await work?.(PART)
    return PART
  })
  return vi
    .spyOn(cutter, 'cutPicture')
    .mockImplementation(async ({ path }) => ({ path, width: PART.width, height: 1200 }))
}
