import { expect, test, vi } from 'vitest'
import { ImageUrlUtil } from './ImageUrlUtil'

vi.mock('../../look/LayoutScale', () => ({ DESIGN_WIDTH: 750, SCREEN_WIDTH: 390, PIXEL: 1 / 3 }))
vi.mock('../../config/settings', () => ({
  settings: {
    imageHosts: {
      china: ['img.cn.example'],
      global: ['img.example'],
      never: ['public.example'],
      ossDomain: 'oss.example',
      tosDomain: 'tos.example',
    },
  },
}))

const as = (name: string, value: string) => `${name}=${encodeURIComponent(value)}`
const full = 'image/resize,w_538/format,webp/quality,q_70'

test.each([
  ['a plain picture', 'https://img.cn.example/a.png', `?${as('x-oss-process', full)}`],
  ['a host abroad', 'https://img.example/a.png', `?${as('x-tos-process', full)}`],
  [
    'a storage host, with its fragment',
    'http://b.oss-cn-x.oss.example/a#top',
    `?${as('x-oss-process', full)}#top`,
  ],
  [
    'an animation keeps its format',
    'https://img.cn.example/a.gif',
    `?${as('x-oss-process', 'image/resize,w_538')}`,
  ],
])('%s is asked for in the size of its place', (_case, url, query) => {
  expect(ImageUrlUtil.compressImage(url, { w: 345 })).toBe(url.replace(/#.*/, '') + query)
})

test('what an address already asks for stays, and moves behind its other queries', () => {
  const url = `https://img.cn.example/a.png?${as('x-oss-process', 'image/resize,w_100/watermark,text_a/watermark,text_b')}&v=2`
  expect(ImageUrlUtil.compressImage(url, { w: 345 })).toBe(
    `https://img.cn.example/a.png?v=2&${as('x-oss-process', 'image/resize,w_100/watermark,text_a/watermark,text_b/format,webp/quality,q_70')}`,
  )
})

test("the other host family's wish is told in the host's own words", () => {
  expect(
    ImageUrlUtil.compressImage('https://img.example/a.png?x-oss-process=image/resize,w_9', { w: 345 }),
  ).toBe(`https://img.example/a.png?${as('x-tos-process', 'image/resize,w_9/format,webp/quality,q_70')}`)
})

test.each([
  ['already as wanted, written differently', `https://img.cn.example/a.png?x-oss-process=${full}`],
  ['signed', 'https://img.cn.example/a.png?SIGNATURE=1'],
  ['signed by its storage', 'https://img.cn.example/a.png?X-Amz-Date=1'],
  ['a snapshot of a video', 'https://img.cn.example/a.png?x-oss-process=video/snapshot,t_1'],
  ['a video', 'https://img.cn.example/a.mp4'],
  ['a picture that the host cannot read', 'https://img.cn.example/a.heic'],
  ['a host that cannot resize', 'https://public.example/a.png'],
  ['an unknown host that pretends', 'https://img.cn.example@evil.example/a.png'],
  ['a file', 'file:///a.png'],
])('%s: the address stays as it is', (_case, url) => {
  expect(ImageUrlUtil.compressImage(url, { w: 345 })).toBe(url)
})

test('without a width there is nothing to ask for', () => {
  expect(ImageUrlUtil.compressImage('https://img.cn.example/a.png', { w: -1 })).toBe(
    'https://img.cn.example/a.png',
  )
  expect(ImageUrlUtil.getCompressParams(0)).toBe('')
  expect(ImageUrlUtil.getCompressParams(345)).toBe(full)
})

test('the stored picture has the address without the processing', () => {
  const url = 'https://any.example/a.png?a=1&x-tos-process=image/resize,w_1&b=%20#c'
  expect(ImageUrlUtil.stripImageProcessParams(url)).toBe('https://any.example/a.png?a=1&b=%20#c')
  expect(ImageUrlUtil.stripImageProcessParams('https://any.example/a.png?x-oss-process=1')).toBe(
    'https://any.example/a.png',
  )
  expect(ImageUrlUtil.stripImageProcessParams(undefined)).toBe(undefined)
})
