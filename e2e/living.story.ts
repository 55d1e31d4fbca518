import { expect, test } from 'vitest'
import { portrait } from '../sandbox/testing/portrait'
import { openStage } from './browser'

const stage = await openStage()

/** Returns the highest visible point of the colours and of the mask, ten times per second of the clip. */
async function highest(address: string) {
  const video = Object.assign(document.createElement('video'), { muted: true, preload: 'auto', src: address })
  const until = (event: 'loadeddata' | 'seeked') =>
    new Promise((resolve, reject) => {
      video.addEventListener(event, resolve, { once: true })
      video.onerror = () => reject(new Error(video.error?.message))
    })
  await until('loadeddata')
  const pen = new OffscreenCanvas(1280, 640).getContext('2d', { willReadFrequently: true })!
  const top = (x: number) => {
    const { data } = pen.getImageData(x, 0, 1, 640)
    return Array.from({ length: 640 }, (_, y) => data[4 * y]!).findIndex(red => red > 128)
  }
  const seen: { colour: number; mask: number }[] = []
  for (let tenth = 0; tenth < 10 * video.duration; tenth++) {
    video.currentTime = tenth / 10
    await until('seeked')
    pen.drawImage(video, 0, 0)
    seen.push({ colour: top(320), mask: top(960) })
  }
  return seen
}

test('whoever is on a picture that was handed in rises when surprised, with all of the mask', async () => {
  stage.sandbox.storage.write('pictures/me.png', portrait())
  const page = await stage.page()
  await page.goto(`${stage.sandbox.address}/docs/user`)
  const seen = await page.evaluate(highest, '/storage/pictures/me.png/surprised.mp4')
  const [first, risen, last] = [seen[0]!, seen[6]!, seen.at(-1)!]
  expect(first.colour - risen.colour).toBeGreaterThan(9)
  expect(Math.abs(last.colour - first.colour)).toBeLessThan(3)
  // The colours always extend a little beyond the mask.
  for (const { colour, mask } of seen) expect(mask - colour).toBeGreaterThan(2)
  for (const { colour, mask } of seen) expect(mask - colour).toBeLessThan(10)
})
