import { useEffect, useRef } from 'react'
import { announce } from '../native/announce'
import { useIsInteractive } from '../navigation/toolkit/Layers'

interface AnnouncementProps {
  /** Shown elsewhere on the screen. */
  text: string | undefined
  announceOnMount?: boolean
}

/**
 * Renders nothing. Screen readers say the text when it appears or changes; on a covered screen that waits until the user
 * returns. A text that is also shown as a toast needs none of this.
 */
export function Announcement({ text = '', announceOnMount = false }: AnnouncementProps) {
  const isHeard = useIsInteractive()
  const known = useRef(announceOnMount ? '' : text)
  useEffect(() => {
    if (text === known.current || (text && !isHeard)) return
    known.current = text
    if (text) announce(text)
  }, [text, isHeard])
  return null
}
