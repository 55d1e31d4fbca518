import { useState } from 'react'
import { isAndroid } from '../../native/platform'
import { type Insets, safeArea } from '../../native/safeArea'
import { type SheetInsets, SheetInsetsView } from '../../native/views/SheetInsetsView'

/**
 * What Android's bars and keyboard cover, and the view that tells it, to be drawn under the content. Before the view
 * has spoken, and on hosts without it, what the script can tell by itself. Nothing on iOS.
 */
export function useAndroidInsets(isWanted = true) {
  const [report, setReport] = useState<SheetInsets>()
  if (!isAndroid || !isWanted) return {}
  const insets: Insets & Partial<SheetInsets> = report ?? safeArea.getInsets()
  return { insets, watch: <SheetInsetsView onSheetInsetsChange={setReport} /> }
}
