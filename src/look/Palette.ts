import { Theme } from './Theme'

/** Returns a translucent colour. */
export const alpha = (colour: `#${string}`, opacity: number): string =>
  colour +
  Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0')

const WHITE = '#FFFFFF'
const BLACK = '#000000'

/**
 * Colours by their purpose; all screens use these. A colour for a single picture or control is a constant in its file.
 */
export const Palette = {
  // Text and icons on dark or violet surfaces.
  text: WHITE,
  textSoft: alpha(WHITE, 0.8),
  /** Explanations beside other text. */
  textQuiet: alpha(WHITE, 0.6),
  /** The least important: hints in empty fields, arrows at the end of rows. */
  textFaint: alpha(WHITE, 0.4),
  danger: '#FF8A8A',
  success: '#26C789',

  // Surfaces of the dark app, from back to front.
  night: '#0D0917',
  page: '#18182C',
  /** Recessed in a card: loading pictures, tracks of switches. */
  well: '#191931',
  card: '#282841',
  /** Fields, options and menus on a card. */
  field: '#41415D',
  /** Translucent cards. */
  glass: '#C9BEFF14',
  /** Secondary buttons and search fields. */
  pane: alpha(WHITE, 0.14),
  line: '#C9BEFF1F',
  /** Between a dialog and the screen beneath it. */
  backdrop: alpha(BLACK, 0.6),
  light: WHITE,
  dark: BLACK,

  // Violet: main actions, and what is selected.
  accent: Theme.PrimaryColor,
  accentLight: '#9881FF',
  /** Just dark enough for small text in this colour on white, and for white text on it. */
  accentGround: '#7759FF',
  /** On white surfaces. */
  accentPale: Theme.SecondPrimaryColor,
  /** Text on dark surfaces. */
  accentText: '#C9BFFF',
  /** Border of what is selected. */
  chosen: '#8F76FF',

  // Bright colours for joy and rewards.
  gold: '#FFDA84',
  pink: '#FF99FA',
  sky: '#A6E3FF',

  // Light pages, sheets and dialogs, and the text on them.
  paper: WHITE,
  daylight: '#F7F8FC',
  paperLine: '#E4E5E7',
  ink: '#191C32',
  inkQuiet: '#5F6378',
  inkFaint: '#7A7E9D',
  /** Hints in empty fields, and unset marks. */
  inkHint: '#C3C6CB',
  inkAccent: '#5B45C4',
  inkLink: '#6A4EE0',
  inkOnGold: '#62310A',
  dialogTitle: '#272A2F',
  dialogText: '#3D3D3D',
} as const
