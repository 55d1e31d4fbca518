import { expect, test } from 'vitest'
import { type OrientationMode, Orientations } from './OrientationPolicy'

const PHONE = { width: 390, height: 844 }
const TABLET = { width: 768, height: 1024 }
const NEARLY = { width: 1600, height: 1000 }

function hold(window: { width: number; height: number }) {
  const told: string[] = []
  const policy = new Orientations({
    window: () => window,
    mergeOptions: (id, { layout }) => told.push(`${id}: ${layout!.orientation!.join(' ')}`),
    lock: {
      lockToPortrait: () => told.push('portrait'),
      lockToLandscapeLeft: () => told.push('left'),
      lockToLandscapeRight: () => told.push('right'),
      supportsLandscapeRight: () => true,
      unlockToAllOrientations: headDown => told.push(headDown ? 'all' : 'sides'),
    },
  })
  return { policy, heard: () => told.splice(0), turn: (next: typeof window) => Object.assign(window, next) }
}

test.each([
  ['a phone keeps a page upright', PHONE, 'SquarePage', ['portrait']],
  ['a phone lets the home screen lie', PHONE, 'ChatPage', ['portrait', 'landscape']],
  ['a tablet lets every page lie', TABLET, 'SquarePage', ['portrait', 'landscape']],
  [
    'a tablet lets the home screen stand on its head',
    TABLET,
    'ChatPage',
    ['portrait', 'landscape', 'upsideDown'],
  ],
  ['1.6 to 1 is nearly square', NEARLY, 'SquarePage', ['portrait', 'landscape']],
])('%s', (_case, window, page, ways) => {
  expect(hold({ ...window }).policy.orientationOptions(page)).toEqual(ways)
})

test('screens and host ask for a way up; the page decides whether it may', () => {
  const { policy, heard } = hold({ ...PHONE })
  const ask = (mode: OrientationMode) => policy.requestVisibleOrientation(mode)
  policy.onPageAppear({ componentId: 'home', componentName: 'ChatPage' })
  expect(heard()).toEqual(['home: portrait landscape', 'sides'])
  ask('left')
  expect(heard()).toEqual(['home: landscape', 'left'])
  ask('left')
  expect(heard()).toEqual([])
  policy.onPageAppear({ componentId: 'square', componentName: 'SquarePage' })
  ask('left')
  expect(heard()).toEqual(['square: portrait', 'portrait'])
  // Requested while the screen is covered: it applies when the screen is back. The host's request was dropped when the
  // screen disappeared.
  policy.requestOrientation('home', 'right')
  policy.onPageDisappear('home')
  policy.onPageAppear({ componentId: 'home', componentName: 'ChatPage' })
  expect(heard()).toEqual(['home: landscape', 'right'])
})

test('only a window that changes the outcome is told on', () => {
  const { policy, heard, turn } = hold({ ...PHONE })
  policy.onPageAppear({ componentId: 'square', componentName: 'SquarePage' })
  heard()
  turn({ width: 0, height: 0 })
  policy.onWindowChange()
  turn({ width: 400, height: 844 })
  policy.onWindowChange()
  expect(heard()).toEqual([])
  turn(TABLET)
  policy.onWindowChange()
  expect(heard()).toEqual(['square: portrait landscape', 'sides'])
})
