import { makeAutoObservable, reaction, runInAction } from 'mobx'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { RecordBridge } from '../../../native/media/recorder'
import { isIOS } from '../../../native/platform'
import { toast, toastError } from '../../../services/Toast'
import { WsButtonType } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Clips } from '../clips/Clips'
import type { Gameplay } from '../interaction/Gameplay'
import type { Trial } from '../login/Trial'
import type { PhotoPill } from '../replyView/PhotoPill'
import type { RoleSwitch } from '../roles/RoleSwitch'
import type { Layout } from '../screen/Layout'
import type { ChatSocket } from '../socket/ChatSocket'
import type { Funnel } from '../turn/Funnel'
import type { TextSession } from '../turn/TextSession'
import type { Thinking } from '../turn/Thinking'
import { checkChatToken, mayTalk } from '../turn/tokenExpiryCheck'
import type { ReplyPlayback } from '../voice/ReplyPlayback'
import { DeviceSpeech, type DeviceSpeechHost } from './DeviceSpeech'
import { engineOf } from './engines'
import { MicrophonePermission, type MicrophonePermissionHost } from './MicrophonePermission'
import { RemoteAsrSwitch } from './RemoteAsrSwitch'
import { ServerSpeech, type ServerSpeechHost } from './ServerSpeech'
import type { Press, SpeechRoad } from './SpeechRoad'

const log = createLog('PressTalk')

/** In milliseconds: whoever has held the button for so long has begun to speak. */
const SPEAKS_AFTER = 500

/** What this part may ask of the home store. */
interface PressTalkHost extends MicrophonePermissionHost, ServerSpeechHost, DeviceSpeechHost {
  readonly model: ChatScreenModel
  readonly gameplay: Pick<Gameplay, 'interactionActive'>
  readonly socket: ServerSpeechHost['socket'] & Pick<ChatSocket, 'isConnected'>
  readonly clips: Pick<Clips, 'setIsCalmMode' | 'resumeNativePlayback'>
  readonly layout: Pick<Layout, 'setTopControlsVisible'>
  readonly login: { openLoginModal(entryPoint?: string): void }
  readonly trial: Pick<Trial, 'isOver'>
  readonly roles: { readonly switching: Pick<RoleSwitch, 'untilNamed'> }
  readonly session: ServerSpeechHost['session'] & Pick<TextSession, 'ready' | 'canHear' | 'isBusy'>
  readonly funnel: Pick<Funnel, 'sendAttempted' | 'sendFailed'>
  readonly photoPill: Pick<PhotoPill, 'ensureChatPhotoCapabilityRegistered'>
  readonly turn: ServerSpeechHost['turn'] & DeviceSpeechHost['turn']
  readonly thinking: ServerSpeechHost['thinking'] & Pick<Thinking, 'stop'>
  readonly voice: DeviceSpeechHost['voice'] &
    Pick<ReplyPlayback, 'isRemoteAudioPlaying' | 'interruptAudioPlayback' | 'dropReaction'>
}

/**
 * The user holds a button and speaks to the role they touch. A press is opening until the microphone is, then it is
 * heard, and closes when the finger leaves. Whatever happens meanwhile, no microphone stays open.
 */
export class PressTalk {
  readonly #chat: PressTalkHost
  readonly #model: ChatScreenModel
  readonly permission: MicrophonePermission
  readonly #server: ServerSpeech
  readonly #device?: DeviceSpeech
  /** The last press, and who hears it. */
  #press?: Press
  #road?: SpeechRoad
  /** The press on its way to the microphone. */
  #opening?: Press
  /** Grows whenever the user has left what they were saying. */
  #visit = 0
  readonly #life = new Scope()
  /** The microphone is open. */
  isPressTalking = false
  /** The finger has slid away: what was said won't be sent. */
  isRecordingCancelZone = false
  /** The microphone is being closed; nobody can speak before that is done. */
  interactionCaptureStopping = false

  constructor(chat: PressTalkHost) {
    this.#chat = chat
    this.#model = chat.model
    this.permission = new MicrophonePermission(chat)
    this.#server = new ServerSpeech(chat)
    const engine = engineOf(isIOS && MarketConfig.isGlobal)
    this.#device = engine && new DeviceSpeech(chat, engine)
    makeAutoObservable(
      this,
      { permission: false, start: false, canPress: false, isBusy: false },
      { autoBind: true },
    )
  }

