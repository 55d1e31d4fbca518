import { useLayoutEffect } from 'react'
import type { StatusBarProps } from 'react-native'

/** Passes the style to the simulated status bar, by attributes of the root element. */
export default function StatusBar({ hidden = false, barStyle = 'default' }: StatusBarProps) {
  useLayoutEffect(() => {
    const { dataset } = document.documentElement
    dataset.statusBar = hidden ? 'hidden' : 'shown'
    dataset.statusBarStyle = barStyle
  }, [hidden, barStyle])
  return null
}
