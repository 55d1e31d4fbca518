// Draws a contact sheet of poses, to check a drawing: look.ts <role> <file> [view as JSON] [pose as JSON …]
import fs from 'node:fs'
import { openStudio } from './openStudio'

const [role = '', file = '', view = '{}', ...poses] = process.argv.slice(2)
const studio = await openStudio()
const page = await studio.page()
/**
 * The function runs in the page, so role, view and poses are passed in as an argument instead of
 * being read from the script's own variables.
 */
const picture = await page.evaluate(
  async ({ role, view, poses }) => {
    const at = '/sandbox/world/studio/'
    const [{ figure, background, penOf, sheet }, { CALM }, { drawing }] = await Promise.all([
      import(`${at}kit/stage`),
      import(`${at}kit/Pose`),
      import(`${at}roles/${role}`),
    ])
    const { outfit = 0, width = 1000, height = width, pixels = 900 } = view
    const high = Math.round((pixels * height) / width)
    // Keeps the table roughly square: six square tiles give a root of 2.45, so three columns and
    // two rows.
    const columns = Math.ceil(Math.sqrt((poses.length * high) / pixels))
    const table = sheet(columns * pixels, Math.ceil(poses.length / columns) * high)
    const pen = penOf(table)
    for (const [i, pose] of poses.entries()) {
      const started = performance.now()
      const place = [(i % columns) * pixels, Math.floor(i / columns) * high] as const
      // A pose may name its own outfit, so one sheet can compare both.
      const worn = pose.outfit ?? outfit
      pen.drawImage(background(drawing, worn, { ...view, pixels }), ...place)
      const middle = performance.now()
      pen.drawImage(figure(drawing, { ...CALM, ...pose }, worn, { ...view, pixels }), ...place)
      // Reading a pixel makes the browser finish drawing, so that the measured time includes it.
      pen.getImageData(0, 0, 1, 1)
      console.log(
        `background ${Math.round(middle - started)} ms, figure ${Math.round(performance.now() - middle)} ms`,
      )
    }
    const blob = await new Promise<Blob>(resolve => table.toBlob((found: Blob | null) => resolve(found!)))
    // The bytes leave the page as a plain list of numbers, which the script turns back into bytes
    // for the file.
    return Array.from(new Uint8Array(await blob.arrayBuffer()))
  },
  { role, view: JSON.parse(view), poses: (poses.length ? poses : ['{}']).map(pose => JSON.parse(pose)) },
)
fs.writeFileSync(file, Uint8Array.from(picture))
await studio.close()
