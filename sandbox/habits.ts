import type { IncomingFrame } from '../src/page/chat/frames'

/** What the real servers may do otherwise than the sandbox; its README explains each. */
export const HABITS = [
  ...(['polled', 'early', 'late', 'twice', 'bare', 'unhashed'] as const),
  ...(['hasty', 'eager', 'wordless', 'endless', 'wordy'] as const),
  ...(['texts', '200', 'sparse', 'behind', 'expiring'] as const),
]
export type Habit = (typeof HABITS)[number]

/** Milliseconds: more than phones wait for a pushed scene. */
const LATE = 4000
/** Milliseconds: enough for phones to deal with the previous frame. */
const SOON = 300

const OF_ROLE = [
  ...['exactAge', 'occupation', 'description', 'aiCharacterDesc', 'imageStyle', 'imageList', 'ttsConfig'],
  ...['likeNum', 'creator', 'shareTitle', 'shareDesc', 'shareLogoUrl', 'pushAskTitle', 'pushAskContent'],
]
/** Fields that are missing: in frames by habit, in `sparse` responses by path. */
const MISSING: Record<string, string[]> = {
  polled: ['sceneCheck', 'scenePush', 'roleList'],
  bare: ['backgroundDetail', 'shortDesc', 'description', 'endTime'],
  unhashed: ['backgroundMD5'],
  '/api/badge/checkin/claim': ['status', 'diamondAmount'],
  '/api/badge/chatModel/info': [
    ...['description', 'defaultModelId', 'propName', 'validDays'],
    ...['currentTierName', 'currentTierLevel', 'currentTierEndDate'],
  ],
  '/api/character/appCharacterDetail': OF_ROLE,
  '/api/character/getCharacterInfo': OF_ROLE,
  '/api/character/queryCharacterClothList': ['compressionClothFileUrl', 'location'],
}

/** Numbers that are text with `texts`, like all about the relationship. */
const NUMBERS = /^(id|.*Id|level|pricing|alreadyHaveType|diamondCnt|sampleRate)$/

/** Returns the data of a response, or without a path a frame, as servers with these habits send it. */
export function reworded<Value>(value: Value, habits: readonly Habit[], path?: string): Value {
  if (!habits.length) return value
  const sources = path ? [habits.includes('sparse') ? path : ''] : habits
  const missing = sources.flatMap(source => MISSING[source] ?? [])
  return JSON.parse(JSON.stringify(value ?? null), function (name, inner) {
    if (missing.includes(name)) return
    if (typeof inner !== 'number' || !habits.includes('texts')) return inner
    return NUMBERS.test(name) || 'likingDegreeValue' in this ? String(inner) : inner
  })
}

/** Returns the frames that servers with these habits send in place of one. */
export function framesFor(frame: IncomingFrame, habits: readonly Habit[]): IncomingFrame[] {
  // Only scenes that weren't requested have a receipt.
  if (habits.includes('polled') && 'sceneReceipt' in frame) return []
  const sent = reworded(frame, habits)
  if (sent.type !== 'tts' || (sent.state !== 'sentence_end' && sent.state !== 'stop')) return [sent]
  if (habits.includes('endless')) return []
  if (!habits.includes('wordless') || sent.state === 'stop') return [sent]
  const start = { ...sent, state: 'sentence_start' } as const
  return [sent, start, sent, { ...start, audioTextType: 'sound', text: '♪' }, sent]
}

/** Returns after how many milliseconds such servers send a frame: once, or several times. */
export function delaysOf({ type }: IncomingFrame, habits: readonly Habit[]): number[] {
  const isReady = type === 'ready_new'
  if (!isReady && type !== 'storyboard' && type !== 'scene_checked') return [0]
  const delay = isReady ? habits.includes('early') && SOON : habits.includes('late') && LATE
  return habits.includes('twice') ? [+delay, +delay + SOON] : [+delay]
}
