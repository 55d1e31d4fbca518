import type { ShareAction, ShareContent } from 'react-native'
import { shareWith } from '../phone/sharing'

export default {
  async share({
    title = '',
    message = '',
    url,
  }: Partial<Record<'title' | 'message' | 'url', string>> & ShareContent) {
    const isShared = await shareWith('others', { title, desc: message, shareUrl: url })
    return { action: isShared ? 'sharedAction' : 'dismissedAction' } satisfies ShareAction
  },
}
