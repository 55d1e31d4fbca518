// Draws the pictures and films of the roles' moments: moments.ts <role | all> [ids of stories …, dramas]. Without ids,
// everything of a role.
import { execFileSync } from 'node:child_process'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import type { Page } from 'playwright-core'
import { LIVES } from '../moments/lives'
import type { Snapshot, Story } from '../moments/types'
import { lengthOf, SCENES } from './kit/snapshots'
import { openStudio } from './openStudio'

/**
 * Path as the page's server sees it, from the project root. Node never imports these modules; the
 * page does, inside `evaluate`.
 */
const KIT = '/sandbox/world/studio/kit'
/** Duration of a drama in seconds. */
const MINUTE = 60
/** Second that the cover shows. */
const COVER_AT = 12

const [wanted = '', ...ids] = process.argv.slice(2)
const media = path.join(import.meta.dirname, '../media')
const work = fs.mkdtempSync(path.join(os.tmpdir(), 'moments-'))
/**
 * No ids means everything. The word `dramas` goes through the same test as a story's id, so it can
 * be asked for alone.
 */
const isWanted = (id: string) => !ids.length || ids.includes(id)

/**
 * Splits at single spaces, so no file path put into `words` may contain one. A failing ffmpeg
 * throws and ends the run.
 */
const ffmpeg = (words: string) =>
  execFileSync('ffmpeg', ['-v', 'error', '-y', ...words.split(' ')], { stdio: 'inherit' })
const VP9 =
  '-c:v libvpx-vp9 -b:v 0 -deadline good -cpu-used 2 -row-mt 1 -pix_fmt yuv420p -movflags +faststart'

/**
 * The callback runs in the browser and can't see this module's variables, so they travel in the
 * argument. The film comes back as base64 text, because the result of `evaluate` must be
 * serialisable.
 */
const filmOf = (page: Page, role: string, shot: Snapshot, scene?: number): Promise<string> =>
  page.evaluate(
    async ({ kit, role, shot, scene }) =>
      (await import(`${kit}/filmMoments`)).drawFilm(role, shot, scene) as Promise<string>,
    { kit: KIT, role, shot, scene },
  )

async function story(page: Page, role: string, { id, pictures }: Story) {
  const at = path.join(media, role, 'moments', id)
  fs.mkdirSync(path.dirname(at), { recursive: true })
  for (const [index, shot] of pictures.entries()) {
    const { large, small } = await page.evaluate(
      async ({ kit, role, shot }) =>
        (await import(`${kit}/filmMoments`)).drawPicture(role, shot) as Promise<
          Record<'large' | 'small', string>
        >,
      { kit: KIT, role, shot },
    )
    fs.writeFileSync(`${at}-${index + 1}.webp`, large, 'base64')
    fs.writeFileSync(`${at}-${index + 1}-small.webp`, small, 'base64')
  }
  const raw = path.join(work, `${role}-${id}.mp4`)
  fs.writeFileSync(raw, await filmOf(page, role, pictures[0]!), 'base64')
  // The raw film stays in the work folder; only this smaller one, silent and at 24 frames a
  // second, reaches the media folder.
  ffmpeg(`-i ${raw} -an ${VP9} -r 24 -crf 42 ${at}.mp4`)
  console.log(`${role}/${id}`, `${Math.round(fs.statSync(`${at}.mp4`).size / 1024)} KB`)
}

/** Makes the role's drama with its own music, in portrait and landscape format. */
async function dramas(page: Page, role: string, stories: Story[]) {
  const music = path.join(work, `${role}.raw`)
  // The seed depends on the role's name alone, so a new run asks for the same tune: `cat` gives 7
  // * 3 + 99 = 120.
  const samples = await page.evaluate(
    async ({ kit, seed, seconds }) =>
      (await import(`${kit}/music`)).musicBox(seed, seconds) as Promise<number[]>,
    { kit: KIT, seed: 7 * role.length + role.charCodeAt(0), seconds: MINUTE },
  )
  // Raw 16-bit samples without a header, hence the format, rate and channel count spelled out in
  // `sound`. Fractions are cut off here, so `musicBox` has to deliver the full integer range.
  fs.writeFileSync(music, Int16Array.from(samples))
  const join = (name: string, scenes: string[]) => {
    const list = path.join(work, `${role}-${name}.txt`)
    fs.writeFileSync(list, scenes.map(file => `file '${file}'\n`).join(''))
    const sound = `-f s16le -ar 48000 -ac 1 -i ${music} -c:a libopus -b:a 40k`
    const target = path.join(media, role, 'moments', `drama-${name}.mp4`)
    ffmpeg(`-f concat -safe 0 -i ${list} ${sound} -t ${MINUTE} ${VP9} -r 24 -crf 46 ${target}`)
    ffmpeg(
      `-ss ${COVER_AT} -i ${target} -frames:v 1 -c:v libwebp -quality 80 ${target.replace('mp4', 'webp')}`,
    )
    console.log(`${role}/drama-${name}`, `${Math.round(fs.statSync(target).size / 1024)} KB`)
  }
  /** Repeats a scene until it fills its time: it ends in the pose in which it starts. */
  const lasting = (file: string, shot: Snapshot, seconds: number) =>
    Array<string>(seconds / lengthOf(shot)).fill(file)
  const wide: string[] = []
  for (let scene = 0; scene < SCENES; scene++) {
    const file = path.join(work, `${role}-scene-${scene}.mp4`)
    // Takes every second story: scene 0 shows story 0, scene 1 story 2. A role therefore needs at
    // least 2 * SCENES - 1 stories.
    const shot = stories[scene * 2]!.pictures[0]!
    fs.writeFileSync(file, await filmOf(page, role, shot, scene), 'base64')
    // The scene's time must be a whole multiple of the shot's length, as `Array` throws on a
    // fractional size.
    wide.push(...lasting(file, shot, MINUTE / SCENES))
  }
  join('wide', wide)
  // Twelve stories of 5 seconds fill the minute. Their finished films are read from the media
  // folder, so they must exist already when only `dramas` is asked for.
  const upright = stories
    .slice(0, 12)
    .flatMap(({ id, pictures }) =>
      lasting(path.join(media, role, 'moments', `${id}.mp4`), pictures[0]!, MINUTE / 12),
    )
  join('upright', upright)
}

const studio = await openStudio()
const page = await studio.page()
for (const [role, { stories }] of Object.entries(LIVES)) {
  if (wanted !== 'all' && wanted !== role) continue
  // Stories come first, since the upright drama is joined from their films.
  for (const one of stories.filter(({ id }) => isWanted(id))) await story(page, role, one)
  if (isWanted('dramas')) await dramas(page, role, stories)
}
fs.rmSync(work, { recursive: true })
await studio.close()