  start() {
    this.#life.own(this.#server.start())
    if (this.#device) this.#life.own(this.#device.start())
    // Asked before the first press, so that this one needn't wait.
    this.#life.own(
      reaction(
        () => this.#chat.gameplay.interactionActive,
        isActive => isActive && background(mayTalk(this.#model), 'check the session'),
      ),
    )
  }

  /** The microphone is open, or being closed. */
  get isCapturing() {
    return this.isPressTalking || this.interactionCaptureStopping
  }

  /** A press would be heard. */
  get canPress() {
    const isFree = !this.interactionCaptureStopping && !this.#opening?.isHeld
    return isFree && this.#chat.gameplay.interactionActive && !this.#model.scenePreview
  }

  /** What the phone has understood is being checked. */
  get isCheckingLocalAsrContentModeration() {
    return this.#device?.isChecking === true
  }

  /** A finger rests on a button, or its press is still on its way. */
  get isBusy() {
    return this.isCapturing || this.#opening !== undefined || this.#press?.isHeld === true
  }

  // The finger

  async onPressTalkIn(button: WsButtonType = WsButtonType.Conversation): Promise<void> {
    if (!this.canPress) return
    this.#chat.funnel.sendAttempted('voice')
    const press: Press = { button, since: Date.now(), isHeld: true }
    const road = (RemoteAsrSwitch.enableLocalAsr && this.#device) || this.#server
    this.#press = press
    this.#opening = press
    try {
      if (await this.#mayListen(press, road)) await this.#listen(press, road)
    } finally {
      if (this.#opening === press) this.#opening = undefined
    }
  }

  setRecordingCancelZone(isInside: boolean) {
    this.isRecordingCancelZone = isInside
  }

  /** The finger leaves: what was said goes to the role. */
  onPressTalkOut() {
    if (this.#wasUnheard) toast(t('chat.hold_bar.btn.hold_to_speak'))
    return this.#close((road, press) => {
      const visit = this.#visit
      return road.send(press, () => this.#visit === visit && this.#chat.gameplay.interactionActive)
    })
  }

  /** The finger has slid away, or was taken away: nothing was said. */
  onPressTalkCancel() {
    return this.#close(road => road.cancel())
  }

  /** The user does something else: nothing goes on recording, and nothing that isn't understood yet is sent. */
  cancelInteractionRecording() {
    this.#visit += 1
    if (this.#press?.isHeld || this.#road) background(this.onPressTalkCancel(), 'stop listening')
  }

  // The way to the microphone, and back

  /** The user has spoken, and the microphone isn't open yet. While the system asks for it nobody speaks. */
  get #wasUnheard(): boolean {
    const press = this.#opening
    const isSpeaking = press?.isHeld && Date.now() - press.since >= SPEAKS_AFTER
    return isSpeaking === true && !this.#road && !this.permission.isChecking
  }

  async #mayListen(press: Press, road: SpeechRoad): Promise<boolean> {
    const { trial, login, photoPill, roles, socket } = this.#chat
    if (trial.isOver) {
      login.openLoginModal()
      return false
    }
    if (road === this.#server && !(await this.#reachesServer(press))) return false
    background(photoPill.ensureChatPhotoCapabilityRegistered(), 'ask for a photo')
    await roles.switching.untilNamed()
    // Without a chat server the answer also tells whether the words can be sent at all.
    const mayBegin = socket.isConnected ? mayTalk : checkChatToken
    const isAllowed = await mayBegin(this.#model).catch(error => {
      if (press.isHeld) toastError(error)
      return false
    })
    return isAllowed && press.isHeld && (await this.permission.check()) && press.isHeld
  }

  /** A server that hasn't greeted yet hears nobody. */
  async #reachesServer(press: Press): Promise<boolean> {
    const { socket, session, funnel } = this.#chat
    if (socket.isConnected && (session.canHear || (await session.ready()))) return true
    funnel.sendFailed('voice')
    if (press.isHeld) toast(t('chat.toast.msg_send_network_error'))
    return false
  }

  async #listen(press: Press, road: SpeechRoad) {
    const { clips, layout, voice, session } = this.#chat
    // The motor stops before the microphone opens, and the role pricks up her ears.
    runInAction(() => {
      clips.setIsCalmMode(false)
      layout.setTopControlsVisible(false)
      this.isRecordingCancelZone = false
      this.isPressTalking = true
    })
    const isSpeaking = await voice.isRemoteAudioPlaying()
    if (!press.isHeld) return
    voice.dropReaction()
    if (isSpeaking) voice.interruptAudioPlayback()
    // A server that listens while it thinks would answer both; speech that it hasn't understood yet would be lost.
    const isThinking = session.isBusy && !this.#server.isUnheard
    if (isSpeaking || (road === this.#server && isThinking)) session.sendAbort()
    this.#road = road
    try {
      await road.listen(press)
    } catch (error) {
      this.failed(error, press)
    }
  }

  /** Nobody hears what is being said. A press that has come since goes on. */
  failed(error: unknown, press = this.#press) {
    log.warn('nobody listens', { error })
    toastError(error, t('chat.toast.stt_start_failed'))
    if (press === this.#press) background(this.onPressTalkCancel(), 'stop listening')
  }

  async #close(end: (road: SpeechRoad, press: Press) => Promise<void>): Promise<void> {
    const press = this.#press
    const road = this.#road
    if (press) press.isHeld = false
    this.#road = undefined
    // It never came to the microphone: who opens it finds the finger gone.
    if (!press || !road) return this.#reset()
    this.#reset()
    this.interactionCaptureStopping = true
    await end(road, press)
    runInAction(() => {
      this.interactionCaptureStopping = false
    })
  }

  #reset() {
    runInAction(() => {
      this.isPressTalking = false
      this.isRecordingCancelZone = false
    })
  }

  // Life

  /** Whoever spoke to the server was cut off, and is told. A phone that understands by itself listens on. */
  disconnected() {
    const isCutOff = this.#road === this.#server
    if (!isCutOff && !this.#server.isUnheard) return
    if (isCutOff) this.cancelInteractionRecording()
    this.#chat.thinking.stop()
    toast(t('chat.toast.msg_send_network_error'))
  }

  /** The server has told what it heard. */
  understood() {
    this.#server.understood()
  }

  end() {
    this.cancelInteractionRecording()
    this.#life.end()
    RecordBridge.releaseResource()
  }
}
