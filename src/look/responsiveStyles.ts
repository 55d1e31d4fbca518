import { StyleSheet } from 'react-native'
import { getLayoutScaleWidth } from './LayoutScale'

type Sheet = Parameters<typeof StyleSheet.create>[0]

/** Makes misspelled properties an error. */
type Known<Styles> = {
  [Name in keyof Styles]: { [Property in Exclude<keyof Styles[Name], keyof Sheet[string]>]: never }
}

/**
 * A style sheet that follows the layout scale: rebuilt when the scale changes, not on each render. The first build
 * determines which entries it has.
 */
export function responsiveStyles<Styles extends Sheet>(
  build: () => Styles & Sheet & Known<Styles>,
): Readonly<Styles> {
  const make = () => StyleSheet.create<Styles>(build())
  let width = getLayoutScaleWidth()
  let sheet = make()
  const entries = {} as Styles
  for (const name of Object.keys(sheet) as (keyof Styles)[]) {
    Object.defineProperty(entries, name, {
      enumerable: true,
      get() {
        const current = getLayoutScaleWidth()
        if (current !== width) {
          width = current
          sheet = make()
        }
        return sheet[name]
      },
    })
  }
  return entries
}
