import { reaction } from 'mobx'
import { useSyncExternalStore } from 'react'
import { getLayoutScaleWidth } from './LayoutScale'

const subscribe = (redraw: () => void) => reaction(getLayoutScaleWidth, redraw)

/** Returns the width to which layouts are scaled, and renders the component again when it changes. */
export const useLayoutScaleWidth = () => useSyncExternalStore(subscribe, getLayoutScaleWidth)
