import type { Texts } from '../types'
import { newcomerLines } from './newcomerLines'

/** A voice that people can give to a role. */
interface NewcomerVoice {
  /** Also the folder of its lines. */
  id: string
  title: Texts
  content: Texts
  tag: Texts
  gender: 1 | 2
}

/** Dialogue languages that all of them speak. */
export const SPOKEN_LANGUAGES = ['en-US', 'zh-CN', 'zh-TW']
const SOFT = { en: 'Soft', zh: '温柔' }
const STRONG = { en: 'Clear', zh: '清亮' }

export const NEWCOMER_VOICES: NewcomerVoice[] = [
  {
    id: 'calm',
    title: { en: 'Soft lantern', zh: '暖灯' },
    content: { en: 'Warm and unhurried', zh: '温暖，不急不忙' },
    tag: SOFT,
    gender: 2,
  },
  {
    id: 'bright',
    title: { en: 'Morning bell', zh: '晨铃' },
    content: { en: 'Light, with a smile in it', zh: '轻快，带着笑意' },
    tag: STRONG,
    gender: 2,
  },
  {
    id: 'deep',
    title: { en: 'Old harbour', zh: '旧港' },
    content: { en: 'Low and steady', zh: '低沉而安稳' },
    tag: SOFT,
    gender: 1,
  },
  {
    id: 'clear',
    title: { en: 'North wind', zh: '北风' },
    content: { en: 'Plain and awake', zh: '干净，清醒' },
    tag: STRONG,
    gender: 1,
  },
]

/** The line by which people get to know a voice. */
export const SAMPLE = 'hello-2'

/** Who speaks the lines, as the studio knows them. */
export const newcomerSpeakers = NEWCOMER_VOICES.map(({ id, title }) => ({
  folder: `newcomer-${id}`,
  name: title,
  lines: newcomerLines,
}))
