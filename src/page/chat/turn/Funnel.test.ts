import { observable, runInAction } from 'mobx'
import { expect, test, vi } from 'vitest'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { ChatScreenModel, type SocketStatus } from '../ChatScreenModel'
import { Funnel } from './Funnel'

/** Records the events sent to analytics, with the home screen visible. */
function watch() {
  const told: string[] = []
  vi.spyOn(ProductAnalytics, 'track').mockImplementation(event => void told.push(event))
  const model = new ChatScreenModel()
  const round = observable({ showMessageImmediately: false, senderName: 'Aoi' })
  const login = observable({ showLoginModal: false })
  const funnel = new Funnel({ model, round, login } as never)
  const end = funnel.start()
  const is = (status: SocketStatus) => runInAction(() => (model.status = status))
  funnel.setTestAnalyticsVisible(true)
  return { told, funnel, round, login, is, end }
}

test('a reply counts as seen once, as soon as somebody can see it', () => {
  const { told, funnel, round, login, end } = watch()
  funnel.reportTestReplyRendered()
  funnel.replyBegan()
  round.showMessageImmediately = true
  funnel.reportTestReplyRendered()
  round.showMessageImmediately = false
  login.showLoginModal = true
  funnel.setTestAnalyticsVisible(false)
  funnel.reportTestReplyRendered()
  funnel.setTestAnalyticsVisible(true)
  expect(told).toEqual(['chat_reply_received'])
  login.showLoginModal = false
  expect(told).toEqual(['chat_reply_received', 'chat_reply_visible'])
  funnel.reportTestReplyRendered()
  expect(told).toHaveLength(2)
  end()
})

test('a connection counts while the screen is shown, and when it is shown again', () => {
  const { told, funnel, is, end } = watch()
  is('error')
  is('connected')
  funnel.setTestAnalyticsVisible(false)
  is('disconnected')
  is('connected')
  expect(told).toEqual(['chat_error', 'chat_ready'])
  funnel.setTestAnalyticsVisible(true)
  expect(told).toEqual(['chat_error', 'chat_ready', 'chat_ready'])
  end()
})
