import { expect, test } from 'vitest'
import { type SheetWishes, sheetLayout } from './sheetLayout'

const upright = { width: 390, height: 844, insets: { top: 47, bottom: 34, left: 0, right: 0 } }
const lying = { width: 844, height: 390, insets: { top: 0, bottom: 21, left: 47, right: 47 } }

const layout = (phone: typeof upright, wishes: SheetWishes, keyboard = 0) => {
  const { box, frame, ...rest } = sheetLayout({ ...phone, keyboard, scaleWidth: 390 }, wishes)
  return { ...rest, ...box, frame }
}

test.each<[string, ReturnType<typeof layout>, Partial<ReturnType<typeof layout>>]>([
  [
    'upright it stands at the lower end, also under the keyboard',
    layout(upright, {}, 300),
    { centered: false, bottom: 0, width: 390, maxHeight: 844 },
  ],
  [
    'a centred one moves above the keyboard',
    layout(upright, { centered: true, portraitWidthRatio: 0.9 }, 300),
    { centered: true, bottom: 300, width: 351, maxHeight: 544 },
  ],
  [
    'lying it takes half the width, in the middle, above the home bar',
    layout(lying, {}),
    { landscape: true, centered: true, bottom: 21, left: 47, width: 375, maxHeight: 369, scale: 1 },
  ],
  ['a tall one may lie over the bars', layout(lying, { isTall: true }), { maxHeight: 0.95 * 390 }],
  ['the keyboard is higher than the home bar', layout(lying, {}, 200), { bottom: 200, maxHeight: 190 }],
  [
    'a phone that reports no bar gets the room that was asked for',
    layout({ ...lying, insets: { top: 0, bottom: 0, left: 0, right: 0 } }, { fallbackBottomInset: 24 }),
    { bottom: 24, width: 422 },
  ],
  [
    'drawn smaller, it keeps its upright design',
    layout({ ...lying, width: 484, height: 300 }, { scaleContent: true }),
    { width: 195, scale: 0.5, maxHeight: 558, frame: { width: 390, height: 558 } },
  ],
  [
    'at the lower end of a lying screen it keeps clear of the bar by itself',
    layout(lying, { centered: false }),
    { bottom: 0, bottomPadding: 21, maxHeight: 369 },
  ],
  [
    'a screen may know better than the window which way up it is',
    layout(upright, { isLandscape: true }),
    { landscape: true, top: 47, width: 195 },
  ],
])('%s', (_case, found, expected) => expect(found).toMatchObject(expected))
