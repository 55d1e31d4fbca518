import { useEffect, useEffectEvent } from 'react'
import type { SheetInsetsProps } from '../../src/native/SheetInsetsView'
import { insets } from '../phone/insets'
import { keyboardEvents } from '../phone/keyboard'

/** The height that the keyboard moves to; it is the same for every view that asks. */
let keyboard = 0
keyboardEvents.on('moves', height => {
  keyboard = height
})

export function SheetInsetsView({ onSheetInsetsChange }: SheetInsetsProps) {
  const listener = useEffectEvent(onSheetInsetsChange)
  useEffect(() => {
    const tell = () => listener({ ...insets(), landscape: window.innerWidth > window.innerHeight, keyboard })
    tell()
    const stop = keyboardEvents.on('moves', tell)
    window.addEventListener('resize', tell)
    return () => {
      stop()
      window.removeEventListener('resize', tell)
    }
  }, [])
  return null
}
