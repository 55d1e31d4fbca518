import { makeAutoObservable } from 'mobx'
import { filePath } from '../../../native/files/fileAddress'
import type { ClipEvent, PresentedEvent } from '../../../native/media/SideMaskVideoView'
import type { ChatScreenModel } from '../ChatScreenModel'
import { encodeMd5, VIDEO } from './AssetLoader'
import { getCalmAnimations } from './storyboardClips'

/** The file's name, without its folders and its query. */
export const nameOf = (address: string) => filePath(address.split('?', 1)[0]).split('/').at(-1)!

/**
 * What the clip view shows right now, as its events tell. The touch interaction needs to know it to the frame: it
 * may take over only from a calm clip of the current outfit.
 */
export class PlayingClip {
  readonly #model: ChatScreenModel
  status: 'stop' | 'play' | 'pause' = 'stop'
  /** Numbers the playback. */
  #cycle?: number
  /** The outfit that the clip was started for. */
  startedScope?: string
  /** Rises whenever the run of calm clips is broken. */
  #calmContinuity = 0

  constructor(model: ChatScreenModel) {
    this.#model = model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  started(event: ClipEvent) {
    this.#model.expressionSuspended = false
    this.status = 'play'
    this.switched(event)
  }

  switched({ currentUrl, cycle }: ClipEvent) {
    const file = nameOf(currentUrl)
    const before = this.#model.playingExpressionFile
    if (cycle === this.#cycle && file === before) return
    const staysCalm = this.outfitFrameScope === this.startedScope && this.isCalmFile(before)
    if (!staysCalm || !this.isCalmFile(file)) this.#calmContinuity += 1
    this.#cycle = cycle
    this.startedScope = this.outfitFrameScope
    this.#model.playingExpressionFile = file
    this.#model.presentedExpression = null
  }

  presented(event: PresentedEvent) {
    const isThisClip =
      !!event.cycle &&
      event.cycle === this.#cycle &&
      nameOf(event.currentUrl) === this.#model.playingExpressionFile
    const isDrawn = this.status === 'play' && event.width > 0 && event.height > 0
    if (!isThisClip || !isDrawn || this.startedScope !== this.outfitFrameScope) return
    this.#model.presentedExpression = {
      ...event,
      scope: this.startedScope,
      continuity: this.#calmContinuity,
    }
  }

  paused() {
    this.#calmContinuity += 1
    this.#model.presentedExpression = null
    this.#model.expressionSuspended = true
    this.status = 'pause'
  }

  stopped() {
    this.#model.presentedExpression = null
    this.#model.playingExpressionFile = ''
    this.status = 'stop'
  }

  failed(url: string) {
    if (url && nameOf(url) !== this.#model.playingExpressionFile) return
    this.#model.playingExpressionFile = ''
    this.#model.presentedExpression = null
  }

  /** Role, scene and outfit in one text. */
  get outfitFrameScope() {
    const { currentRoleId, storyboardRoleId, storyboard } = this.#model
    return JSON.stringify([currentRoleId, storyboardRoleId, storyboard?.data?.cloth])
  }

  isCalmFile(file: string) {
    const calm = getCalmAnimations(this.#model.storyboard)
    return file !== '' && calm.some(({ animMD5 }) => encodeMd5(animMD5) + VIDEO === file)
  }

  /** A calm clip of the current outfit plays: a touch can change it. */
  get canCarryOutfitGesture() {
    return (
      !this.#model.expressionSuspended &&
      this.status === 'play' &&
      this.startedScope === this.outfitFrameScope &&
      this.isCalmFile(this.#model.playingExpressionFile)
    )
  }

  /** Its frame on screen is known too. */
  get canPresentOutfitIdle() {
    const frame = this.#model.presentedExpression
    return (
      frame !== null && !frame.token && frame.scope === this.outfitFrameScope && this.canCarryOutfitGesture
    )
  }
}
