import { makeAutoObservable, observableRef } from 'mobx'
import { filePath } from '../../../native/files/fileAddress'
import type { ClipEvent, PresentedEvent } from '../../../native/media/SideMaskVideoView'
import type { ChatScreenModel } from '../ChatScreenModel'
import { encodeMd5, VIDEO } from './AssetLoader'
import { getCalmAnimations } from './storyboardClips'

/** The clip view's word that a frame is on screen, with the outfit that its clip was started for. */
interface PresentedExpression extends PresentedEvent {
  scope: string
  /** The same as long as one calm clip follows the other. */
  continuity: number
}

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
  /** Name of the clip that is seen, without folder and ending. */
  playingExpressionFile = ''
  presentedExpression: PresentedExpression | null = null
  expressionSuspended = false

  constructor(model: ChatScreenModel) {
    this.#model = model
    makeAutoObservable(this, { presentedExpression: observableRef }, { autoBind: true })
  }

  started(event: ClipEvent) {
    this.goOn()
    this.status = 'play'
    this.switched(event)
  }

  switched({ currentUrl, cycle }: ClipEvent) {
    const file = nameOf(currentUrl)
    const before = this.playingExpressionFile
    if (cycle === this.#cycle && file === before) return
    const staysCalm = this.outfitFrameScope === this.startedScope && this.isCalmFile(before)
    if (!staysCalm || !this.isCalmFile(file)) this.#calmContinuity += 1
    this.#cycle = cycle
    this.startedScope = this.outfitFrameScope
    this.playingExpressionFile = file
    this.presentedExpression = null
  }

  presented(event: PresentedEvent) {
    const isThisClip =
      !!event.cycle && event.cycle === this.#cycle && nameOf(event.currentUrl) === this.playingExpressionFile
    const isDrawn = this.status === 'play' && event.width > 0 && event.height > 0
    if (!isThisClip || !isDrawn || this.startedScope !== this.outfitFrameScope) return
    this.presentedExpression = {
      ...event,
      scope: this.startedScope,
      continuity: this.#calmContinuity,
    }
  }

  /** The screen pauses the clip: nothing of it is touched until it goes on. */
  suspend() {
    this.presentedExpression = null
    this.expressionSuspended = true
  }

  goOn() {
    this.expressionSuspended = false
  }

  paused() {
    this.#calmContinuity += 1
    this.suspend()
    this.status = 'pause'
  }

  stopped() {
    this.presentedExpression = null
    this.playingExpressionFile = ''
    this.status = 'stop'
  }

  failed(url: string) {
    if (url && nameOf(url) !== this.playingExpressionFile) return
    this.playingExpressionFile = ''
    this.presentedExpression = null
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
      !this.expressionSuspended &&
      this.status === 'play' &&
      this.startedScope === this.outfitFrameScope &&
      this.isCalmFile(this.playingExpressionFile)
    )
  }

  /** Its frame on screen is known too. */
  get canPresentOutfitIdle() {
    const frame = this.presentedExpression
    return (
      frame !== null && !frame.token && frame.scope === this.outfitFrameScope && this.canCarryOutfitGesture
    )
  }
}
