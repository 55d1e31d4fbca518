import { runInAction } from 'mobx'
import { TraceEventBridge } from '../../../analytics/TraceEventBridge'
import { settings } from '../../../config/settings'
import { createLog, shortId } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { DEFAULT_AUDIO_PARAMS, STORYBOARD_POLL_INTERVAL_MS, WS_RECONNECT_DELAY_MS } from '../ChatConstants'
import type { ChatScreenModel, SocketStatus } from '../ChatScreenModel'
import type { OutgoingFrame } from '../frames'
import { SocketWatchdog } from './SocketWatchdog'

const log = createLog('ChatSocket')

const PING_EVERY = 5 * SECOND
/** Phones wait for ever for a server that doesn't answer. */
const LONGEST_OPENING = 15 * SECOND
/** Phones stop an app's clock while nobody sees it: after so long without a ping, the line may be dead without a word. */
const LONGEST_SILENCE = 120 * SECOND

/** What this part may ask of the home store. */
interface ChatSocketHost {
  readonly model: ChatScreenModel
  /** The cached scene that is held for the server's check. */
  readonly scene: { readonly sceneReceipt: string | null }
  /** Gets the frames: one JSON object as text, or one Opus packet. */
  readonly reception: { handleSocketMessage(data: string | Uint8Array): void }
  readonly voice: { readonly isSpeaking: boolean }
  /** The socket is open, and the opening frames are out. */
  connected(): void
  /** The open socket is gone; the next one is on its way. */
  disconnected(): void
}

/**
 * The one web socket on which the phone presents itself as a badge: opening frames, ping, reconnect, sending. A
 * frame that can't be sent now is not kept: the caller learns it and decides.
 */
export class ChatSocket {
  readonly #chat: ChatSocketHost
  readonly #life = new Scope()
  /** Of the current socket: its listeners, its ping, its storyboard polling, itself. */
  readonly #connection = new Scope()
  #socket?: WebSocket
  #stopPolling?: () => void
  #cancelReconnect?: () => void
  readonly watchdog = new SocketWatchdog(this)

  /** The virtual device's id, with which the server knows the phone. */
  macId = ''
  /** The server echoes it, which tells its answer to the last "ready_new" from those to earlier ones. */
  sceneCheckId: string | null = null

  constructor(chat: ChatSocketHost) {
    this.#chat = chat
  }

  get isConnected() {
    return this.#socket?.readyState === WebSocket.OPEN
  }

  get isInSpeech() {
    return this.#chat.voice.isSpeaking
  }

  get isPollingStoryboard() {
    return this.#stopPolling !== undefined
  }

  setMacIdAndConnect(macId: string) {
    if (!macId) return
    this.macId = macId
    this.connect()
  }

  /** Opens a new socket; one that is open already is left, and counts as lost. */
  connect = () => {
    const wasOpen = this.isConnected
    this.#leave()
    this.#cancelReconnect?.()
    if (wasOpen) this.#chat.disconnected()
    log.info('connecting', { device: shortId(this.macId) })
    this.#setStatus('connecting')
    try {
      this.#open(new WebSocket(this.#address))
    } catch {
      // The error would quote the whole address, with the device's id and the key.
      log.error('the socket could not be made', { host: ServiceManager.getWSHost() })
      this.#setStatus('error')
      this.#reconnect()
    }
  }

