import { runInAction } from 'mobx'
import { afterEach, expect, test, vi } from 'vitest'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { ChatScreenModel } from '../ChatScreenModel'
import { Funnel } from './Funnel'

afterEach(() => vi.restoreAllMocks())

/** What analytics hears; the screen is shown. */
function watch() {
  const told: string[] = []
  vi.spyOn(ProductAnalytics, 'track').mockImplementation(event => void told.push(event))
  const model = new ChatScreenModel()
  const funnel = new Funnel({ model })
  const end = funnel.start()
  const show = (changes: Partial<ChatScreenModel>) => runInAction(() => Object.assign(model, changes))
  funnel.setTestAnalyticsVisible(true)
  return { told, funnel, show, end }
}

test('a reply counts as seen once, and only where somebody can see it', () => {
  const { told, funnel, show, end } = watch()
  funnel.reportTestReplyRendered()
  funnel.replyBegan()
  for (const hidden of [{ showLoginModal: true }, { isUserRound: true }, { messageFromCache: true }]) {
    show({ showLoginModal: false, isUserRound: false, messageFromCache: false, ...hidden })
    funnel.reportTestReplyRendered()
  }
  show({ messageFromCache: false })
  funnel.setTestAnalyticsVisible(false)
  funnel.reportTestReplyRendered()
  expect(told).toEqual(['chat_reply_received'])
  funnel.setTestAnalyticsVisible(true)
  funnel.reportTestReplyRendered()
  funnel.reportTestReplyRendered()
  expect(told).toEqual(['chat_reply_received', 'chat_reply_visible'])
  end()
})

test('a connection counts while the screen is shown, and when it is shown again', () => {
  const { told, funnel, show, end } = watch()
  show({ status: 'error' })
  show({ status: 'connected' })
  funnel.setTestAnalyticsVisible(false)
  show({ status: 'disconnected' })
  show({ status: 'connected' })
  expect(told).toEqual(['chat_error', 'chat_ready'])
  funnel.setTestAnalyticsVisible(true)
  expect(told).toEqual(['chat_error', 'chat_ready', 'chat_ready'])
  end()
})
