/*
 * Hands person one palette with the short style and exports the drawing it returns.
 */
import { person } from './person'

export const drawing = person({
  hair: '#4a5068',
  hairDeep: '#20223a',
  skin: '#d9a27c',
  skinDeep: '#94585a',
  iris: '#8fb4ff',
  coat: '#5f6b54',
  coatDark: '#262f34',
  scarf: '#b8475a',
  style: 'short',
  sky: ['#0d1f40', '#27507a', '#d99a78'],
})