  #open(socket: WebSocket) {
    this.#socket = socket
    socket.binaryType = 'arraybuffer'
    this.#connection.own(() => socket.close())
    this.#connection.own(() => {
      socket.onopen = socket.onmessage = socket.onerror = socket.onclose = null
    })
    const stopWaiting = this.#connection.after(LONGEST_OPENING, () => this.#lost('error'))
    socket.onopen = () => {
      stopWaiting()
      this.#opened()
    }
    socket.onmessage = ({ data }) => {
      this.watchdog.heard()
      this.#chat.reception.handleSocketMessage(data instanceof ArrayBuffer ? new Uint8Array(data) : data)
    }
    socket.onerror = () => this.#lost('error')
    socket.onclose = () => this.#lost('disconnected')
  }

  #opened() {
    log.info('connected')
    this.#setStatus('connected')
    const session_id = this.#sessionId
    this.sendJson({ type: 'iot', session_id, update: true, states: [{ name: 'Control', state: {} }] })
    this.sendJson({
      sysMajorVersion: 3,
      version: 2,
      language: UserCenter.getLanguageKey(),
      mac_address: this.macId,
      uuid: TraceEventBridge.getBiDeviceId(),
      chip_model_name: 'ESP32-P4',
      uptime: 12345000,
      network: 1,
      application: { name: 'badge', version: '1.3.1' },
    })
    this.sendJson({
      type: 'hello',
      version: 1,
      transport: 'websocket',
      audio_params: DEFAULT_AUDIO_PARAMS,
      session_id,
    })
    this.sendReadyNew()
    this.#chat.connected()
    let pingedAt = Date.now()
    this.#connection.every(PING_EVERY, () => {
      if (Date.now() - pingedAt > LONGEST_SILENCE) return this.connect()
      pingedAt = Date.now()
      this.sendJson({ type: 'ping', session_id: this.#sessionId })
      // Nobody answers a ping. On a connection that has died, half an answer or an old scene would stay on screen.
      if (this.watchdog.isQuiet) this.watchdog.ask()
    })
  }

  #lost(status: 'error' | 'disconnected') {
    log.warn('lost', { status })
    this.#leave()
    this.#setStatus(status)
    this.#chat.disconnected()
    this.#reconnect()
  }

  /** Leaves the socket without a word: what it still reports reaches nobody. */
  #leave() {
    this.#connection.clear()
    this.#socket = undefined
    this.#stopPolling = undefined
    this.watchdog.expectNothing()
    this.sceneCheckId = null
  }

  #reconnect() {
    this.#cancelReconnect = this.#life.after(WS_RECONNECT_DELAY_MS, this.connect)
  }

  #setStatus(status: SocketStatus) {
    runInAction(() => {
      this.#chat.model.status = status
    })
  }

  get #sessionId() {
    return this.#chat.model.sessionId
  }

  get #address() {
    const query = {
      'device-id': this.macId,
      authorization: `Bearer ${settings.socketBearer}`,
      source: 'ESP32',
      'chat-mode': 'esp_button',
      'biz-code': 'badge',
      'protocol-version': '1',
    }
    const pairs = Object.entries(query).map(pair => pair.map(encodeURIComponent).join('='))
    return `${ServiceManager.getWSHost()}?${pairs.join('&')}`
  }

  /** True when the frame went to the open socket. */
  sendJson(frame: OutgoingFrame): boolean {
    const type = 'type' in frame ? frame.type : 'device'
    if (!this.#socket || !this.isConnected) {
      log.warn('not sent: no open socket', { type })
      return false
    }
    const text = JSON.stringify(frame)
    try {
      this.#socket.send(text)
    } catch (error) {
      log.error('sending failed', { type, error })
      return false
    }
    this.watchdog.sent(frame, this.#chat.model.storyboard !== null)
    if (type !== 'ping') log.info('sent', { type, length: text.length })
    return true
  }

  /** A packet of the user's voice. It comes some twenty times a second, so it passes without a log line. */
  sendAudio(packet: Uint8Array): boolean {
    if (!packet.length || !this.isConnected) return false
    try {
      this.#socket?.send(packet as Uint8Array<ArrayBuffer>)
      return true
    } catch {
      return false
    }
  }

  /** Asks for the role and its scene, and offers the scene that the phone holds. */
  sendReadyNew(): boolean {
    this.sceneCheckId = `${Date.now()}-${Math.random().toString(36).slice(2)}`
    return this.sendJson({
      type: 'ready_new',
      session_id: this.#sessionId,
      scenePush: 1,
      sceneCheck: 1,
      sceneCheckId: this.sceneCheckId,
      sceneReceipt: this.#chat.scene.sceneReceipt,
      guest: UserCenter.isNotLogin(),
    })
  }

  #sendStoryboard = () =>
    this.sendJson({
      type: 'storyboard',
      session_id: this.#sessionId,
      extra_map: {
        reason: 'video',
        roleId: String(this.#chat.model.currentRoleId),
        guest: UserCenter.isNotLogin(),
      },
    })

  sendMaterialCallback(uniId = '', scheduleId = ''): boolean {
    return this.sendJson({ type: 'material_callback', session_id: this.#sessionId, uniId, scheduleId })
  }

  sendSceneApplied(receipt: string): boolean {
    return this.sendJson({ type: 'scene_applied', receipt, session_id: this.#sessionId })
  }

  /** Asks for the scene now and then again and again, until the socket goes. */
  startStoryboardPolling() {
    this.stopStoryboardPolling()
    this.#sendStoryboard()
    this.#stopPolling = this.#connection.every(STORYBOARD_POLL_INTERVAL_MS, this.#sendStoryboard)
  }

  stopStoryboardPolling() {
    this.#stopPolling?.()
    this.#stopPolling = undefined
  }

  /** The chat drops its role and scene: the server's answer to an earlier question counts no more. */
  reset() {
    this.stopStoryboardPolling()
    this.sceneCheckId = null
  }

  /** For good. */
  end() {
    this.#life.end()
    this.#leave()
  }
}
