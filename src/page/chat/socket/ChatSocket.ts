import { TraceEventBridge } from '../../../analytics/TraceEventBridge'
import { settings } from '../../../config/settings'
import { createLog, shortId } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { DEFAULT_AUDIO_PARAMS, STORYBOARD_POLL_INTERVAL_MS, WS_RECONNECT_DELAY_MS } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { OutgoingFrame } from '../frames'
import { SocketWatchdog } from './SocketWatchdog'

const log = createLog('ChatSocket')

const PING_EVERY = 5 * SECOND
/** Milliseconds; phones have no time-out of their own for opening a socket. */
const CONNECT_TIMEOUT = 15 * SECOND
/**
 * Timers stop while the app is in the background. After this long without a ping the socket may be dead without a close
 * event.
 */
const LONGEST_SILENCE = 120 * SECOND

/**
 * The one web socket on which the phone presents itself as a badge: opening frames, ping, reconnect, sending. Frames
 * are never queued: the caller learns that one wasn't sent.
 */
export class ChatSocket {
  readonly #chat
  readonly #model: ChatScreenModel
  readonly #life = new Scope()
  /** Listeners, ping, polling and the current socket itself. */
  readonly #connection = new Scope()
  #socket?: WebSocket
  #stopPolling?: () => void
  #cancelReconnect?: () => void
  readonly watchdog = new SocketWatchdog(this)

  /** The virtual device's id, by which the server knows the phone. */
  macId = ''
  /** Id of the last "ready_new". The server echoes it, so that answers to earlier ones can be ignored. */
  sceneCheckId: string | null = null

  constructor(
    chat: Pick<ChatVM, 'connected' | 'disconnected' | 'received' | 'sceneReceipt' | 'voice'>,
    model: ChatScreenModel,
  ) {
    this.#chat = chat
    this.#model = model
  }

  get isConnected() {
    return this.#socket?.readyState === WebSocket.OPEN
  }

  /** The server is in the middle of a reply. */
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

  /** Opens a new socket; closes the one before, which counts as a lost connection. */
  connect = () => {
    const wasOpen = this.isConnected
    this.#leave()
    this.#cancelReconnect?.()
    if (wasOpen) this.#chat.disconnected()
    log.info('connecting', { device: shortId(this.macId) })
    this.#model.setStatus('connecting')
    try {
      this.#open(new WebSocket(this.#address))
    } catch {
      // The error isn't logged: it would quote the whole address, with the device's id and the key.
      log.error('the socket could not be made', { host: ServiceManager.getWSHost() })
      this.#model.setStatus('error')
      this.#reconnect()
    }
  }

  #open(socket: WebSocket) {
    this.#socket = socket
    socket.binaryType = 'arraybuffer'
    this.#connection.own(() => socket.close())
    this.#connection.own(() => {
      socket.onmessage = socket.onerror = socket.onclose = null
      // On Android `close` does nothing before the socket has opened.
      socket.onopen = () => socket.close()
    })
    const stopWaiting = this.#connection.after(CONNECT_TIMEOUT, () => this.#lost('error'))
    socket.onopen = () => {
      stopWaiting()
      this.#opened()
    }
    socket.onmessage = ({ data }) => {
      this.watchdog.frameReceived()
      this.#chat.received(data instanceof ArrayBuffer ? new Uint8Array(data) : data)
    }
    socket.onerror = () => this.#lost('error')
    socket.onclose = ({ code }) => this.#lost('disconnected', code)
  }

  #opened() {
    log.info('connected')
    this.#model.setStatus('connected')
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
      // The server doesn't answer pings, so a dead socket shows only by silence.
      if (this.watchdog.isQuiet) this.watchdog.probe()
    })
  }

  #lost(status: 'error' | 'disconnected', code?: number) {
    log.warn('lost', { status, code })
    this.#leave()
    this.#model.setStatus(status)
    this.#chat.disconnected()
    this.#reconnect()
  }

  /** Removes the listeners before it closes the socket, so that no "lost" is reported. */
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

  get #sessionId() {
    return this.#model.sessionId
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

  /** Returns false if the socket isn't open or sending fails. */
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
    this.watchdog.sent(frame, this.#model.storyboard !== null)
    if (type !== 'ping') log.info('sent', { type, length: text.length })
    return true
  }

  /** Sends a packet of the user's voice. Called about twenty times a second, so it doesn't log. */
  sendAudio(packet: Uint8Array): boolean {
    if (!packet.length || !this.isConnected) return false
    try {
      this.#socket?.send(packet as Uint8Array<ArrayBuffer>)
      return true
    } catch {
      return false
    }
  }

  /** Asks for the current role and its scene, and offers the stored scene. The server always answers. */
  sendReadyNew(): boolean {
    this.sceneCheckId = `${Date.now()}-${Math.random().toString(36).slice(2)}`
    return this.sendJson({
      type: 'ready_new',
      session_id: this.#sessionId,
      scenePush: 1,
      sceneCheck: 1,
      sceneCheckId: this.sceneCheckId,
      sceneReceipt: this.#chat.sceneReceipt,
      guest: UserCenter.isNotLogin(),
    })
  }

  #sendStoryboard = () =>
    this.sendJson({
      type: 'storyboard',
      session_id: this.#sessionId,
      extra_map: {
        reason: 'video',
        roleId: String(this.#model.currentRoleId),
        guest: UserCenter.isNotLogin(),
      },
    })

  sendMaterialCallback(uniId = '', scheduleId = ''): boolean {
    return this.sendJson({ type: 'material_callback', session_id: this.#sessionId, uniId, scheduleId })
  }

  sendSceneApplied(receipt: string): boolean {
    return this.sendJson({ type: 'scene_applied', receipt, session_id: this.#sessionId })
  }

  /** Requests the scene now and every minute, until the socket closes. */
  startStoryboardPolling() {
    this.stopStoryboardPolling()
    this.#sendStoryboard()
    this.#stopPolling = this.#connection.every(STORYBOARD_POLL_INTERVAL_MS, this.#sendStoryboard)
  }

  stopStoryboardPolling() {
    this.#stopPolling?.()
    this.#stopPolling = undefined
  }

  /** An answer to an earlier "ready_new" is ignored from now on. */
  reset() {
    this.stopStoryboardPolling()
    this.sceneCheckId = null
  }

  end() {
    this.#life.end()
    this.#leave()
  }
}
