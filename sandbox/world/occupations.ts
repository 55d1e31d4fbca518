import type { Texts } from './types'

/** Singular of a category's name, by its English plural: for a page about a single role. */
export const OCCUPATIONS: Record<string, Texts> = {
  // The occupation is unknown.
  Newcomers: { en: '', zh: '' },
  Keepers: { en: 'Keeper', zh: '守夜人', es: 'Guarda', ja: '守り人', ko: '지킴이' },
  Makers: { en: 'Maker', zh: '手艺人', es: 'Artesanía', ja: '作り手', ko: '장인' },
  Travellers: { en: 'Traveller', zh: '旅人', es: 'Viajante', ja: '旅人', ko: '여행자' },
  Storytellers: { en: 'Storyteller', zh: '说书人', es: 'Cuentista', ja: '語り部', ko: '이야기꾼' },
  Cooks: { en: 'Cook', zh: '料理人', es: 'Chef', ja: '料理人', ko: '요리사' },
  Musicians: { en: 'Musician', zh: '乐手', es: 'Intérprete', ja: '音楽家', ko: '음악가' },
  Healers: { en: 'Healer', zh: '疗愈师', es: 'Terapeuta', ja: '癒し手', ko: '치유사' },
  Dreamers: { en: 'Dreamer', zh: '造梦人', es: 'Artista de sueños', ja: '夢つくり', ko: '꿈 장인' },
}
