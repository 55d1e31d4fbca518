import { useLayoutEffect } from 'react'
import type { StatusBarProps } from 'react-native'

/** The drawn status bar takes its looks from the page's root element. */
export default function StatusBar({ hidden = false, barStyle = 'default' }: StatusBarProps) {
  useLayoutEffect(() => {
    const { dataset } = document.documentElement
    dataset.statusBar = hidden ? 'hidden' : 'shown'
    dataset.statusBarStyle = barStyle
  }, [hidden, barStyle])
  return null
}
