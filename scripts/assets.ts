// node scripts/run.mjs assets [folder or file …]: renders the SVG sources in src/assets to PNG files beside them.
//
// A source's size is in design units; the pictures fit the widest phone layout. Besides plain SVG a source may include
// icons of the app's icon sets, and shared parts from src/assets/parts:
//   <use href="phosphor:heart-fill"/>   <use href="brand:wechat"/>   <use href="part:star"/>
// Shapes are white by default, so that the app can tint them.
import fs from 'node:fs'
import path from 'node:path'
import { Resvg } from '@resvg/resvg-js'
import { encodePng } from './png'

const root = path.join(import.meta.dirname, '..')
const packages = path.join(root, 'node_modules')
const assets = path.join(root, 'src/assets')
const parts = path.join(assets, 'parts')

/** Points per design unit on the widest phone (see LayoutScale). */
const POINTS_PER_UNIT = 440 / 750
const DENSITIES = [1, 2, 3]

/** Files of the icon sets, by prefix. */
const families: Record<string, (name: string) => string> = {
  phosphor: name =>
    path.join(
      packages,
      `@phosphor-icons/core/assets/${name.endsWith('-fill') ? 'fill' : 'regular'}/${name}.svg`,
    ),
  brand: name => path.join(packages, `simple-icons/icons/${name}.svg`),
  part: name => path.join(parts, `${name}.svg`),
}

/** Replaces each `<use>` by the shapes of its file, which take the colour of their surroundings. */
const withParts = (source: string): string =>
  source.replace(/<use href="(\w+):([\w-]+)"([^>]*)\/>/g, (_use, family, name, attributes) => {
    const part = fs.readFileSync(families[family]!(name), 'utf8')
    const [, box, shapes] = part.match(/viewBox="([^"]+)"[^>]*>(.*)<\/svg>/s)!
    return `<svg viewBox="${box}"${attributes}>${withParts(shapes!.replace(/<title>.*?<\/title>/, ''))}</svg>`
  })

function draw(file: string): number {
  const source = fs.readFileSync(file, 'utf8')
  const [head] = source.match(/<svg[^>]*>/)!
  const width = Number(head.match(/\swidth="([\d.]+)"/)![1])
  // Blurred pictures look the same in a lower resolution: such a source lists its densities.
  const [, wished] = head.match(/data-densities="([^"]+)"/) ?? []
  const densities = wished?.split(' ').map(Number) ?? DENSITIES
  const svg = withParts(/\sfill="/.test(head) ? source : source.replace('<svg', '<svg fill="#fff"'))
  return densities.reduce((bytes, density) => {
    const pixels = Math.max(1, Math.round(width * POINTS_PER_UNIT * density))
    const picture = new Resvg(svg, {
      fitTo: { mode: 'width', value: pixels },
      font: { loadSystemFonts: false },
    }).render()
    const png = encodePng(picture)
    fs.writeFileSync(file.replace(/\.svg$/, density === 1 ? '.png' : `@${density}x.png`), png)
    return bytes + png.length
  }, 0)
}

const wanted = process.argv.slice(2).map(name => path.resolve(name))
const sources = fs
  .readdirSync(assets, { recursive: true, encoding: 'utf8' })
  .map(name => path.join(assets, name))
  .filter(file => file.endsWith('.svg') && !file.startsWith(parts))
  .filter(file => !wanted.length || wanted.some(name => file.startsWith(name)))
const bytes = sources.reduce((sum, file) => sum + draw(file), 0)
console.log(`${sources.length} pictures, ${Math.round(bytes / 1024)} KB`)
