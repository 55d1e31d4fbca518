/*
 * Turns Chinese text into numbered pinyin with simple punctuation. The custom readings are
 * registered when the module loads, before anyone can call `pinyin`. That function reads the whole
 * text into syllables, deals them out to the words found by the segmenter, and respells each one
 * through the two tables.
 */
import { customPinyin, pinyin as read } from 'pinyin-pro'

// Words that the dictionary reads wrongly.
customPinyin({
  数数: 'shǔ shù',
  数过: 'shǔ guò',
  数脚: 'shǔ jiǎo',
  长出: 'zhǎng chū',
  着数: 'zhe shǔ',
  翼翼地: 'yì yì de',
  僵硬地: 'jiāng yìng de',
  次没落: 'cì méi là',
  想得: 'xiǎng de',
  通得: 'tōng de',
  离得: 'lí de',
  收得: 'shōu de',
  泡得: 'pào de',
  坐得: 'zuò de',
  看着凉: 'kàn zhe liáng',
  勺子: 'sháo zi',
  我得: 'wǒ děi',
  呼气得: 'hū qì děi',
  这得: 'zhè děi',
  得取: 'děi qǔ',
  得花: 'děi huā',
  得配: 'děi pèi',
  得对: 'děi duì',
  都得: 'dōu děi',
  光得: 'guāng děi',
  得松: 'děi sōng',
  过得: 'guò de',
  听得: 'tīng de',
  走得: 'zǒu de',
  烫得: 'tàng de',
  画得: 'huà de',
  讲得: 'jiǎng de',
  翻得: 'fān de',
  来得: 'lái de',
  气得: 'qì de',
  睡得: 'shuì de',
  量得: 'liáng de',
  装得: 'zhuāng de',
  亮得: 'liàng de',
  写得: 'xiě de',
  转得: 'zhuàn de',
  配得: 'pèi de',
  摸得: 'mō de',
  闻得: 'wén de',
  象得: 'xiàng de',
  答得: 'dá de',
  做得: 'zuò de',
  信得: 'xìn de',
  花得: 'huā de',
  高兴得: 'gāo xìng de',
  准备得: 'zhǔn bèi de',
  重要得: 'zhòng yào de',
  得很: 'de hěn',
  地亮: 'de liàng',
  昼夜地: 'zhòu yè de',
  慢慢地: 'màn màn de',
  多多地: 'duō duō de',
  坚定地: 'jiān dìng de',
  在数: 'zài shǔ',
  数了: 'shǔ le',
  数到: 'shǔ dào',
  数浪: 'shǔ làng',
  数你: 'shǔ nǐ',
  数我: 'shǔ wǒ',
  长个: 'zhǎng gè',
  长高: 'zhǎng gāo',
  在长: 'zài zhǎng',
  长在: 'zhǎng zài',
  长了: 'zhǎng le',
  长到: 'zhǎng dào',
  馆长: 'guǎn zhǎng',
  船长: 'chuán zhǎng',
  种进: 'zhòng jìn',
  种下: 'zhòng xià',
  我种: 'wǒ zhòng',
  不种: 'bú zhòng',
  只懂: 'zhǐ dǒng',
  只知: 'zhǐ zhī',
  先种: 'xiān zhòng',
  只写: 'zhǐ xiě',
  只飞: 'zhǐ fēi',
  只会: 'zhǐ huì',
  只沾: 'zhǐ zhān',
  只亮: 'zhǐ liàng',
  只洒: 'zhǐ sǎ',
  只着了: 'zhǐ zháo le',
  只不过: 'zhǐ bú guò',
  只需要: 'zhǐ xū yào',
  活儿干: 'huó ér gàn',
  干了什么: 'gàn le shén me',
  是干这: 'shì gàn zhè',
  干过: 'gàn guò',
  倒了杯: 'dào le bēi',
  倒杯: 'dào bēi',
  倒茶: 'dào chá',
  缝缝: 'féng féng',
  空着: 'kòng zhe',
  有空: 'yǒu kòng',
  不着: 'bù zháo',
  栗子: 'lì zi',
  灯转: 'dēng zhuàn',
  自己长: 'zì jǐ zhǎng',
  只听: 'zhǐ tīng',
  只看: 'zhǐ kàn',
  只认得: 'zhǐ rèn de',
  只记得: 'zhǐ jì de',
  只画: 'zhǐ huà',
  就着: 'jiù zháo',
  脑子: 'nǎo zi',
  梯子: 'tī zi',
  箱子: 'xiāng zi',
  炉子: 'lú zi',
  家子: 'jiā zi',
  勇敢地: 'yǒng gǎn de',
  轻轻地: 'qīng qīng de',
  站得: 'zhàn de',
  开得: 'kāi de',
  看得见: 'kàn de jiàn',
  吵吵闹闹: 'chǎo chǎo nào nào',
  还回来: 'huán huí lái',
  倒出来: 'dào chū lái',
  谁: 'shéi',
})

/** Spellings for syllables that the synthesiser reads wrongly. */
const SOUNDS: Record<string, string> = { me5: ' [[m@11]] ', ng4: 'en4' }

/**
 * Reduces Chinese marks to the few used as pauses. A mark that is missing here is dropped by the
 * filter in `pinyin`.
 */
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

/**
 * Chinese has no spaces between words, so their boundaries have to be found.
 */
const words = new Intl.Segmenter('zh', { granularity: 'word' })

/**
 * Converts Chinese text to numbered pinyin, for a synthesiser that can't read characters. Syllables of a word stay
 * together, which sounds more natural.
 */
export function pinyin(text: string): string {
  // Reads the text in one go, because readings and tone changes depend on neighbouring characters,
  // even across words.
  const syllables = read(text, { toneType: 'num', type: 'array', toneSandhi: true })
  let at = 0
  const spoken = [...words.segment(text)].map(({ segment }) => {
    // Relies on one array entry per character, marks included. Spreading the segment counts whole
    // characters rather than UTF-16 units, which keeps `at` in step with rare characters, too.
    const word = syllables.slice(at, at + [...segment].length)
    at += word.length
    return word
      .map(syllable => {
        // The neutral tone is 5 instead of 0, and ü is written v: le0 becomes le5.
        const numbered = syllable.replace(/0$/, '5').replaceAll('ü', 'v')
        // `SOUNDS` expects the converted spelling, so me0 is found as me5; marks are looked up
        // unchanged.
        return SOUNDS[numbered] ?? STOPS[syllable] ?? numbered
      })
      .filter(syllable => /[a-z,.!?]/.test(syllable))
      .join('')
  })
  // Words that lost everything to the filter are now empty and would leave double spaces.
  return spoken.filter(Boolean).join(' ')
}
