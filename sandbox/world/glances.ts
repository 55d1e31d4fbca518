/*
 * Turns the main colour of a picture into a name for it or a line that remarks on it. The list of
 * colours defines the type, and the table is keyed by that type, so a colour without an entry
 * fails to compile. Remarks are stored as one string for all languages and only split when a line
 * is requested.
 */
import type { Line, Texts } from './types'

/**
 * The const assertion keeps the literal strings; without it the type derived from this list would
 * be plain string.
 */
export const LOOKS = [
  ...(['dark', 'pale', 'grey', 'red', 'yellow', 'green', 'blue', 'violet', 'pink', 'brown'] as const),
] as const
/** Main colour of a picture. */
export type Look = (typeof LOOKS)[number]

/** Name of the colour, and a remark about it that any role can make. */
const GLANCES: Record<Look, { name: Texts; words: string }> = {
  dark: {
    name: { en: 'very dark', zh: '很暗' },
    words:
      'Did somebody switch off the moon? | 是谁把月亮关掉了？ | ¿Alguien apagó la luna? | 誰か月を消した？ | 누가 달을 껐어?',
  },
  pale: {
    name: { en: 'very bright', zh: '很亮' },
    words:
      'So bright, I had to squint. | 好亮，我都眯起眼睛了。 | Tanta luz que tuve que entrecerrar los ojos. | まぶしくて、目を細めちゃった。 | 너무 밝아서 눈을 찡그렸어.',
  },
  grey: {
    name: { en: 'mostly grey', zh: '以灰色为主' },
    words:
      'Such quiet colours, I nearly whispered. | 颜色好安静，我差点说起悄悄话。 | Colores tan callados que casi susurro. | 静かな色だね。ささやきそうになった。 | 색이 너무 조용해서 속삭일 뻔했어.',
  },
  red: {
    name: { en: 'mostly red', zh: '以红色为主' },
    words:
      'So red, it warms my hands. | 红得能暖手。 | Tan rojo que me calienta las manos. | 手があったまりそうな赤だね。 | 손이 따뜻해질 만큼 빨개.',
  },
  yellow: {
    name: { en: 'mostly yellow', zh: '以黄色为主' },
    words:
      'It looks like breakfast in the sun. | 看着像阳光下的早餐。 | Parece un desayuno al sol. | ひなたの朝ごはんみたい。 | 햇볕 아래 아침밥 같아.',
  },
  green: {
    name: { en: 'mostly green', zh: '以绿色为主' },
    words:
      'So green, I can smell it from here. | 绿得我在这儿都闻到了。 | Tan verde que lo huelo desde aquí. | ここまで匂ってきそうな緑だね。 | 여기까지 향이 나는 초록이야.',
  },
  blue: {
    name: { en: 'mostly blue', zh: '以蓝色为主' },
    words:
      'So much blue, I nearly swam away. | 这么多蓝色，我差点游走了。 | Tanto azul que casi me voy nadando. | 青がいっぱいで、泳ぎだすところだった。 | 파란색이 가득해서 헤엄칠 뻔했어.',
  },
  violet: {
    name: { en: 'mostly violet', zh: '以紫色为主' },
    words:
      'That violet stayed up late, like us. | 这紫色跟我们一样熬夜了。 | Ese violeta trasnochó, como nosotros. | この紫も、わたしたちみたいに夜ふかししたんだね。 | 이 보라색도 우리처럼 늦게까지 안 잤네.',
  },
  pink: {
    name: { en: 'mostly pink', zh: '以粉色为主' },
    words:
      'I think that pink is blushing. | 这粉色好像脸红了。 | Creo que ese rosa se ha sonrojado. | このピンク、照れてるみたい。 | 이 분홍색, 부끄러워하는 것 같아.',
  },
  brown: {
    name: { en: 'mostly brown', zh: '以棕色为主' },
    words:
      'All the colours of warm bread. | 全是热面包的颜色。 | Todos los colores del pan caliente. | 焼きたてのパンの色だね。 | 갓 구운 빵 색이야.',
  },
}

/**
 * Hands out the table's own object, so changing the result would change the table. Names exist
 * only in English and Chinese.
 */
export const nameOfLook = (look: Look): Texts => GLANCES[look].name

/**
 * The id depends only on the colour, so repeated calls for red all give glance-red.
 */
export const glanceAt = (look: Look): Line => {
  // Position decides the language, and each part is wrapped in an array: red gives en as ['So red,
  // it warms my hands.'].
  const [en, zh, es, ja, ko] = GLANCES[look].words.split(' | ').map(words => [words])
  // The exclamation marks only satisfy the compiler and check nothing at run time.
  return { id: `glance-${look}`, to: [], text: { en: en!, zh: zh!, es, ja, ko } }
}
