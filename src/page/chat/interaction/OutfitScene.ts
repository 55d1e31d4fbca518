import { makeAutoObservable } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { toast } from '../../../services/Toast'
import type { InteractionHost, OutfitFeedbackEvent } from '../../touch/gestures/InteractionHost'
import { isPlace } from '../../touch/gestures/Measurement'
import type { Projection, WindowPoint } from '../../touch/gestures/picture'
import { measureInWindow } from '../../touch/measureInWindow'
import type { ReactionScope } from '../../touch/reaction/VariantHistory'
import { type InteractionFields, reportOutfitInteraction } from '../../touch/reportOutfitInteraction'
import type { ChatVM } from '../ChatVM'
import type { HomeScreen } from '../screen/HomeScreen'
import type { VoiceHold } from '../voice/OutfitVoiceBuffer'
import type { OutfitGameplay } from './Gameplay'
import type { InteractionMode } from './InteractionMode'

/** The home screen as the interaction with one outfit needs it. */
export class OutfitScene implements InteractionHost {
  readonly #screen: HomeScreen
  readonly #chat: ChatVM
  readonly #mode: InteractionMode
  readonly #gameplay: OutfitGameplay
  readonly scope: ReactionScope

  constructor(screen: HomeScreen, mode: InteractionMode, gameplay: OutfitGameplay) {
    this.#screen = screen
    this.#chat = screen.chat
    this.#mode = mode
    this.#gameplay = gameplay
    this.scope = JSON.parse(gameplay.scope)
    // The views aren't observable: computed getters would keep old ones.
    makeAutoObservable(this, { scope: false, picture: false, player: false }, { autoBind: true })
  }

  get pack() {
    return this.#gameplay.pack
  }

  get isSceneAvailable() {
    return this.#mode.isSceneAvailable
  }

  get isTouchable() {
    return this.#mode.isSceneAvailable && !this.isCapturing && !this.#mode.isSettingsOpen
  }

  get isCapturing() {
    return this.#chat.talk.isCapturing
  }

  get messageBlock() {
    if (this.#mode.tutorial.isClosed) return 'tutorial_open'
    if (this.#chat.sendEntry.isCheckingContentModeration) return 'moderating'
    // A touch is a message, too: it would take the place of words that she is about to answer.
    return this.#chat.ongoingReply.roleSpeaking || this.#chat.talk.isAnswerDue ? 'role_speaking' : null
  }

  get picture() {
    return this.#mode.views.picture
  }

  get frame() {
    return this.#chat.clips.playing.canPresentOutfitIdle ? this.#chat.clips.playing.presentedExpression : null
  }

  get canCarryGesture() {
    return this.#chat.clips.playing.canCarryOutfitGesture
  }

  get player() {
    return this.#chat.clips.view
  }

  get affinityLevel() {
    return this.#screen.model.currentRole?.likingDegree?.currentLevel
  }

  get hapticMode() {
    return this.#mode.haptics.mode
  }

  async measureProjection(): Promise<Projection | null> {
    const { measures, cameras } = this.#screen
    const { width, height, longSide, isLandscape } = measures
    const { probe, box } = this.#mode.views
    if (!probe) return null
    const { zoom, framing } = cameras.role
    const camera = [width, height, isLandscape, zoom, framing.panX, framing.panY].join('/')
    const [at, around] = await Promise.all([measureInWindow(probe), box && measureInWindow(box)])
    if (!Number.isFinite(at.x) || !Number.isFinite(at.y)) return null
    return {
      x: at.x,
      y: at.y,
      camera,
      enabled: cameras.canTilt,
      scale: zoom,
      expected: longSide * zoom,
      layout: longSide,
      parent: around && isPlace(around) ? around.width : undefined,
    }
  }

  hapticPointAllowed(point: WindowPoint) {
    return this.#mode.controls.isFree(point)
  }

  onLocked(level: number) {
    toast(FitStr('亲密度达到 ${level} 级后解锁').replace('${level}', String(level)))
  }

  feedback(event: OutfitFeedbackEvent) {
    this.#mode.light.show(event)
  }

  report(stage: string, fields?: InteractionFields) {
    const [, role, , cloth] = this.scope as [unknown, number, unknown, string]
    reportOutfitInteraction(role, cloth, stage, fields)
  }

  cache(address: string, key: string) {
    return this.#chat.clips.prepareOutfitClip(address, key)
  }

  async send(text: string, voice: VoiceHold) {
    const { chat } = this.#screen
    if (!chat.socket.isConnected) {
      toast(t('chat.toast.msg_send_network_error'))
      return false
    }
    const { visit } = this.#mode
    return chat.sendEntry.onSendMessage(text, {
      preserveDraft: true,
      canSend: () =>
        this.#mode.visit === visit && this.#isCurrent && this.isSceneAvailable && !this.isCapturing,
      onBeforeSend: () => chat.voice.armOutfitVoice(voice),
    })
  }

  releaseVoice(token: number) {
    return this.#chat.voice.releaseOutfitVoice(token)
  }

  cancelVoice(token: number, shouldPlay: boolean) {
    this.#chat.voice.cancelOutfitVoice(token, shouldPlay)
  }

  get #isCurrent(): boolean {
    return this.#mode.outfit?.host === this
  }
}
