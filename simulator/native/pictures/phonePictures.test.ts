import { beforeEach, expect, test, vi } from 'vitest'
// The importer is in `simulator/`, so this is the phone's own code and not its replacement.
import { cutPicture } from '../../../src/native/pictures/cutPicture'
import { jpegCopy } from '../../../src/native/pictures/jpegCopy'

const { steps } = vi.hoisted(() => ({ steps: [] as unknown[] }))
vi.mock('expo-image-manipulator', () => {
  const saveAsync = async () => ({ uri: 'file:///caches/cut.jpg', width: 400, height: 400 })
  const work = {
    crop: (part: object) => steps.push(part),
    resize() {},
    renderAsync: async () => ({ saveAsync, release: () => steps.push('picture freed') }),
    release: () => steps.push('work freed'),
  }
  const manipulate = (_uri: string, bounds: object) => {
    steps.push(bounds)
    return work
  }
  return { ImageManipulator: { manipulate }, SaveFormat: {} }
})

beforeEach(() => {
  steps.length = 0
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
    'picture freed',
    'work freed',
  ])
})
