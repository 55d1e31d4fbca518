import type { CutScene } from './CutScene'
import type { Drawing } from './Drawing'
import { type ClipName, MOTIONS, poseAt } from './motion'
import { CALM } from './Pose'
import { gift, poster } from './posters'
import { recordClip, recordFilm, recordScene } from './record'
import { background, figure, penOf, placed, sheet, staged, type View } from './stage'

/** Widths are enough for screens with three pixels a point. */
const VIEWS = {
  portrait: { x: 215, y: 130, width: 570, height: 760, pixels: 900 },
  cutout: { x: 245, y: 150, width: 510, height: 850, pixels: 720 },
  background: { pixels: 1280 },
  film: { x: 200, y: 190, width: 600, pixels: 640 },
} satisfies Record<string, View>

/** The role's short films: outfit, clip, and the second that the cover shows. */
const FILMS: { outfit: number; clip: ClipName; second: number }[] = [
  { outfit: 0, clip: 'happy', second: 3 },
  { outfit: 1, clip: 'shy', second: 1.5 },
  { outfit: 1, clip: 'curious', second: 1.8 },
  { outfit: 0, clip: 'shining', second: 1 },
]

async function base64(data: Blob | Uint8Array): Promise<string> {
  const blob = data instanceof Blob ? data : new Blob([data as Uint8Array<ArrayBuffer>])
  const reader = new FileReader()
  const read = new Promise(resolve => {
    reader.onload = resolve
  })
  reader.readAsDataURL(blob)
  await read
  return (reader.result as string).split(',')[1]!
}

const picture = async (canvas: HTMLCanvasElement, quality = 0.88) =>
  base64(await new Promise<Blob>(resolve => canvas.toBlob(blob => resolve(blob!), 'image/webp', quality)))

/** Draws the photo that the role offers for diamonds: a close, slightly tilted selfie. */
function photo(drawing: Drawing, scene: CutScene): HTMLCanvasElement {
  const [width, height] = [900, 1200]
  const canvas = sheet(width, height)
  const pen = penOf(canvas)
  const smile = { joy: 0.55, mouth: 0.6, brow: 0.5, ears: 0.6, tilt: -5, blush: 0.8, gesture: 1, lookX: -0.1 }
  const shot = staged(drawing, scene, 1500, { x: 500, y: 690, size: 1300 })(
    { breaths: 1, at: () => smile },
    0.6,
  )
  pen.translate(width / 2, height / 2)
  pen.rotate(0.05)
  // Placed so that a square crop of its centre contains the whole face.
  pen.drawImage(shot, -750, -790)
  return canvas
}

/** Returns the blurred version of the photo, which is shown before it is paid. */
function hidden(clear: HTMLCanvasElement): HTMLCanvasElement {
  const canvas = sheet(clear.width / 3, clear.height / 3)
  const pen = penOf(canvas)
  pen.filter = 'blur(16px)'
  // Drawn larger than the canvas: a blur would fade its edges.
  pen.drawImage(clear, -24, -32, canvas.width + 48, canvas.height + 64)
  return canvas
}

/** Fades the cut-out figure at its feet and on the lamp's side, where the drawing ends. */
function withSoftEdges(canvas: HTMLCanvasElement): HTMLCanvasElement {
  const { width, height } = canvas
  const pen = penOf(canvas)
  pen.resetTransform()
  pen.globalCompositeOperation = 'destination-in'
  for (const fade of [
    pen.createLinearGradient(0, 0.8 * height, 0, height),
    pen.createLinearGradient(0.1 * width, 0, 0, 0),
  ]) {
    fade.addColorStop(0, 'black')
    fade.addColorStop(1, 'transparent')
    pen.fillStyle = fade
    pen.fillRect(0, 0, width, height)
  }
  return canvas
}

interface Job {
  role: string
  outfit: number
  name: string
  /** The role's name. */
  title: string
}

/**
 * Draws a picture or clip of a role; returns it with its path in the role's folder, or undefined if the role doesn't
 * have it.
 */
export async function make({ role, outfit, name, title }: Job) {
  if (role === 'pictures') return { file: `${name}.webp`, base64: await picture(await poster(name)) }
  const { drawing } = (await import(`../roles/${role}`)) as { drawing: Drawing }
  if (name.startsWith('cut-scene')) {
    const { cutScene } = (await import(`../cutScenes/${role}`)) as { cutScene: CutScene }
    const { still, parts } = cutScene
    if (still !== undefined)
      return {
        file: 'cut-scene.webp',
        base64: await picture(staged(drawing, cutScene, 1400)(parts[0]!, still)),
      }
    const part = Number(name.split('-')[2] ?? 1) - 1
    if (!parts[part]) return
    const file = parts.length > 1 ? `cut-scene-${part + 1}.mp4` : 'cut-scene.mp4'
    return { file, base64: await base64(await recordScene(drawing, cutScene, part)) }
  }
  if (name === 'gift') return { file: 'gift.webp', base64: await picture(gift(drawing, `${title}来陪你了`)) }
  if (name.startsWith('photo')) {
    const { cutScene } = (await import(`../cutScenes/${role}`)) as { cutScene: CutScene }
    const clear = photo(drawing, cutScene)
    return { file: `${name}.webp`, base64: await picture(name === 'photo' ? clear : hidden(clear)) }
  }
  if (name.startsWith('film')) {
    const [, number, isCover] = name.split('-')
    const film = FILMS[Number(number) - 1]!
    const view = { ...VIEWS.film, pixels: isCover ? 360 : VIEWS.film.pixels }
    if (!isCover) {
      const clip = await recordFilm(drawing, film.outfit, MOTIONS[film.clip], view)
      return { file: `${name}.mp4`, base64: await base64(clip) }
    }
    const cover = background(drawing, film.outfit, view)
    const pen = penOf(cover)
    pen.resetTransform()
    pen.drawImage(figure(drawing, poseAt(MOTIONS[film.clip], film.second), film.outfit, view), 0, 0)
    return { file: `${name}.webp`, base64: await picture(cover) }
  }
  const folder = `outfit-${outfit + 1}`
  if (name in MOTIONS) {
    const clip = await recordClip(drawing, outfit, MOTIONS[name as ClipName])
    return { file: `${folder}/${name}.mp4`, base64: await base64(clip) }
  }
  const file = `${folder}/${name}.webp`
  if (name === 'background')
    return { file, base64: await picture(background(drawing, outfit, VIEWS.background)) }
  if (name === 'cutout') {
    const whole = figure(drawing, CALM, outfit, { ...VIEWS.cutout, isLit: true })
    return { file, base64: await picture(withSoftEdges(whole)) }
  }
  const { reach } = drawing.head
  const [x, y] = placed(drawing.head.x, drawing.head.y)
  const view =
    name === 'avatar' ? { x: x - reach, y: y - reach, width: 2 * reach, pixels: 400 } : VIEWS.portrait
  const canvas = background(drawing, outfit, view)
  const pen = penOf(canvas)
  pen.resetTransform()
  pen.drawImage(figure(drawing, CALM, outfit, view), 0, 0)
  return { file, base64: await picture(canvas) }
}
