import { useEffect, useEffectEvent } from 'react'
import type { SheetInsetsProps } from '../../../src/native/views/SheetInsetsView'
import { insets } from '../../phone/insets'
import { keyboardEvents, keyboardHeight } from '../../phone/keyboard'

export function SheetInsetsView({ onSheetInsetsChange }: SheetInsetsProps) {
  const listener = useEffectEvent(onSheetInsetsChange)
  useEffect(() => {
    const tell = () =>
      listener({
        ...insets(),
        landscape: window.innerWidth > window.innerHeight,
        keyboard: keyboardHeight,
      })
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
