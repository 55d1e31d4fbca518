// Makes the pictures and clips of the square's neighbours by recolouring existing figures: neighbours.ts [--pictures |
// --clips] [names …]. Without names, all of them.
import { execFile } from 'node:child_process'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { promisify } from 'node:util'
import { mix, type Triple, toHex, toOklab } from './kit/colour'
import { LOOKS, type Look } from './neighbourLooks'

const run = promisify(execFile)
const media = path.join(import.meta.dirname, '../media')
const scratch = fs.mkdtempSync(path.join(os.tmpdir(), 'neighbours-'))
/** Colours per axis of the lookup table (LUT) that ffmpeg applies. */
const SIDE = 25
const AT_ONCE = 3
const CLIPS = ['calm-1', 'calm-3', 'happy']
const PEOPLE = /^(woman|man|girl)\//

const between = (value: number, from: number, to: number) => {
  const share = Math.min(1, Math.max(0, (value - from) / (to - from)))
  return share * share * (3 - 2 * share)
}

/** Colours of eyes, from pupil to iris, as `roles/` draws them. */
const EYES: Record<string, [string, string]> = {
  woman: ['#241a3c', '#7fc4a0'],
  man: ['#241a3c', '#8fb4ff'],
  spirit: ['#241a3c', '#ffc86a'],
  girl: ['#2a1a44', '#a98bff'],
}
const MOUTH = ['#7a2440', '#7a2f4a', '#ff8a92']

/** Returns the distance of a colour to the line between two others. */
function distance(colour: Triple, from: Triple, to: Triple): number {
  const minus = (one: Triple, other: Triple) => one.map((value, i) => value - other[i]!) as Triple
  const times = (one: Triple, other: Triple) => one.reduce((sum, value, i) => sum + value * other[i]!, 0)
  const [way, own] = [minus(to, from), minus(colour, from)]
  const share = Math.min(1, Math.max(0, times(own, way) / (times(way, way) || 1)))
  return Math.hypot(...minus(own, way.map(value => value * share) as Triple))
}

/** Returns 1 for the colours of a person's eyes and mouth, 0 for clearly different ones. */
function ofFace(colour: Triple, figure: string): number {
  const [dark, iris] = EYES[figure.split('/')[0]!] ?? []
  if (!dark || !iris) return 0
  const steps = [mix(dark, '#000000', 0.3), dark, mix(dark, iris, 0.4), iris, mix(iris, '#ffffff', 0.35)].map(
    toOklab,
  )
  const eyes = steps.slice(1).map((step, i) => distance(colour, steps[i]!, step))
  const mouth = MOUTH.map(toOklab).map(lip => distance(colour, lip, lip))
  return 1 - between(Math.min(...eyes, ...mouth), 0.025, 0.05)
}

/**
 * Rotates a colour's hue and keeps its lightness. Eyes, mouths and skin (light colours from red to yellow) stay
 * unchanged.
 */
function turned(colour: Triple, { turn, hair = 0, figure }: Look, isPerson: boolean): Triple {
  const [light, a, b] = colour
  const hue = (Math.atan2(b, a) * 180) / Math.PI
  const chroma = Math.hypot(a, b)
  const isWarm = isPerson ? between(hue, -12, 12) * (1 - between(hue, 96, 112)) : 0
  const isSkin = isWarm * between(light, 0.5, 0.6)
  // The violet rim light stays unchanged, too.
  const isRim = isPerson
    ? between(chroma, 0.1, 0.14) * between(hue, -95, -85) * (1 - between(hue, -55, -45))
    : 0
  const isFace = ofFace(colour, figure)
  const by = (turn * (1 - isWarm) + hair * (isWarm - isSkin)) * (1 - isRim) * (1 - isFace)
  const angle = ((hue + by) * Math.PI) / 180
  // Coats are drawn in muted colours, which would all look alike after a rotation.
  const vivid = Math.max(chroma, Math.min(0.12, chroma * (2 - isWarm)))
  const strength = isPerson ? vivid + (chroma - vivid) * isFace : chroma
  return [light, strength * Math.cos(angle), strength * Math.sin(angle)]
}

function colours(name: string, look: Look, isPerson: boolean, lift = 0): string {
  const file = path.join(scratch, `${name}.cube`)
  const steps = Array.from({ length: SIDE }, (_, step) => step / (SIDE - 1))
  const two = (share: number) =>
    Math.round(share * 255)
      .toString(16)
      .padStart(2, '0')
  const rows = steps.flatMap(blue =>
    steps.flatMap(green =>
      steps.map(red => {
        const colour = turned(toOklab(`#${two(red)}${two(green)}${two(blue)}`), look, isPerson)
        const hex = toHex(colour.map((value, i) => value + ((i ? 0 : 1) - value) * lift) as Triple)
        return [1, 3, 5]
          .map(from => (Number.parseInt(hex.slice(from, from + 2), 16) / 255).toFixed(4))
          .join(' ')
      }),
    ),
  )
  fs.writeFileSync(file, [`LUT_3D_SIZE ${SIDE}`, ...rows].join('\n'))
  return file
}

