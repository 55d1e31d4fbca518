import type { ImageSourcePropType } from 'react-native'
import { isRecord } from '../../core/isRecord'

export type Orientation = 'portrait' | 'landscape' | 'upsideDown'

export interface BarButton {
  id: string
  /** What a screen reader says, and what is drawn where there is no icon. */
  text?: string
  icon?: ImageSourcePropType
  color?: string
}

/** How a screen wants to be shown. Whatever it leaves out comes from the defaults. */
export interface PageOptions {
  topBar?: {
    /** Pages draw their own, unless they say true. */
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
  /** A modal over the current screen lets it show through. */
  modalPresentationStyle?: 'overCurrentContext' | 'fullScreen'
  /** False: iOS can't swipe the screen away. */
  popGesture?: boolean

  /** The name under which analytics know the screen, if it isn't its own, and its title there. */
  eventName?: string
  eventTitle?: string
  /** The name under which its stay is timed. */
  variablePageName?: string
  /** False: a modal becomes the place from which screens are pushed. */
  disableSetCurComId?: boolean
  /** True: it reports by itself that it came into view. */
  disableAutoPageEvent?: boolean
  /** True: it ends its stay by itself. */
  disableAutoPageTimeEvent?: boolean
}

function merge(under: unknown, over: unknown): unknown {
  if (over === undefined) return under
  if (!isRecord(under) || !isRecord(over)) return over
  const merged = { ...under }
  for (const [key, value] of Object.entries(over)) merged[key] = merge(under[key], value)
  return merged
}

/** Lays options over one another, records key by key; the last ones win. */
export const mergeOptions = (...options: (PageOptions | undefined)[]): PageOptions =>
  options.reduce<PageOptions>((under, over) => merge(under, over) as PageOptions, {})
