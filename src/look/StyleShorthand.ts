import { type ImageStyle, StyleSheet, type TextStyle } from 'react-native'
import { isAndroid } from '../native/platform'
import { borderWidth, bottomSapce, LINE_HEIGHT, W } from './LayoutScale'

const LONG_NAMES = {
  fs: 'fontSize',
  fw: 'fontWeight',
  m: 'margin',
  ml: 'marginLeft',
  mr: 'marginRight',
  mt: 'marginTop',
  mb: 'marginBottom',
  mh: 'marginHorizontal',
  mv: 'marginVertical',
  p: 'padding',
  pl: 'paddingLeft',
  pr: 'paddingRight',
  pt: 'paddingTop',
  pb: 'paddingBottom',
  ph: 'paddingHorizontal',
  pv: 'paddingVertical',
  ai: 'alignItems',
  jc: 'justifyContent',
  br: 'borderRadius',
  w: 'width',
  h: 'height',
  c: 'color',
  bc: 'backgroundColor',
  fd: 'flexDirection',
  lh: 'lineHeight',
  t: 'top',
  l: 'left',
  r: 'right',
  b: 'bottom',
} as const
type ShortName = keyof typeof LONG_NAMES

/** Style properties whose numbers aren't lengths, and so aren't scaled. */
const PLAIN_NUMBERS = new Set([
  'opacity',
  'aspectRatio',
  'flex',
  'flexBasis',
  'flexGrow',
  'flexShrink',
  'zIndex',
  'shadowOpacity',
  'elevation',
])
/** Android draws weights between normal and bold as normal. */
const BOLD_WEIGHTS = new Set<unknown>(['500', '600', '700', '800', '900'])

/** Style for views, texts and pictures. */
type Style = TextStyle & ImageStyle
/** `_center: true` centres the content on both axes. */
type Centred = { _center?: unknown }
type Named = Style & { [Short in ShortName]?: Style[(typeof LONG_NAMES)[Short]] }
/**
 * `1px` is a hairline. The suffix `_kv` keeps a value unscaled; `_wbs` adds the space that the screen's bottom edge
 * needs.
 */
type Shorthand = { [Key in keyof Named]?: Named[Key] | '1px' } & {
  [Key in keyof Named as `${Key}_kv` | `${Key}_wbs`]?: Named[Key]
} & Centred

type Plain = Record<string, unknown>
type Pass = (style: Plain) => Plain
type Sheet<Name extends string> = Record<Name, Style>

const addLineHeight: Pass = style =>
  typeof style.fontSize === 'number' && style.fontSize && !style.lineHeight
    ? { ...style, lineHeight: Math.round(style.fontSize * LINE_HEIGHT) }
    : style

function scaled(key: string, value: unknown): unknown {
  if (value === '1px') return borderWidth
  if (key === 'fontWeight' && typeof value === 'number') return String(value)
  if (key === 'shadowOffset' || key === 'textShadowOffset') return scale(value as Plain)
  return typeof value === 'number' && !PLAIN_NUMBERS.has(key) ? W(value) : value
}

const scale: Pass = style =>
  Object.fromEntries(
    Object.entries(style).map(([written, value]) => {
      const [, short = written, suffix] = written.match(/^(.+)_(kv|wbs)$/) ?? []
      const key = Object.hasOwn(LONG_NAMES, short) ? LONG_NAMES[short as ShortName] : short
      if (suffix === 'kv') return [key, value]
      if (suffix === 'wbs') return [key, W(value as number) + bottomSapce()]
      return [key, scaled(key, value)]
    }),
  )

const expandCenter: Pass = style =>
  Object.fromEntries(
    Object.entries(style).flatMap(([key, value]) =>
      key === '_center' && value === true
        ? [
            ['justifyContent', 'center'],
            ['alignItems', 'center'],
          ]
        : [[key, value]],
    ),
  )

const mapBold: Pass = style => {
  if (!isAndroid) return style
  const bold = Object.entries(style).filter(
    ([key, value]) => (key === 'fw' || key === 'fontWeight') && BOLD_WEIGHTS.has(value),
  )
  return { ...style, ...Object.fromEntries(bold.map(([key]) => [key, 'bold'])) }
}

/** Applies the passes to every style, one after the other. */
function build<Name extends string>(styles: Record<Name, object>, ...passes: Pass[]): Sheet<Name> {
  const built = Object.entries<object>(styles).map(([name, style]) => [
    name,
    passes.reduce((current, pass) => pass(current), style as Plain),
  ])
  return Object.fromEntries(built) as Sheet<Name>
}

/**
 * Style sheets in a short notation: short names, automatic scaling and line heights, and font weights that Android can
 * draw. It is for styles of hosts and designers; the app's own screens use full names.
 */
export const StyleShorthand = {
  /** Lengths aren't scaled. */
  create: <Name extends string>(styles: Record<Name, Style & Centred>): Sheet<Name> =>
    StyleSheet.create(build(styles, addLineHeight, expandCenter, mapBold)),

  /** Allows short names. All lengths are in design units. */
  superCreate: <Name extends string>(styles: Record<Name, Shorthand>): Sheet<Name> =>
    StyleSheet.create(build(styles, addLineHeight, scale, expandCenter, mapBold)),

  /**
   * Adds the properties of `share` to all styles that don't set them. `pure` returns plain objects instead of a style
   * sheet.
   */
  share<Name extends string>(options: {
    styles: Record<Name, Style & Centred>
    share: Style & Centred
    pure?: boolean
  }): Sheet<Name> {
    const addShared: Pass = style => ({ ...options.share, ...style })
    const sheet = build(options.styles, addShared, expandCenter, addLineHeight, mapBold)
    return options.pure ? sheet : StyleSheet.create(sheet)
  },

  /** Merges several styles. Later ones win, and absent ones are ignored. */
  merge: (...styles: (Style | false | null | undefined)[]): Style => Object.assign({}, ...styles),

  fixFontWeight: <Name extends string>(styles: Record<Name, Style>): Sheet<Name> => build(styles, mapBold),
}
