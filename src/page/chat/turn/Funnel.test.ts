import { observable, runInAction } from 'mobx'
import { expect, test, vi } from 'vitest'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { ChatScreenModel, type SocketStatus } from '../ChatScreenModel'
import { Funnel } from './Funnel'
import { Round } from './Round'

/** Records the events sent to analytics, with the home screen visible. */
function watch() {
  const told: string[] = []
  vi.spyOn(ProductAnalytics, 'track').mockImplementation(event => void told.push(event))
  const model = new ChatScreenModel()
  const round = new Round()
  const chat = observable({ model, round, senderName: 'Aoi', isLoginShown: false }, {}, { deep: false })
  const funnel = new Funnel(chat)
  const end = funnel.start()
  const is = (status: SocketStatus) => runInAction(() => (model.status = status))
  funnel.setTestAnalyticsVisible(true)
  return { told, funnel, round, chat, is, end }
}

test('a reply counts as seen once, as soon as somebody can see it', () => {
  const { told, funnel, round, chat, end } = watch()
  funnel.reportTestReplyRendered()
  funnel.replyBegan()
  round.messageFromCache = true
  funnel.reportTestReplyRendered()
  round.messageFromCache = false
  chat.isLoginShown = true
  funnel.setTestAnalyticsVisible(false)
  funnel.reportTestReplyRendered()
  funnel.setTestAnalyticsVisible(true)
  expect(told).toEqual(['chat_reply_received'])
  chat.isLoginShown = false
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
