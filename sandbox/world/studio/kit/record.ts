import { BufferTarget, CanvasSource, Mp4OutputFormat, Output, Quality } from 'mediabunny'
import type { CutScene } from './CutScene'
import type { Drawing } from './Drawing'
import { BREATH, type Motion, poseAt } from './motion'
import { background, figure, penOf, sheet, staged, type View } from './stage'

const SIDE = 640
const SCENE_SIDE = 768
const FRAMES_A_SECOND = 30
/** Pixels by which colours extend beyond the mask, because the player smooths the mask's edge. */
const BEYOND = 6

/** Draws a frame: on the left the colours, opaque and extended beyond the figure; on the right the alpha mask. */
function masked(pen: CanvasRenderingContext2D, spread: HTMLCanvasElement, cut: HTMLCanvasElement) {
  const wide = penOf(spread)
  wide.globalCompositeOperation = 'source-over'
  wide.clearRect(0, 0, SIDE, SIDE)
  for (const reach of [BEYOND, BEYOND / 2])
    for (let i = 0; i < 8; i++) {
      const turn = (i * Math.PI) / 4
      wide.drawImage(cut, Math.cos(turn) * reach, Math.sin(turn) * reach)
    }
  wide.drawImage(cut, 0, 0)
  // Repeated drawing makes faint colours opaque: transparency comes from the mask alone.
  for (let i = 0; i < 4; i++) wide.drawImage(spread, 0, 0)
  pen.globalCompositeOperation = 'source-over'
  pen.fillStyle = '#000'
  pen.fillRect(0, 0, 2 * SIDE, SIDE)
  pen.drawImage(spread, 0, 0)
  wide.globalCompositeOperation = 'copy'
  wide.drawImage(cut, 0, 0)
  wide.globalCompositeOperation = 'source-in'
  wide.fillStyle = '#fff'
  wide.fillRect(0, 0, SIDE, SIDE)
  pen.drawImage(spread, SIDE, 0)
}

/** Records a film frame by frame, in a high quality that `make.ts` compresses later. */
export async function film(
  canvas: HTMLCanvasElement,
  seconds: number,
  draw: (at: number) => void,
): Promise<Uint8Array> {
  const target = new BufferTarget()
  const output = new Output({ format: new Mp4OutputFormat(), target })
  const quality = new Quality({ quantizer: 8 })
  const source = new CanvasSource(canvas, { codec: 'vp9', quality, keyFrameInterval: 10 })
  output.addVideoTrack(source, { frameRate: FRAMES_A_SECOND })
  await output.start()
  for (let i = 0; i < Math.round(seconds * FRAMES_A_SECOND); i++) {
    draw(i / FRAMES_A_SECOND)
    await source.add(i / FRAMES_A_SECOND, 1 / FRAMES_A_SECOND)
  }
  await output.finalize()
  return new Uint8Array(target.buffer!)
}

/** Records a clip with its alpha mask on the right half. */
export function recordClip(drawing: Drawing, outfit: number, motion: Motion): Promise<Uint8Array> {
  const canvas = sheet(2 * SIDE, SIDE)
  const pen = penOf(canvas)
  const spread = sheet(SIDE)
  return film(canvas, motion.breaths * BREATH, seconds =>
    masked(pen, spread, figure(drawing, poseAt(motion, seconds), outfit, { pixels: SIDE })),
  )
}

/** Records a part of a cut-scene: a square film without a mask. */
export function recordScene(drawing: Drawing, scene: CutScene, part: number): Promise<Uint8Array> {
  const canvas = sheet(SCENE_SIDE)
  const pen = penOf(canvas)
  const motion = scene.parts[part]!
  const frame = staged(drawing, scene, SCENE_SIDE)
  return film(canvas, motion.breaths * BREATH, seconds => pen.drawImage(frame(motion, seconds), 0, 0))
}

/** Records the role in front of its background, without a mask. */
export function recordFilm(
  drawing: Drawing,
  outfit: number,
  motion: Motion,
  view: View,
): Promise<Uint8Array> {
  const behind = background(drawing, outfit, view)
  const canvas = sheet(behind.width, behind.height)
  const pen = penOf(canvas)
  return film(canvas, motion.breaths * BREATH, seconds => {
    pen.drawImage(behind, 0, 0)
    pen.drawImage(figure(drawing, poseAt(motion, seconds), outfit, view), 0, 0)
  })
}
