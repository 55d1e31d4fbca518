import { isIOS } from '../native/platform'
import { FontFamily } from './FontFamily'

const PrimaryColor = '#7D60FF'
const SecondPrimaryColor = '#F2EFFF'
const PrimaryContainerColor = '#272A2F'

/** The app's main colours: violet on dark surfaces. */
export const Theme = {
  PrimaryColor,
  SecondPrimaryColor,
  PrimaryContainerColor,

  /** Returns the main colours by purpose. A new object each time, so that no caller can change it for others. */
  of: () => ({
    PrimaryColor,
    PrimaryContainerColor,
    /** Background of every page. */
    surface: PrimaryContainerColor,
    /** Message boxes in dialogs, discs behind icons. */
    SecondPrimaryColor,
    BadgeColor: PrimaryColor,
    /** Dialogs that explain a request for a permission. */
    Permission: { iconColor: PrimaryColor, surfaceColor: '#F5FCFE' },
  }),

  /** Default options for the status bar of every screen. */
  statusBar: { style: 'light', drawBehind: true, translucent: true },

  mediumFont: () => (isIOS ? FontFamily.PingFangSCRegular : FontFamily.SansSerifMedium),
} as const
