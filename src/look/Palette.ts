import { Theme } from './Theme'

/** A colour of which something shines through, like glass or haze. */
export const alpha = (colour: `#${string}`, opacity: number): string =>
  colour +
  Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0')

const WHITE = '#FFFFFF'
const BLACK = '#000000'

/**
 * What colours mean on the screens: all of them take theirs from here. One that a single picture or control needs
 * is a constant of its file.
 */
export const Palette = {
  // Words and icons on dark ground and on violet.
  text: WHITE,
  textSoft: alpha(WHITE, 0.8),
  /** Explains what stands beside it. */
  textQuiet: alpha(WHITE, 0.6),
  /** Can wait: hints in empty fields, arrows at the end of a row. */
  textFaint: alpha(WHITE, 0.4),
  danger: '#FF8A8A',
  success: '#26C789',

  // Surfaces of the dark app, from the ground up.
  night: '#0D0917',
  page: '#18182C',
  /** Lies deeper than the card around it: pictures that load, tracks of switches. */
  well: '#191931',
  card: '#282841',
  /** On a card: fields, options, menus. */
  field: '#41415D',
  /** Cards through which the page shines. */
  glass: '#C9BEFF14',
  /** Quiet buttons, search fields. */
  pane: alpha(WHITE, 0.14),
  line: '#C9BEFF1F',
  /** Between a dialog and the screen under it. */
  backdrop: alpha(BLACK, 0.6),
  light: WHITE,
  dark: BLACK,

  // Violet: what wants to be pressed, and what is chosen.
  accent: Theme.PrimaryColor,
  accentLight: '#9881FF',
  /** As little darker as small words on white, or white ones on it, need to be read. */
  accentGround: '#7759FF',
  /** On white. */
  accentPale: Theme.SecondPrimaryColor,
  /** Words on dark ground. */
  accentText: '#C9BFFF',
  /** Around what is chosen. */
  chosen: '#8F76FF',

  // Warm light, for joy and rewards.
  gold: '#FFDA84',
  pink: '#FF99FA',
  sky: '#A6E3FF',

  // Light pages, sheets and dialogs, and the words on them.
  paper: WHITE,
  daylight: '#F7F8FC',
  paperLine: '#E4E5E7',
  ink: '#191C32',
  inkQuiet: '#5F6378',
  inkFaint: '#7A7E9D',
  /** Hints in empty fields, marks that aren't set. */
  inkHint: '#C3C6CB',
  inkAccent: '#5B45C4',
  inkLink: '#6A4EE0',
  inkOnGold: '#62310A',
  dialogTitle: '#272A2F',
  dialogText: '#3D3D3D',
} as const
