import type { Drawing } from './Drawing'
import { type ClipName, MOTIONS } from './motion'
import { CALM } from './Pose'
import { record } from './record'
import { background, figure, penOf, type View } from './stage'

/** Pictures are shown on phones of three pixels a point; these widths are enough for where they appear. */
const VIEWS = {
  portrait: { x: 200, y: 70, width: 600, height: 800, pixels: 900 },
  cutout: { x: 230, y: 100, width: 540, height: 900, pixels: 720 },
  background: { pixels: 1280 },
} satisfies Record<string, View>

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

const picture = async (canvas: OffscreenCanvas, quality = 0.88) =>
  base64(await canvas.convertToBlob({ type: 'image/webp', quality }))

/** One picture or clip of a role, with the name of its file below the role's folder. */
export async function make({ role, outfit, name }: { role: string; outfit: number; name: string }) {
  const { drawing } = (await import(`../roles/${role}`)) as { drawing: Drawing }
  const folder = `outfit-${outfit + 1}`
  if (name in MOTIONS) {
    const clip = await record(drawing, outfit, MOTIONS[name as ClipName])
    return { file: `${folder}/${name}.mp4`, base64: await base64(clip) }
  }
  const file = `${folder}/${name}.webp`
  if (name === 'background')
    return { file, base64: await picture(background(drawing, outfit, VIEWS.background)) }
  if (name === 'cutout')
    return { file, base64: await picture(figure(drawing, CALM, outfit, { ...VIEWS.cutout, isLit: true })) }
  const { x, y, reach } = drawing.head
  const view =
    name === 'avatar' ? { x: x - reach, y: y - reach, width: 2 * reach, pixels: 400 } : VIEWS.portrait
  const canvas = background(drawing, outfit, view)
  const pen = penOf(canvas)
  pen.resetTransform()
  pen.drawImage(figure(drawing, CALM, outfit, view), 0, 0)
  return { file, base64: await picture(canvas) }
}
