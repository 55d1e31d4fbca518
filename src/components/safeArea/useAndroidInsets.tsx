import { useState } from 'react'
import { isAndroid } from '../../native/platform'
import { type Insets, safeArea } from '../../native/safeArea'
import { type SheetInsets, SheetInsetsView } from '../../native/views/SheetInsetsView'

/**
 * Returns the insets of Android's system bars and keyboard, and the native view `watch` that measures them: render it
 * below the content. Until it reports, and on hosts without it, the insets come from `safeArea`. Returns an empty
 * object on iOS.
 */
export function useAndroidInsets(isWanted = true) {
  const [report, setReport] = useState<SheetInsets>()
  if (!isAndroid || !isWanted) return {}
  const insets: Insets & Partial<SheetInsets> = report ?? safeArea.getInsets()
  return { insets, watch: <SheetInsetsView onSheetInsetsChange={setReport} /> }
}
