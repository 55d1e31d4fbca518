import { beforeEach, expect, test, vi } from 'vitest'
import { StorageFullError } from '../../../src/native/files/StorageFullError'
// The importer is in `simulator/`, so this is the phone's own code and not its replacement.
import { cutPicture } from '../../../src/native/pictures/cutPicture'
import { jpegCopy } from '../../../src/native/pictures/jpegCopy'
import { files } from '../files/files'
import { localEntries } from '../files/localEntries'

const CUT = '/caches/cut.jpg'
const { steps } = vi.hoisted(() => ({ steps: [] as unknown[] }))
vi.mock('expo-image-manipulator', () => {
  const saveAsync = async () => ({ uri: 'file:///caches/cut.jpg', width: 400, height: 400 })
  const work = {
    crop: (part: object) => steps.push(part),
    resize: (size: object) => steps.push(size),
    renderAsync: async () => ({ saveAsync, release: () => steps.push('picture freed') }),
    release: () => steps.push('work freed'),
  }
  const manipulate = (_uri: string, bounds: object) => {
    steps.push(bounds)
    return work
  }
  return { ImageManipulator: { manipulate }, SaveFormat: {} }
})

beforeEach(async () => {
  steps.length = 0
  await files.write(CUT, new Uint8Array([0xff, 0xd8, 0xff, 0xd9]))
})

test.each([
  ['a long screenshot, which stays legible', 1080, 20_000, 20_000],
  ['a photo of 200 megapixels', 16_384, 12_288, 5000],
])('the sides of a copy are bounded: %s', async (_case, width, height, longest) => {
  await jpegCopy({ uri: 'file:///picture', width, height }, 0.7)
  expect(steps[0]).toEqual({ maxWidth: longest, maxHeight: longest })
})

test('a photo of 200 megapixels is cut from a smaller copy, whose memory is freed', async () => {
  const photo = { path: '/photos/huge.jpg', width: 16_384, height: 12_288 }
  const part = { x: 4096, y: 0, width: 12_288, height: 12_288 }
  await cutPicture(photo, part, { quality: 1, format: 'jpeg', size: { width: 400, height: 400 } })
  expect(steps).toEqual([
    { maxWidth: 8192, maxHeight: 8192 },
    { originX: 2048, originY: 0, width: 6144, height: 6144 },
    { width: 400, height: 400 },
    'picture freed',
    'work freed',
  ])
})

const WEBP = [...Buffer.from('RIFF'), 6, 0, 0, 0, ...Buffer.from('WEBP'), 1, 2]

test.each([
  ['a JPEG', [0xff, 0xd8, 1, 2, 3, 0xff, 0xd9]],
  ['a PNG', [0x89, 0x50, 1, 2, 3, 0x60, 0x82]],
  ['a WebP', WEBP],
])('%s that Android has saved in part, on a full phone, is deleted', async (_case, picture) => {
  const save = async (length: number) => {
    await files.write(CUT, new Uint8Array(picture.slice(0, length)))
    localEntries.setItem('phone:disk', 'full')
    const photo = { path: '/photos/1.jpg', width: 9, height: 9 }
    const part = { x: 0, y: 0, width: 9, height: 9 }
    return cutPicture(photo, part, { quality: 1, format: 'jpeg' }).finally(() =>
      localEntries.removeItem('phone:disk'),
    )
  }
  expect(await save(picture.length)).toMatchObject({ path: CUT })
  for (const length of [picture.length - 1, 4, 0]) {
    await expect(save(length)).rejects.toThrow(StorageFullError)
    expect(await files.stat(CUT)).toBeUndefined()
  }
})
