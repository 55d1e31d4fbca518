import { vi } from 'vitest'
import * as cutter from '../../simulator/native/pictures/cutPicture'
import * as cropper from '../../src/modals/PictureCropModal'

const PART = { x: 0, y: 0, width: 900, height: 900 }

/** Somebody who always chooses the same part of a picture, on a phone that needn't draw it. */
export function cropPictures() {
  vi.spyOn(cropper, 'chooseCrop').mockImplementation(async ({ work }) => {
    await work?.(PART)
    return PART
  })
  return vi
    .spyOn(cutter, 'cutPicture')
    .mockImplementation(async path => ({ path, width: PART.width, height: 1200 }))
}
