/*
 * Builds its drawing by handing `person` a palette, a hair style and sky colours.
 */
import { person } from './person'

export const drawing = person({
  hair: '#8a4a3c',
  hairDeep: '#4a2238',
  skin: '#f0c19c',
  skinDeep: '#b06a6a',
  iris: '#7fc4a0',
  coat: '#4a5f9c',
  coatDark: '#222a5a',
  scarf: '#e8a25c',
  style: 'long',
  sky: ['#141a4a', '#3c3a80', '#c4789a'],
})
