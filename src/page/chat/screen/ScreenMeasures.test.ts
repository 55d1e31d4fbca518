import { expect, test, vi } from 'vitest'
import { ScreenMeasures } from './ScreenMeasures'

vi.mock('../../../native/platform', () => ({ isAndroid: true, isIPhone: false }))

test.each([
  ['a window without the system’s bars', { width: 390, height: 844 }, 844],
  ['a root view without the keyboard', { width: 390, height: 500 }, 776],
  ['a root view that is still lying', { width: 844, height: 390 }, 776],
])('the scene fills the screen of an Android: %s', (_case, windowLayout, height) => {
  const measures = new ScreenMeasures({ layout: { windowLayout, setWindowLayout() {} } } as never)
  measures.window = { width: 390, height: 776 }
  expect([measures.width, measures.height]).toEqual([390, height])
})
