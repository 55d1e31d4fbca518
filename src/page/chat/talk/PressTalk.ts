import { makeAutoObservable, reaction, runInAction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { RecordBridge } from '../../../native/media/recorder'
import { isIOS } from '../../../native/platform'
import { toast, toastError } from '../../../services/Toast'
import { WsButtonType } from '../ChatConstants'
import type { HomeState } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { checkChatToken, mayTalk } from '../turn/tokenExpiryCheck'
import { DeviceSpeech } from './DeviceSpeech'
import { engineOf } from './engines'
import { MicrophonePermission } from './MicrophonePermission'
import { RemoteAsrSwitch } from './RemoteAsrSwitch'
import { ServerSpeech } from './ServerSpeech'
import type { Press, SpeechInput } from './SpeechInput'

const log = createLog('PressTalk')

/** Milliseconds of holding the button, after which the user has probably begun to speak. */
const SPEAKS_AFTER = 500

/**
 * The user holds a button and speaks to the role they are touching. A press first opens the microphone, then records,
 * and closes it when the finger is lifted. However it ends, the microphone doesn't stay open.
 */
export class PressTalk {
  readonly #chat
  readonly #model: HomeState
  readonly permission: MicrophonePermission
  readonly #server: ServerSpeech
  readonly #device?: DeviceSpeech
  /** The last press, and the recogniser that handles it. */
  #press?: Press
  #input?: SpeechInput
  /** The press that is waiting for the microphone. */
  #opening?: Press
  /** Incremented when the user does something else: speech that is still being recognised isn't sent then. */
  #visit = 0
  readonly #life = new Scope()
  /** The microphone is open. */
  isPressTalking = false
  /** The finger has slid away from the button: the recording will be dropped. */
  isRecordingCancelZone = false
  /** The microphone is being closed; new presses are ignored until then. */
  interactionCaptureStopping = false

  constructor(chat: ChatVM) {
    this.#chat = chat
    this.#model = chat.model
    this.permission = new MicrophonePermission(chat)
    this.#server = new ServerSpeech(chat)
    const engine = engineOf(isIOS && MarketConfig.isGlobal)
    this.#device = engine && new DeviceSpeech(chat, engine)
    makeAutoObservable(this, { start: false, canPress: false, isBusy: false }, { autoBind: true })
  }

  start() {
    this.#life.own(this.#server.start())
    if (this.#device) this.#life.own(this.#device.start())
    // Checked before the first press, so that the press needn't wait.
    this.#life.own(
      reaction(
        () => this.#chat.gameplay.interactionActive,
        isActive => isActive && background(mayTalk(), 'check the session'),
      ),
    )
  }

  /** The microphone is open, or being closed. */
  get isCapturing() {
    return this.isPressTalking || this.interactionCaptureStopping
  }

  /** Whether a new press is accepted. */
  get canPress() {
    const isFree = !this.interactionCaptureStopping && !this.#opening?.isHeld
    return isFree && this.#chat.gameplay.interactionActive
  }

  /** Words recognised on the phone are being checked. */
  get isCheckingLocalAsrContentModeration() {
    return this.#device?.isChecking === true
  }

  /** The role thinks about what the user has said. */
  get isAnswerDue() {
    const { isAiThinking, isAboutSpeech } = this.#chat.thinking
    return isAiThinking && isAboutSpeech && !(this.isAwaited && this.#server.outcome === 'unclear')
  }

  /** The same for speech that the server recognises, even if it seems not to have understood. */
  get isAwaited() {
    return this.#chat.thinking.isAiThinking && this.#chat.session.owesSpeech
  }

  /** The server hasn't reacted to the last speech yet: what the role says now answers something earlier. */
  get isUnheard() {
    return this.isAwaited && this.#server.outcome === 'pending'
  }

  /** A button is held, or its press is still being handled. */
  get isBusy() {
    return this.isCapturing || this.#opening !== undefined || this.#press?.isHeld === true
  }

  // Touch events

  async onPressTalkIn(button: WsButtonType = WsButtonType.Conversation): Promise<void> {
    if (!this.canPress) return
    this.#chat.funnel.sendAttempted('voice')
    const press: Press = { button, since: Date.now(), isHeld: true }
    const input = (RemoteAsrSwitch.enableLocalAsr && this.#device) || this.#server
    this.#press = press
    this.#opening = press
    try {
      if (await this.#mayListen(press, input)) await this.#listen(press, input)
    } finally {
      if (this.#opening === press) this.#opening = undefined
    }
  }

  setRecordingCancelZone(isInside: boolean) {
    this.isRecordingCancelZone = isInside
  }

  /** The finger is lifted: sends what was said. */
  onPressTalkOut() {
    if (this.#wasUnheard) toast(t('chat.hold_bar.btn.hold_to_speak'))
    return this.#close((input, press) => {
      const visit = this.#visit
      return input.send(press, () => this.#visit === visit && this.#chat.gameplay.interactionActive)
    })
  }

  /** The finger has slid away, or the system has cancelled the touch: drops what was said. */
  onPressTalkCancel() {
    return this.#close(input => input.cancel())
  }

  /** The user does something else: stops recording, and drops speech that isn't recognised yet. */
  cancelInteractionRecording() {
    this.#visit += 1
    if (this.#press?.isHeld || this.#input) background(this.onPressTalkCancel(), 'stop listening')
  }

  // Opening and closing the microphone

  /** The user has begun to speak before the microphone was open. The system's question for permission doesn't count. */
  get #wasUnheard(): boolean {
    const press = this.#opening
    const isSpeaking = press?.isHeld && Date.now() - press.since >= SPEAKS_AFTER
    return isSpeaking === true && !this.#input && !this.permission.isChecking
  }

  async #mayListen(press: Press, input: SpeechInput): Promise<boolean> {
    const { trial, login, photoPill, roles, socket } = this.#chat
    if (trial.isOver) {
      login.openLoginModal()
      return false
    }
    if (input === this.#server && !(await this.#reachesServer(press))) return false
    background(photoPill.ensureChatPhotoCapabilityRegistered(), 'ask for a photo')
    await roles.switching.untilConfirmed()
    // Without a connection the session is always checked first: if the server can't be reached, the words couldn't be
    // sent either.
    const mayBegin = socket.isConnected ? mayTalk : checkChatToken
    const isAllowed = await mayBegin().catch(error => {
      if (press.isHeld) toastError(error)
      return false
    })
    return isAllowed && press.isHeld && (await this.permission.check()) && press.isHeld
  }

  /** The server accepts speech only after its "hello". */
  async #reachesServer(press: Press): Promise<boolean> {
    const { socket, session, funnel } = this.#chat
    if (socket.isConnected && (session.canHear || (await session.ready()))) return true
    funnel.sendFailed('voice')
    if (press.isHeld) toast(t('chat.toast.msg_send_network_error'))
    return false
  }

  async #listen(press: Press, input: SpeechInput) {
    const { clips, layout, voice, session } = this.#chat
    // Before the microphone opens: ends the touch, whose vibration would be recorded, and shows the role listening.
    runInAction(() => {
      clips.setIsCalmMode(false)
      layout.setTopControlsVisible(false)
      this.isRecordingCancelZone = false
      this.isPressTalking = true
    })
    const isSpeaking = await voice.isRemoteAudioPlaying()
    if (!press.isHeld) return
    voice.dropReaction(false)
    if (isSpeaking) voice.interruptAudioPlayback()
    // Aborts the reply to an earlier message, because the server would answer both. Only that to speech would be lost: it
    // has no retry.
    const isThinking = session.isBusy && !session.owesSpeech
    if (isSpeaking || (input === this.#server && isThinking)) session.sendAbort()
    this.#input = input
    try {
      await input.listen(press)
    } catch (error) {
      this.failed(error, press)
    }
  }

  /** The recording failed: cancels the press, unless a newer one has begun. */
  failed(error: unknown, press = this.#press) {
    log.warn('nobody listens', { error })
    toastError(error, t('chat.toast.stt_start_failed'))
    if (press === this.#press) background(this.onPressTalkCancel(), 'stop listening')
  }

  async #close(end: (input: SpeechInput, press: Press) => Promise<void>): Promise<void> {
    const press = this.#press
    const input = this.#input
    if (press) press.isHeld = false
    this.#input = undefined
    // The microphone isn't open yet. The code that is about to open it checks `isHeld`.
    if (!press || !input) return this.#reset()
    this.#reset()
    this.interactionCaptureStopping = true
    await end(input, press)
    runInAction(() => (this.interactionCaptureStopping = false))
  }

  #reset() {
    runInAction(() => {
      this.isPressTalking = false
      this.isRecordingCancelZone = false
    })
  }

  // Life cycle

  /** Speech on its way to the server is lost, or its answer, and the user is told. Recognition on the phone continues. */
  disconnected() {
    const isCutOff = this.#input === this.#server
    if (!isCutOff && !this.isAwaited) return
    if (isCutOff) this.cancelInteractionRecording()
    this.#chat.thinking.stop()
    const hasArrived = !isCutOff && this.#server.outcome === 'understood'
    toast(hasArrived ? FitStr('回复失败') : t('chat.toast.msg_send_network_error'))
  }

  /** The server has sent the recognised words, or begins to answer without them. */
  speechRecognised() {
    this.#server.understood()
  }

  end() {
    this.cancelInteractionRecording()
    this.#life.end()
    RecordBridge.releaseResource()
  }
}
