import { cat } from './cat'
import { dragon } from './dragon'
import { fox } from './fox'
import { girl } from './girl'
import { owl } from './owl'
import { robot } from './robot'
import type { Life } from './types'

/** By the role's media folder. */
export const LIVES: Record<string, Life> = { fox, robot, owl, cat, dragon, girl }
