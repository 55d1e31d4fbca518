import { action, makeObservable, observable, reaction, when } from 'mobx'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { withTimeout } from '../../../core/withTimeout'
import { t } from '../../../i18n/KeyedI18n'
import { RecordBridge } from '../../../native/media/recorder'
import { onLocalAsrEvent } from '../../../native/media/speechRecognisers'
import { onReconnect } from '../../../services/onReconnect'
import { toast, toastError } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'
import { closeRecorder } from './closeRecorder'
import type { Engine } from './engines'
import { RemoteAsrSwitch } from './RemoteAsrSwitch'
import type { Press, SpeechInput } from './SpeechInput'

const log = createLog('DeviceSpeech')

/** Time-out for the recogniser; slow phones need long for long speech. */
const RECOGNITION_TIMEOUT = 30 * SECOND
const answered = <T>(answer: Promise<T>) =>
  withTimeout(answer, RECOGNITION_TIMEOUT, () => new Error('The recogniser doesn’t answer'))

/** Recognises speech on the phone, and sends the words like a text. */
export class DeviceSpeech implements SpeechInput {
  readonly #chat
  readonly #engine: Engine
  #loading?: Promise<boolean>
  /** The words that the recogniser was told to expect, and the role they belong to. */
  #learnt?: { role: string; words: object }
  readonly #learning = new LatestTask()
  /** Resolves when the recogniser has learnt its words: it can't listen before. */
  #preparing: Promise<unknown> = Promise.resolve()
  /** The recogniser is listening or working, and can't learn words meanwhile. */
  isInUse = false
  /** Resolves once the microphone is open. Undefined before the recogniser was started: there is nothing to stop. */
  #opening?: Promise<unknown>
  /** The recognised words are being checked. */
  isChecking = false

  constructor(chat: Pick<ChatVM, 'model' | 'gameplay' | 'sendEntry' | 'turn' | 'voice'>, engine: Engine) {
    this.#chat = chat
    this.#engine = engine
    makeObservable(this, { isChecking: observable, isInUse: observable })
  }

  /** Loads the model and the role's words before the first press, because both take time. */
  start = () => {
    const life = new Scope()
    const { model } = this.#chat
    const refresh = () => background(RemoteAsrSwitch.refresh(), 'ask who listens')
    life.own(onLocalAsrEvent(({ type, stage, timing, error }) => log.info(type, { stage, timing, error })))
    life.own(onReconnect(refresh))
    life.own(reaction(() => this.#chat.gameplay.interactionActive, refresh, { fireImmediately: true }))
    background(this.#load(), 'load the recogniser')
    life.own(
      reaction(
        () => [RemoteAsrSwitch.enableLocalAsr && String(model.currentRoleId), model.isLoggedIn] as const,
        ([role, isKnown]) => role && background(this.#learn(role, isKnown), 'learn the words'),
        { fireImmediately: true },
      ),
    )
    life.own(this.#learning.cancel)
    return life.end
  }

  /** Concurrent calls share one run. After a failure the next call tries again. */
  #load(): Promise<boolean> {
    this.#loading ??= this.#engine
      .load()
      .catch(error => {
        log.warn('the recogniser can’t be loaded', { error })
        return false
      })
      .then(isReady => {
        if (!isReady) this.#loading = undefined
        return isReady
      })
    return this.#loading
  }

  #learn(role: string, isKnown: boolean) {
    const { learns, recogniser, words } = this.#engine
    return this.#learning.run(
      async (_signal, wait) => {
        if (learns && !(await wait(this.#load()))) return
        const expected = await wait(words(role, isKnown))
        if (learns) {
          await wait(when(() => !this.isInUse))
          const preparing = answered(recogniser.prepareRecognition(expected))
          this.#preparing = preparing.catch(() => {})
          await wait(preparing)
        }
        return { role, words: expected }
      },
      learnt => {
        this.#learnt = learnt
      },
    )
  }

  async listen(press: Press) {
    const { recogniser, words, language } = this.#engine
    this.#opening = undefined
    this.#setInUse(true)
    if (!(await this.#load())) throw new Error(t('chat.toast.stt_model_not_ready'))
    const role = String(this.#chat.model.currentRoleId)
    const expected = this.#learnt?.role === role ? this.#learnt.words : await words(role, false)
    const spoken = await language()
    await this.#preparing
    if (!press.isHeld) return
    // Recorder and recogniser can't use the microphone at the same time.
    await closeRecorder()
    RecordBridge.releaseResource()
    if (!press.isHeld) return
    this.#opening = answered(recogniser.startRecognition(spoken, expected))
    await this.#opening
  }

  async send({ button }: Press, isWanted: () => boolean) {
    const text = await this.#stop()
    if (!isWanted()) return
    if (!text) return toast(t('chat.toast.stt_no_content'))
    const { sendEntry, turn } = this.#chat
    this.#setChecking(true)
    try {
      if (await sendEntry.checkContentModeration(text))
        await turn.sendDeviceText(text, {
          preserveDraft: true,
          buttonType: button,
          by: { method: 'voice', engine: this.#engine.name },
          canSend: isWanted,
        })
    } catch (error) {
      toastError(error)
    } finally {
      this.#setChecking(false)
    }
  }

  /** Returns the recognised text; an empty one also if the recogniser failed. */
  async #stop(): Promise<string> {
    try {
      if (!this.#opening) return ''
      await this.#opening
      const heard = await answered(this.#engine.recogniser.stopRecognition())
      return heard?.text?.trim() ?? ''
    } catch (error) {
      log.error('the recogniser did not stop', { error })
      await this.#drop()
      return ''
    } finally {
      this.#setInUse(false)
      this.#chat.voice.playerWasTaken()
    }
  }

  async cancel() {
    if (this.#opening) {
      // A failed start may have opened the microphone all the same.
      await this.#opening.catch(() => {})
      await this.#drop()
      this.#chat.voice.playerWasTaken()
    }
    this.#setInUse(false)
  }

  async #drop() {
    try {
      await answered(Promise.resolve(this.#engine.recogniser.cancelRecognition()))
    } catch (error) {
      log.error('the recogniser can’t be ended', { error })
    }
  }

  #setInUse = action((isInUse: boolean) => {
    this.isInUse = isInUse
  })

  #setChecking = action((isChecking: boolean) => {
    this.isChecking = isChecking
    this.#chat.sendEntry.setChecking(isChecking)
  })
}
