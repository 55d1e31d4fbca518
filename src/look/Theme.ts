import { isIOS } from '../native/platform'
import { FontFamily } from './FontFamily'

const PrimaryColor = '#7D60FF'
const SecondPrimaryColor = '#F2EFFF'
const PrimaryContainerColor = '#272A2F'

/** The app's palette: violet light on dark surfaces. */
export const Theme = {
  PrimaryColor,
  SecondPrimaryColor,
  PrimaryContainerColor,

  /** The palette by role; a new object each time, so that nobody can change it for the others. */
  of: () => ({
    PrimaryColor,
    PrimaryContainerColor,
    /** Behind every page. */
    surface: PrimaryContainerColor,
    /** Message boxes in dialogs, discs behind icons. */
    SecondPrimaryColor,
    BadgeColor: PrimaryColor,
    /** Dialogs that say why a permission is asked for. */
    Permission: { iconColor: PrimaryColor, surfaceColor: '#F5FCFE' },
  }),

  /** The status bar that every screen starts with. */
  statusBar: { style: 'light', drawBehind: true, translucent: true },

  mediumFont: () => (isIOS ? FontFamily.PingFangSCRegular : FontFamily.SansSerifMedium),
} as const
