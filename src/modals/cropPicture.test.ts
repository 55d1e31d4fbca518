import { expect, test, vi } from 'vitest'
import { files } from '../../simulator/native/files/files'
import * as cutter from '../../simulator/native/pictures/cutPicture'
import { cutOut } from './cropPicture'

const frame = { x: 0, y: 0, width: 900, height: 1200 }
const MEBIBYTE = 1024 * 1024

test.each([
  ['an iPhone’s photo', '/a.HEIC', { format: 'jpeg', quality: 0.7 }],
  ['a photo', '/a.jpeg', { format: 'jpeg', quality: 0.7 }],
  ['a drawing', '/a.png', { format: 'png', quality: 1 }],
  ['a drawing of the web', '/a.webp', { format: 'webp', quality: 1 }],
])('%s keeps what it needs, and no more', async (_case, path, format) => {
  const cut = vi.spyOn(cutter, 'cutPicture').mockResolvedValue({ path: '/cut', ...frame })
  await cutOut({ path, ...frame }, frame)
  expect(cut).toHaveBeenCalledWith(expect.objectContaining({ path }), frame, {
    ...format,
    size: { width: 900, height: 1200 },
  })
})

test('a huge picture gets smaller, and one that nobody takes is named at once', async () => {
  const cut = vi.spyOn(cutter, 'cutPicture').mockResolvedValue({ path: '/huge', ...frame })
  const huge = { ...frame, width: 8000, height: 6000 }
  await files.write('/huge', new Uint8Array(10 * MEBIBYTE))
  await cutOut({ path: '/a.png', ...huge }, huge)
  expect(cut.mock.lastCall?.[2].size).toEqual({ width: 5000, height: 3750 })
  await files.write('/huge', new Uint8Array(10 * MEBIBYTE + 1))
  await expect(cutOut({ path: '/a.png', ...frame }, frame)).rejects.toThrow('10MB')
})
