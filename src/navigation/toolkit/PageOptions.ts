import type { ImageSourcePropType } from 'react-native'
import { isRecord } from '../../core/isRecord'

export type Orientation = 'portrait' | 'landscape' | 'upsideDown'

export interface BarButton {
  id: string
  /** For screen readers, and shown if there is no icon. */
  text?: string
  icon?: ImageSourcePropType
  color?: string
}

/** Options of a screen. Whatever is missing comes from the defaults. */
export interface PageOptions {
  topBar?: {
    /** True shows the common top bar. Most screens draw their own instead. */
    visible?: boolean
    title?: { text?: string; color?: string }
    leftButtons?: BarButton[]
    rightButtons?: BarButton[]
    background?: { color?: string }
  }
  statusBar?: { visible?: boolean; style?: 'light' | 'dark' }
  layout?: { orientation?: Orientation[]; componentBackgroundColor?: string }
  animations?: {
    push?: { enabled?: boolean }
    showModal?: { enabled?: boolean }
    dismissModal?: { enabled?: boolean }
  }
  /** With "overCurrentContext" the screen beneath a modal stays visible. */
  modalPresentationStyle?: 'overCurrentContext' | 'fullScreen'
  /** False disables the swipe to go back on iOS. */
  popGesture?: boolean

  /** Name and title of the screen in analytics, if they aren't its own. */
  eventName?: string
  eventTitle?: string
  /** Name under which the time on the screen is measured. */
  variablePageName?: string
  /** False: new screens are pushed from this modal. */
  disableSetCurComId?: boolean
  /** True: the screen reports by itself that it has appeared. */
  disableAutoPageEvent?: boolean
  /** True: the screen ends the measurement of its time by itself. */
  disableAutoPageTimeEvent?: boolean
}

function merge(under: unknown, over: unknown): unknown {
  if (over === undefined) return under
  if (!isRecord(under) || !isRecord(over)) return over
  const merged = { ...under }
  for (const [key, value] of Object.entries(over)) merged[key] = merge(under[key], value)
  return merged
}

/** Merges options, including nested records. Later ones win. */
export const mergeOptions = (...options: (PageOptions | undefined)[]): PageOptions =>
  options.reduce<PageOptions>((under, over) => merge(under, over) as PageOptions, {})
