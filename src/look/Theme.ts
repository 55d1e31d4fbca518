/** The app's palette: violet light on dark surfaces. */
export const Theme = {
  PrimaryColor: '#7D60FF',
  /** Message boxes in dialogs, discs behind icons. */
  SecondPrimaryColor: '#F2EFFF',
  /** Behind every page. */
  surface: '#272A2F',
  /** Dialogs that say why a permission is asked for. */
  Permission: { iconColor: '#7D60FF', surfaceColor: '#F5FCFE' },
} as const
