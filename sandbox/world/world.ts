import path from 'node:path'
import { cat } from './roles/cat'
import { dragon } from './roles/dragon'
import { fox } from './roles/fox'
import { girl } from './roles/girl'
import { owl } from './roles/owl'
import { robot } from './roles/robot'
import { type MediaFile, POSTERS, type Poster, type World } from './types'

export const world: World = {
  media: path.join(import.meta.dirname, 'media'),
  roles: [fox, robot, owl, cat, dragon, girl],
  posters: Object.fromEntries(POSTERS.map(name => [name, `pictures/${name}.webp`])) as Record<
    Poster,
    MediaFile
  >,
}
