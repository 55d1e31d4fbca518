// Moves each role to the left of its background to make room for the user, for pictures of both: together.ts. Needed
// after a role's background or cut-out has changed.
import { execFileSync } from 'node:child_process'
import fs from 'node:fs'
import path from 'node:path'

const media = path.join(import.meta.dirname, '../media')
const ffmpeg = (...words: string[]) =>
  execFileSync(
    'ffmpeg',
    ['-v', 'error', '-y', ...words, '-frames:v', '1', '-pix_fmt', 'yuvj420p', '-q:v', '5'],
    {},
  )
const beside = '[0]scale=640:640[place];[1]scale=326:-1[role];[place][role]overlay=12:96'

for (const background of fs.globSync('**/background.webp', { cwd: media })) {
  const at = path.join(media, path.dirname(background))
  const files = ['-i', path.join(at, 'background.webp'), '-i', path.join(at, 'cutout.webp')]
  ffmpeg(...files, '-filter_complex', beside, path.join(at, 'together.jpg'))
}
// Background for roles that users make.
ffmpeg(
  '-i',
  path.join(media, 'woman/outfit-1/background.webp'),
  '-vf',
  'scale=640:640',
  path.join(media, 'pictures/town.jpg'),
)
