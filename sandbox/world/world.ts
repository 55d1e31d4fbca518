import path from 'node:path'
import { neighbours } from './neighbours/neighbours'
import { cat } from './roles/cat'
import { catTranslations } from './roles/catTranslations'
import { dragon } from './roles/dragon'
import { dragonTranslations } from './roles/dragonTranslations'
import { fox } from './roles/fox'
import { foxTranslations } from './roles/foxTranslations'
import { girl } from './roles/girl'
import { girlTranslations } from './roles/girlTranslations'
import { owl } from './roles/owl'
import { owlTranslations } from './roles/owlTranslations'
import { robot } from './roles/robot'
import { robotTranslations } from './roles/robotTranslations'
import { translated } from './roles/telling'
import { type MediaFile, POSTERS, type Poster, type World } from './types'

export const world: World = {
  media: path.join(import.meta.dirname, 'media'),
  roles: [
    translated(fox, foxTranslations),
    translated(robot, robotTranslations),
    translated(owl, owlTranslations),
    translated(cat, catTranslations),
    translated(dragon, dragonTranslations),
    translated(girl, girlTranslations),
  ],
  neighbours,
  posters: Object.fromEntries(POSTERS.map(name => [name, `pictures/${name}.webp`])) as Record<
    Poster,
    MediaFile
  >,
}
