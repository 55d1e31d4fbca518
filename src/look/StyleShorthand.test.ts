import { beforeEach, describe, expect, test, vi } from 'vitest'
import { bottomSapce, PIXEL, setLayoutScaleWidth, W } from './LayoutScale'
import { StyleShorthand } from './StyleShorthand'

const platform = vi.hoisted(() => ({ isAndroid: false, isIOS: true }))
vi.mock('../native/platform', () => platform)

beforeEach(() => {
  platform.isAndroid = false
  setLayoutScaleWidth(390)
})

test.each<[string, Parameters<typeof StyleShorthand.superCreate>[0][string], object]>([
  ['a font size brings its line height', { fontSize: 28 }, { fontSize: 14, lineHeight: 20 }],
  ['the short font size brings none', { fs: 28 }, { fontSize: 14 }],
  ['a value can be kept', { h_kv: 44 }, { height: 44 }],
  ['a hairline is two physical pixels', { borderWidth: '1px' }, { borderWidth: 2 * PIXEL }],
  ['numbers that are no lengths stay', { flex: 1, opacity: 0.5 }, { flex: 1, opacity: 0.5 }],
  [
    'shadows are lengths too',
    { shadowOffset: { width: 0, height: 10 } },
    { shadowOffset: { width: 0, height: 5 } },
  ],
  ['a weight is a text', { fw: 600 }, { fontWeight: '600' }],
  [
    'a later key wins over the centring',
    { _center: true, ai: 'flex-end' },
    { justifyContent: 'center', alignItems: 'flex-end' },
  ],
])('%s', (_case, style, expected) => {
  expect(StyleShorthand.superCreate({ style }).style).toEqual(expected)
})

test("content at the screen's bottom edge gets the room that the edge needs", () => {
  expect(StyleShorthand.superCreate({ style: { mt_wbs: 20 } }).style).toEqual({
    marginTop: W(20) + bottomSapce(),
  })
})

test('a style wins over what it shares, and lengths stay as they are', () => {
  const styles = { big: { fontSize: 20 }, small: {} }
  expect(StyleShorthand.share({ styles, share: { fontSize: 10, _center: true }, pure: true })).toEqual({
    big: { fontSize: 20, lineHeight: 28, justifyContent: 'center', alignItems: 'center' },
    small: { fontSize: 10, lineHeight: 14, justifyContent: 'center', alignItems: 'center' },
  })
})

describe('on Android', () => {
  test('half-bold texts are bold, because there is nothing between', () => {
    platform.isAndroid = true
    const { style } = StyleShorthand.superCreate({ style: { fontWeight: 600 } })
    expect(style.fontWeight).toBe('bold')
    expect(StyleShorthand.fixFontWeight({ style: { fontWeight: '400' } }).style.fontWeight).toBe('400')
  })
})
