import { useLayoutEffect } from 'react'
import type { StatusBarProps } from 'react-native'
import { isAndroid } from '../phone/address'
import { insets } from '../phone/insets'

type Looks = Pick<StatusBarProps, 'hidden' | 'barStyle'>

/** What the mounted components ask for, the newest last. */
const asked: Looks[] = []

/** The drawn status bar takes its looks from the page's root element. */
function show({ hidden, barStyle }: Looks) {
  if (typeof document === 'undefined') return
  const { dataset } = document.documentElement
  if (hidden !== undefined) dataset.statusBar = hidden ? 'hidden' : 'shown'
  if (barStyle) dataset.statusBarStyle = barStyle
}

function StatusBar({ hidden, barStyle }: StatusBarProps) {
  useLayoutEffect(() => {
    const looks = { hidden: hidden ?? false, barStyle: barStyle ?? 'default' } as const
    asked.push(looks)
    show(looks)
    return () => {
      asked.splice(asked.indexOf(looks), 1)
      show(asked.at(-1) ?? {})
    }
  }, [hidden, barStyle])
  return null
}

export default Object.assign(StatusBar, {
  get currentHeight() {
    return isAndroid ? insets().top : undefined
  },
  setHidden: (hidden: boolean) => show({ hidden }),
  setBarStyle: (barStyle: StatusBarProps['barStyle']) => show({ barStyle }),
  setBackgroundColor() {},
  setTranslucent() {},
  setNetworkActivityIndicatorVisible() {},
})
