import { getLayoutScaleWidth } from './LayoutScale'

/**
 * A style sheet that follows the layout scale: rebuilt when the scale changes, not on each render. The first build
 * determines which entries it has.
 */
export function responsiveStyles<Styles extends object>(build: () => Styles): Readonly<Styles> {
  let width = getLayoutScaleWidth()
  let sheet = build()
  const entries = {} as Styles
  for (const name of Object.keys(sheet) as (keyof Styles)[]) {
    Object.defineProperty(entries, name, {
      enumerable: true,
      get() {
        const current = getLayoutScaleWidth()
        if (current !== width) {
          width = current
          sheet = build()
        }
        return sheet[name]
      },
    })
  }
  return entries
}
