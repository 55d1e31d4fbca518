import { AccessibilityInfo } from 'react-native'

/**
 * VoiceOver or TalkBack says the text, after what it is saying now. Live regions would do so on Android alone, and only
 * for changes of a view that was there before. Toasts need no announcement: the host has them read.
 */
export const announce = (text: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true })
