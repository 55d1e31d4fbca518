import { reaction } from 'mobx'
import { AppState } from 'react-native'
import type { FunnelEventName, FunnelFields } from '../../../analytics/AnalyticsEvent'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { appEvents } from '../../../core/AppEvents'
import { Scope } from '../../../core/Scope'
import { UserCenter } from '../../../services/account/UserCenter'
import type { SocketStatus } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { SaidBy } from './reportChatSendDispatched'

/** Reports the steps of a chat to product analytics: ready, sent, answered, answer seen. */
export class Funnel {
  readonly #chat
  #isVisible = false
  /** Numbers of the last reply: received, drawn, and seen by the user. */
  #replies = 0
  #drawn = 0
  #seen = 0

  constructor(chat: Pick<ChatVM, 'model' | 'isLoginShown' | 'round' | 'senderName'>) {
    this.#chat = chat
  }

  start = () => {
    const life = new Scope()
    life.own(reaction(() => this.#chat.model.status, this.#statusChanged))
    life.own(reaction(() => this.#chat.isLoginShown, this.#reportSeen))
    life.own(appEvents.on('APP_STATE_CHANGE', this.#reportSeen))
    return life.end
  }

  #statusChanged = (status: SocketStatus) => {
    if (!this.#isVisible) return
    if (status === 'connected') this.#track('chat_ready')
    if (status === 'error') this.#track('chat_error', { result: 'failure', errorKind: 'unavailable' })
  }

  /** The home screen is shown or hidden. */
  setTestAnalyticsVisible = (isVisible: boolean) => {
    this.#isVisible = isVisible
    this.#reportSeen()
    if (!isVisible || this.#chat.model.status !== 'connected') return
    this.#track('chat_ready')
    this.resumed()
  }

  /** A signed-in user returns to the chat. */
  resumed = () => {
    const { model, isLoginShown } = this.#chat
    const isFree = this.#isVisible && !isLoginShown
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

  /** Called whenever the reply view has drawn. */
  reportTestReplyRendered = () => {
    if (!this.#chat.round.showMessageImmediately) this.#drawn = this.#replies
    this.#reportSeen()
  }

  /** Reports each reply once. A reply may have been complete before the user returned to it. */
  #reportSeen = () => {
    const { model, isLoginShown, round, senderName } = this.#chat
    const isInSight = AppState.currentState === 'active' && this.#isVisible && !isLoginShown
    if (!isInSight || !senderName || round.showMessageImmediately || this.#seen === this.#drawn) return
    this.#seen = this.#drawn
    this.#track('chat_reply_visible', { roleId: model.currentRoleId })
  }

  #track(event: FunnelEventName, facts: FunnelFields = {}) {
    ProductAnalytics.track(event, { entryPoint: 'chat', ...facts })
  }
}
