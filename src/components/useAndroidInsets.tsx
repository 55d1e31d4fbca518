import { useState } from 'react'
import { isAndroid } from '../native/platform'
import { type SheetInsets, SheetInsetsView } from '../native/SheetInsetsView'
import { type Insets, safeArea } from '../native/safeArea'
import { getAndroidNavigationBarInset } from './getAndroidNavigationBarInset'

/**
 * What Android's bars and keyboard cover, and the view that tells it, to be drawn under the content. Before the view
 * has spoken, and on hosts without it, what the script can tell by itself. Nothing on iOS.
 */
export function useAndroidInsets(isWanted = true) {
  const [report, setReport] = useState<SheetInsets>()
  if (!isAndroid || !isWanted) return {}
  const insets: Insets & Partial<SheetInsets> = report ?? {
    top: safeArea.getInsets().top,
    bottom: getAndroidNavigationBarInset(),
    left: 0,
    right: 0,
  }
  return { insets, watch: <SheetInsetsView onSheetInsetsChange={setReport} /> }
}
