/*
 * Checks that dyeing clothes through `Darkroom.read` spares the face: a drawn portrait is stored,
 * requested in pale, and compared with the original.
 */
import { expect, test } from 'vitest'
import type { Cast } from '../../Cast'
import { Storage } from '../../Storage'
import { render, svgImage, svgSheet } from '../svgImage'
import { Darkroom } from './Darkroom'

/**
 * Dyed pictures come out `SIDE` pixels wide, so both are rendered at 300 to make their pixels
 * comparable.
 */
const pixelsOf = (picture: Uint8Array, height: number) =>
  render(svgSheet(300, height, svgImage(picture, `width="300" height="${height}"`)), 300).pixels

test.each([
  ['from the waist up', 400],
  ['whose face reaches below the middle', 320],
])('somebody %s gets a white dress and keeps their mouth', async (_case, height) => {
  const portrait = render(
    svgSheet(
      300,
      height,
      '<rect x="50" y="30" width="200" height="330" rx="90" fill="#5a3a6a"/>' +
        '<path d="M90 400V290q60-40 120 0V400z" fill="#3a6ab0"/><ellipse cx="150" cy="170" rx="70" ry="95" fill="#f0c8a8"/>' +
        '<rect x="130" y="225" width="40" height="8" fill="#a03040"/>',
    ),
    300,
  ).asPng()
  const storage = new Storage()
  storage.write('me.png', portrait)
  // An empty cast suffices, because only keys of films read it.
  const dyed = await new Darkroom(storage, {} as Cast).read('me.png/pale.png')
  const [before, after] = [pixelsOf(portrait, height), pixelsOf(dyed!, height)]
  const changeAt = (y: number) => Math.abs(after[4 * (300 * y + 150)]! - before[4 * (300 * y + 150)]!)
  // Row 229 crosses the mouth. The estimate from the figure's width ends the head near 30 + 0.75 *
  // 200 = 180, so only the detected face protects it.
  expect(changeAt(229)).toBeLessThan(8)
  expect(changeAt(height - 8)).toBeGreaterThan(80)
})
