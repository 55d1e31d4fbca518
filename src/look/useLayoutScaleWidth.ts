import { reaction } from 'mobx'
import { useSyncExternalStore } from 'react'
import { getLayoutScaleWidth } from './LayoutScale'

const subscribe = (redraw: () => void) => reaction(getLayoutScaleWidth, redraw)

/** The width that layouts are scaled to. A component that calls this redraws when it changes. */
export const useLayoutScaleWidth = () => useSyncExternalStore(subscribe, getLayoutScaleWidth)
