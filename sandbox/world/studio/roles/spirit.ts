/*
 * Builds its drawing by handing `person` a palette, a hair style and the spirit flag.
 */
import { person } from './person'

export const drawing = person({
  hair: '#7fd0b8',
  hairDeep: '#2a6a7a',
  skin: '#c9e0d8',
  skinDeep: '#6a8ab0',
  iris: '#ffc86a',
  coat: '#5a3f8c',
  coatDark: '#24184a',
  scarf: '#d9f0c0',
  style: 'long',
  isSpirit: true,
  sky: ['#0a1a34', '#1f4a5c', '#5aa08c'],
})
