import { Theme } from './Theme'

/** Colours by name, for texts, borders and what lies behind the screens. */
export const Colors = {
  primary: Theme.PrimaryColor,
  dividingLine: '#F3F3F3',
  text: '#191C32',

  navBarColors: {
    navBarBackgroundColor: '#000',
    navBarTextColor: '#fff',
    screenBackgroundColor: '#000',
  },
} as const
