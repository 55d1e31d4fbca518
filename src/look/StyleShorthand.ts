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

/** Numbers that are no lengths. */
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
/** Android draws the weights between normal and bold with the normal face. */
const BOLD_WEIGHTS = new Set<unknown>(['500', '600', '700', '800', '900'])

/** Fits views, texts and pictures alike. */
type Style = TextStyle & ImageStyle
/** `_center: true` centres the content on both axes. */
type Centred = { _center?: unknown }
type Named = Style & { [Short in ShortName]?: Style[(typeof LONG_NAMES)[Short]] }
/** `1px` is a hairline; `_kv` keeps a value as it is, `_wbs` adds the room that the screen's bottom edge needs. */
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

/** Takes every style through some passes, each seeing what the one before it made. */
function build<Name extends string>(styles: Record<Name, object>, ...passes: Pass[]): Sheet<Name> {
  const built = Object.entries<object>(styles).map(([name, style]) => [
    name,
    passes.reduce((current, pass) => pass(current), style as Plain),
  ])
  return Object.fromEntries(built) as Sheet<Name>
}

/**
 * Style sheets written briefly: short names, automatic scaling and line heights, weights that Android can draw. Hosts
 * and designers write theirs like this; our own screens name everything in full.
 */
export const StyleShorthand = {
  /** Lengths stay as they are. */
  create: <Name extends string>(styles: Record<Name, Style & Centred>): Sheet<Name> =>
    StyleSheet.create(build(styles, addLineHeight, expandCenter, mapBold)),

  /** Short names are allowed, and every length is in design units. */
  superCreate: <Name extends string>(styles: Record<Name, Shorthand>): Sheet<Name> =>
    StyleSheet.create(build(styles, addLineHeight, scale, expandCenter, mapBold)),

  /** Lays the styles over what they have in common. `pure` gives plain objects instead of a style sheet. */
  share<Name extends string>(options: {
    styles: Record<Name, Style & Centred>
    share: Style & Centred
    pure?: boolean
  }): Sheet<Name> {
    const addShared: Pass = style => ({ ...options.share, ...style })
    const sheet = build(options.styles, addShared, expandCenter, addLineHeight, mapBold)
    return options.pure ? sheet : StyleSheet.create(sheet)
  },

  /** One style out of several; later ones win, absent ones don't count. */
  merge: (...styles: (Style | false | null | undefined)[]): Style => Object.assign({}, ...styles),

  fixFontWeight: <Name extends string>(styles: Record<Name, Style>): Sheet<Name> => build(styles, mapBold),
}
