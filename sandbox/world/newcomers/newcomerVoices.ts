import type { Texts } from '../types'
import { newcomerLines } from './newcomerLines'

/** A voice that users can give to their roles. */
interface NewcomerVoice {
  /** Also names the folder of its recordings. */
  id: string
  title: Texts
  content: Texts
  tag: Texts
  gender: 1 | 2
}

/** Dialogue languages that all these voices support. */
export const SPOKEN_LANGUAGES = ['en-US', 'zh-CN', 'zh-TW']
const SOFT = { en: 'Soft', zh: '温柔', es: 'Suave', ja: 'やさしい', ko: '부드러움' }
const STRONG = { en: 'Clear', zh: '清亮', es: 'Clara', ja: '澄んだ声', ko: '맑음' }

export const NEWCOMER_VOICES: NewcomerVoice[] = [
  {
    id: 'calm',
    title: { en: 'Soft lantern', zh: '暖灯', es: 'Farol suave', ja: 'やわらかな灯り', ko: '은은한 등불' },
    content: {
      en: 'Warm and unhurried',
      zh: '温暖，不急不忙',
      es: 'Cálida y sin prisa',
      ja: 'あたたかく、ゆったり',
      ko: '따뜻하고 느긋해요',
    },
    tag: SOFT,
    gender: 2,
  },
  {
    id: 'bright',
    title: { en: 'Morning bell', zh: '晨铃', es: 'Campana del alba', ja: '朝の鈴', ko: '아침 종' },
    content: {
      en: 'Light, with a smile in it',
      zh: '轻快，带着笑意',
      es: 'Ligera, con una sonrisa',
      ja: '軽やかで、笑みがこもる',
      ko: '가볍고 웃음이 배어 있어요',
    },
    tag: STRONG,
    gender: 2,
  },
  {
    id: 'deep',
    title: { en: 'Old harbour', zh: '旧港', es: 'Puerto viejo', ja: '古い港', ko: '오래된 항구' },
    content: {
      en: 'Low and steady',
      zh: '低沉而安稳',
      es: 'Grave y serena',
      ja: '低く、落ち着いた声',
      ko: '낮고 차분해요',
    },
    tag: SOFT,
    gender: 1,
  },
  {
    id: 'clear',
    title: { en: 'North wind', zh: '北风', es: 'Viento del norte', ja: '北風', ko: '북풍' },
    content: {
      en: 'Plain and awake',
      zh: '干净，清醒',
      es: 'Sobria y despierta',
      ja: 'すっきり、はっきり',
      ko: '담백하고 또렷해요',
    },
    tag: STRONG,
    gender: 1,
  },
]

/** Id of the line that is used as a voice's sample. */
export const SAMPLE = 'hello-2'

/** The voices in the form that `studio/voices.ts` needs to record their lines. */
export const newcomerSpeakers = NEWCOMER_VOICES.map(({ id, title }) => ({
  folder: `newcomer-${id}`,
  name: title,
  lines: newcomerLines,
}))