const ffmpeg = (...words: string[]) => run('ffmpeg', ['-v', 'error', '-y', '-threads', '2', ...words])

async function pictures(name: string, look: Look, own: string, to: string) {
  const place = { figure: '', place: look.place, turn: look.placeTurn ?? 0 }
  const around = colours(`${name}-place`, place, false, look.lift)
  const webp = ['-c:v', 'libwebp', '-quality', '80', '-frames:v', '1']
  const behind = path.join(media, look.place, 'background.webp')
  const cutout = path.join(media, look.figure, 'cutout.webp')
  // Places the figure as `kit/stage.ts` does, so that the portrait matches the home screen.
  const portrait =
    `[0]lut3d=${around},crop=730:973:275:166,scale=720:960[behind];[1]format=rgba,lut3d=${own},scale=644:-1[front];` +
    '[behind][front]overlay=38:25,split[whole][head];[head]crop=500:500:110:80,scale=320:320[avatar]'
  await ffmpeg(
    ...['-i', behind, '-i', cutout, '-filter_complex', portrait],
    ...['-map', '[whole]', ...webp, path.join(to, 'portrait.webp')],
    ...['-map', '[avatar]', ...webp, path.join(to, 'avatar.webp')],
  )
  await ffmpeg(
    '-i',
    behind,
    '-vf',
    `lut3d=${around},scale=960:960`,
    ...webp,
    path.join(to, 'background.webp'),
  )
  await ffmpeg(
    '-i',
    cutout,
    '-vf',
    `format=rgba,lut3d=${own},scale=480:-1`,
    ...webp,
    path.join(to, 'cutout.webp'),
  )
}

/**
 * Returns the colour of the role's card: the average hue of its portrait, in the strength of the other roles' cards. In
 * front of a lifted background it is light.
 */
async function glow(to: string, { lift }: Look): Promise<string> {
  const one = ['-vf', 'crop=520:600:100:300,scale=1:1:flags=area', '-f', 'rawvideo', '-pix_fmt', 'rgb24', '-']
  const { stdout } = await run('ffmpeg', ['-v', 'error', '-i', path.join(to, 'portrait.webp'), ...one], {
    encoding: 'buffer',
  })
  const [, a, b] = toOklab(`#${stdout.toString('hex')}`)
  if (lift) return toHex([0.95, a, b])
  const strength = 0.09 / Math.max(0.01, Math.hypot(a, b))
  return toHex([0.4, a * strength, b * strength])
}

/** Recolours the clips. Their mask, on the right half, is black and white and stays unchanged. */
async function clips(look: Look, own: string, to: string) {
  const how =
    '-an -c:v libvpx-vp9 -crf 42 -b:v 0 -g 300 -deadline good -cpu-used 3 -pix_fmt yuv420p ' +
    '-colorspace bt709 -color_range tv -movflags +faststart'
  for (const clip of CLIPS.map(name => `${name}.mp4`)) {
    const made = path.join(scratch, `${path.basename(to)}-${clip}`)
    await ffmpeg(
      ...['-i', path.join(media, look.figure, clip), '-vf', `lut3d=${own}`],
      ...how.split(' '),
      made,
    )
    fs.copyFileSync(made, path.join(to, clip))
  }
}

const words = process.argv.slice(2)
const names = words.filter(word => !word.startsWith('--'))
const jobs = Object.entries<Look>(LOOKS).filter(([name]) => !names.length || names.includes(name))
const list = path.join(media, 'neighbours/colours.json')
const glows: Record<string, string> = fs.existsSync(list) ? JSON.parse(fs.readFileSync(list, 'utf8')) : {}
await Promise.all(
  Array.from({ length: AT_ONCE }, async () => {
    for (let job = jobs.shift(); job; job = jobs.shift()) {
      const [name, look] = job
      const to = path.join(media, 'neighbours', name)
      fs.mkdirSync(to, { recursive: true })
      const own = colours(name, look, PEOPLE.test(look.figure))
      if (!words.includes('--clips')) await pictures(name, look, own, to)
      if (!words.includes('--pictures')) await clips(look, own, to)
      glows[name] = await glow(to, look)
      console.log(name)
    }
  }),
)
const sorted = Object.fromEntries(Object.keys(LOOKS).map(name => [name, glows[name]]))
fs.writeFileSync(list, `${JSON.stringify(sorted, null, 2)}\n`)
fs.rmSync(scratch, { recursive: true })
