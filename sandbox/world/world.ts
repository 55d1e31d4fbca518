import path from 'node:path'
import { fox } from './roles/fox'
import type { World } from './types'

export const world: World = {
  media: path.join(import.meta.dirname, 'media'),
  roles: [fox],
}
