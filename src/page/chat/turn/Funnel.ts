import { reaction } from 'mobx'
import { AppState } from 'react-native'
import type { FunnelEventName, FunnelFields } from '../../../analytics/AnalyticsEvent'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { UserCenter } from '../../../services/account/UserCenter'
import type { SocketStatus } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { SaidBy } from './reportChatSendDispatched'

/** Reports the steps of a chat to product analytics: ready, sent, answered, answer seen. */
export class Funnel {
  readonly #chat: ChatVM
  #isVisible = false
  #replies = 0
  #seenReplies = 0

  constructor(chat: ChatVM) {
    this.#chat = chat
  }

  start = () => reaction(() => this.#chat.model.status, this.#statusChanged)

  #statusChanged = (status: SocketStatus) => {
    if (!this.#isVisible) return
    if (status === 'connected') this.#track('chat_ready')
    if (status === 'error') this.#track('chat_error', { result: 'failure', errorKind: 'unavailable' })
  }

  /** The home screen is shown or hidden. */
  setTestAnalyticsVisible = (isVisible: boolean) => {
    this.#isVisible = isVisible
    if (!isVisible || this.#chat.model.status !== 'connected') return
    this.#track('chat_ready')
    this.resumed()
  }

  /** A signed-in user returns to the chat. */
  resumed = () => {
    const { model, login } = this.#chat
    const isFree = this.#isVisible && !login.showLoginModal
    if (isFree && model.status === 'connected' && UserCenter.isLogin()) this.#track('chat_resumed')
  }

  /** The user pressed "send" or the button to speak. */
  sendAttempted(method: SaidBy['method'] = 'keyboard') {
    this.#track('chat_send_attempt', { method, roleId: this.#chat.model.currentRoleId })
  }

  /** The server is out of reach. */
  sendFailed(method: SaidBy['method'] = 'keyboard') {
    const { currentRoleId: roleId } = this.#chat.model
    this.#track('chat_error', { result: 'failure', errorKind: 'network', method, roleId })
  }

  replyBegan() {
    this.#replies += 1
    this.#track('chat_reply_received', { roleId: this.#chat.model.currentRoleId })
  }

  /** Called whenever the reply view has drawn; each reply is reported once. */
  reportTestReplyRendered = () => {
    const { model, login, round } = this.#chat
    const isSeen = AppState.currentState === 'active' && this.#isVisible && !login.showLoginModal
    if (!isSeen || round.showMessageImmediately || this.#seenReplies === this.#replies) return
    this.#seenReplies = this.#replies
    this.#track('chat_reply_visible', { roleId: model.currentRoleId })
  }

  #track(event: FunnelEventName, facts: FunnelFields = {}) {
    ProductAnalytics.track(event, { entryPoint: 'chat', ...facts })
  }
}
