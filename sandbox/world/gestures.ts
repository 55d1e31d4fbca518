/*
 * Builds lines that consist of a bracketed gesture in five languages, one for each listed
 * expression. The lookup rebuilds the id from the same pattern as the builder, so both must change
 * together. A missing or unknown expression gets the first entry, which therefore has to remain
 * the calm one.
 */
import type { Line } from './types'

/**
 * The labelled tuple demands exactly five translations in this order. Chinese and Japanese get
 * full-width brackets, the others plain ones.
 */
const gesture = (
  expression: string,
  ...[en, zh, es, ja, ko]: [en: string, zh: string, es: string, ja: string, ko: string]
): Line => ({
  id: `gesture-${expression}`,
  to: [],
  text: { en: [`(${en})`], zh: [`（${zh}）`], es: [`(${es})`], ja: [`（${ja}）`], ko: [`(${ko})`] },
})

/** Gestures for lines that have none, for users who want to read gestures. */
export const GESTURES: Line[] = [
  gesture(
    'calm',
    'leans a little closer',
    '往你身边靠了靠',
    'se acerca un poco',
    '少し身を寄せる',
    '조금 더 다가온다',
  ),
  gesture(
    'happy',
    'beams at you',
    '冲你笑弯了眼',
    'te sonríe de oreja a oreja',
    '満面の笑みを向ける',
    '너를 보며 활짝 웃는다',
  ),
  gesture(
    'sad',
    'looks down for a moment',
    '低头沉默了一会儿',
    'baja la mirada un momento',
    'しばらくうつむく',
    '잠시 고개를 숙인다',
  ),
  gesture(
    'surprised',
    'looks up with wide eyes',
    '睁大了眼睛',
    'te mira con los ojos muy abiertos',
    '目を丸くする',
    '눈이 휘둥그레진다',
  ),
  gesture(
    'shy',
    'looks away, smiling',
    '笑着别过脸去',
    'aparta la mirada, sonriendo',
    'はにかんで目をそらす',
    '웃으며 고개를 돌린다',
  ),
  gesture('curious', 'tilts the head', '歪了歪头', 'ladea la cabeza', '首をかしげる', '고개를 갸웃한다'),
]

/** Returns the gesture that matches an expression. */
export const gestureFor = (expression = 'calm'): Line =>
  GESTURES.find(({ id }) => id === `gesture-${expression}`) ?? GESTURES[0]!
