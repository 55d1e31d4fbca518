// Draws the media of the world: make.ts <role | pictures | all> [names of pictures or clips …]. Without names, everything of a role.
import { execFileSync } from 'node:child_process'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { POSTERS, TRANSLATED } from '../types'
import { world } from '../world'
import { MOTIONS } from './kit/motion'
import { openStudio, type Studio } from './openStudio'

const media = path.join(import.meta.dirname, '../media')
const PICTURES = [
  'avatar',
  'portrait',
  'cutout',
  'background',
  'cut-scene',
  'cut-scene-2',
  'cut-scene-3',
  'gift',
  'photo',
  'photo-hidden',
  ...[1, 2, 3, 4].flatMap(film => [`film-${film}`, `film-${film}-cover`]),
]
/** Pictures that are the same for both outfits. */
const ONCE = PICTURES.filter(name => name !== 'cutout' && name !== 'background')
const ROLES = ['fox', 'robot', 'owl', 'cat', 'dragon', 'girl']
/** Figures for roles that users make. They have neither moments nor films. */
const FIGURES = ['woman', 'man', 'spirit']
/** Clips for touches. */
const TOUCHED = ['petted', 'shining']
const [wanted = '', ...names] = process.argv.slice(2)

interface Job {
  role: string
  outfit: number
  name: string
}

/**
 * Compresses a clip. The browser's own encoder makes files ten times larger, or a poor first frame that is visible in
 * every loop; so it records in high quality, and ffmpeg encodes slowly.
 */
function pack(clip: Buffer, target: string) {
  const raw = path.join(fs.mkdtempSync(path.join(os.tmpdir(), 'clip-')), 'raw.mp4')
  fs.writeFileSync(raw, clip)
  const how =
    '-an -c:v libvpx-vp9 -crf 38 -b:v 0 -g 300 -deadline good -cpu-used 1 -row-mt 1 -pix_fmt yuv420p'
  const colours = '-color_range tv -movflags +faststart'
  execFileSync('ffmpeg', ['-v', 'error', '-y', '-i', raw, ...`${how} ${colours}`.split(' '), target])
  fs.rmSync(path.dirname(raw), { recursive: true })
}

/** Draws jobs in one page until none is left; several pages do so in parallel. */
async function work(studio: Studio, jobs: Job[]) {
  const page = await studio.page()
  for (let job = jobs.shift(); job; job = jobs.shift()) {
    const title = world.roles.find(({ folder }) => folder === job?.role)?.name.zh ?? ''
    const made = await page.evaluate(
      async job => {
        const { make } = await import(job.studio)
        return make(job)
      },
      { ...job, title, studio: '/sandbox/world/studio/kit/make' },
    )
    if (!made) continue
    const { file, base64 } = made
    const target = path.join(media, job.role, file)
    fs.mkdirSync(path.dirname(target), { recursive: true })
    const data = Buffer.from(base64, 'base64')
    if (file.endsWith('.mp4')) pack(data, target)
    else fs.writeFileSync(target, data)
    console.log(`${job.role}/${file}`, `${Math.round(fs.statSync(target).size / 1024)} KB`)
  }
}

const isWanted = (name: string) => !names.length || names.includes(name)
const ofRole = (role: string): Job[] =>
  [0, 1].flatMap(outfit =>
    [...PICTURES, ...Object.keys(MOTIONS)]
      .filter(name => isWanted(name) && (outfit === 0 || !ONCE.includes(name)))
      .map(name => ({ role, outfit, name })),
  )
const ofFigure = (role: string): Job[] =>
  ['cutout', 'background', ...Object.keys(MOTIONS)]
    .filter(name => isWanted(name) && !TOUCHED.includes(name))
    .map(name => ({ role, outfit: 0, name }))
/** The group's poster contains a text, so each language has its own. */
const IN_LANGUAGES = ['zh', ...TRANSLATED].map(language => `fan-group-${language}`)
const single: Job[] = [...POSTERS, ...IN_LANGUAGES]
  .filter(isWanted)
  .map(name => ({ role: 'pictures', outfit: 0, name }))
const jobs =
  wanted === 'all'
    ? [...ROLES.flatMap(ofRole), ...FIGURES.flatMap(ofFigure), ...single]
    : wanted === 'pictures'
      ? single
      : (FIGURES.includes(wanted) ? ofFigure : ofRole)(wanted)
const studio = await openStudio()
await Promise.all([1, 2, 3].map(() => work(studio, jobs)))
await studio.close()
