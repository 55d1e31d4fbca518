import type { Snapshot } from '../../moments/types'
import type { Drawing } from './Drawing'
import { film } from './record'
import { lengthOf, snapshot } from './snapshots'
import { penOf, sheet } from './stage'

const drawingOf = async (role: string) => ((await import(`../roles/${role}`)) as { drawing: Drawing }).drawing

/** Encodes a file as text, because only that can be passed from the page to the script. */
async function text(blob: Blob): Promise<string> {
  const bytes = new Uint8Array(await blob.arrayBuffer())
  let binary = ''
  for (let at = 0; at < bytes.length; at += 0x8000)
    binary += String.fromCharCode(...bytes.subarray(at, at + 0x8000))
  return btoa(binary)
}

/** Draws a picture in two sizes: for the viewer, and for tiles in lists. */
export async function drawPicture(role: string, shot: Snapshot): Promise<{ large: string; small: string }> {
  const drawn = snapshot(await drawingOf(role), shot, 720, 1080)(shot.second)
  const scaled = async (width: number) => {
    const canvas = sheet(width, width * 1.5)
    const pen = penOf(canvas)
    pen.imageSmoothingQuality = 'high'
    pen.drawImage(drawn, 0, 0, canvas.width, canvas.height)
    return text(await new Promise(resolve => canvas.toBlob(blob => resolve(blob!), 'image/webp', 0.8)))
  }
  return { large: await scaled(720), small: await scaled(300) }
}

/** Records a looping film of the picture; with `scene`, a scene of a drama. */
export async function drawFilm(role: string, shot: Snapshot, scene?: number): Promise<string> {
  const [width, height] = scene === undefined ? [480, 720] : [768, 432]
  const canvas = sheet(width, height)
  const pen = penOf(canvas)
  const frame = snapshot(await drawingOf(role), shot, width, height, scene)
  const clip = await film(canvas, lengthOf(shot), seconds => pen.drawImage(frame(seconds), 0, 0))
  return text(new Blob([clip as Uint8Array<ArrayBuffer>]))
}
