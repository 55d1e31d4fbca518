import { customPinyin, pinyin as read } from 'pinyin-pro'

// Words whose usual reading is not the one that the dictionary takes.
customPinyin({
  我得: 'wǒ děi',
  这得: 'zhè děi',
  得取: 'děi qǔ',
  过得: 'guò de',
  听得: 'tīng de',
  走得: 'zǒu de',
  烫得: 'tàng de',
  得很: 'de hěn',
  地亮: 'de liàng',
  数你: 'shǔ nǐ',
  数我: 'shǔ wǒ',
  活儿干: 'huó ér gàn',
  栗子: 'lì zi',
  谁: 'shéi',
})

/** The synthesiser reads some syllables wrongly; these spellings sound right. */
const SOUNDS: Record<string, string> = { me5: '[[m@11]]', ng4: 'en4' }

const STOPS: Record<string, string> = {
  '，': ',',
  '、': ',',
  '：': ',',
  '；': ',',
  '。': '.',
  '！': '!',
  '？': '?',
  '…': ',',
}

/** Chinese text as numbered pinyin, for a synthesiser that knows no characters. */
export function pinyin(text: string): string {
  return read(text, { toneType: 'num', type: 'array', toneSandhi: true })
    .map(syllable => {
      const numbered = syllable.replace(/0$/, '5').replaceAll('ü', 'v')
      return SOUNDS[numbered] ?? STOPS[syllable] ?? numbered
    })
    .filter(syllable => /[a-z,.!?]/.test(syllable))
    .join(' ')
}
