import { makeAutoObservable, observableRef } from 'mobx'
import { createLog } from '../../../core/log'
import { filePath } from '../../../native/files/fileAddress'
import type { ClipEvent, PresentedEvent } from '../../../native/media/SideMaskVideoView'
import type { HomeState } from '../ChatScreenModel'
import { encodeMd5, VIDEO } from './AssetLoader'
import { getCalmAnimations } from './storyboardClips'

const log = createLog('PlayingClip')

/** A frame that the clip view has drawn, with the outfit for which its clip was started. */
interface PresentedExpression extends PresentedEvent {
  scope: string
  /** Stays the same while calm clips follow each other. */
  continuity: number
}

/** Returns the file's name, without its folders and query. */
export const nameOf = (address: string) => filePath(address.split('?', 1)[0]).split('/').at(-1)!

/**
 * What the clip view shows right now, according to its events. The touch interaction depends on it to the frame: a
 * reaction may only follow a calm clip of the current outfit.
 */
export class PlayingClip {
  readonly #model: HomeState
  status: 'stop' | 'play' | 'pause' = 'stop'
  /** Number of the current playback. */
  #cycle?: number
  /** The outfit for which the clip was started. */
  startedScope?: string
  /** Increases whenever a series of calm clips is interrupted. */
  #calmContinuity = 0
  /** File name of the clip on screen. */
  playingExpressionFile = ''
  presentedExpression: PresentedExpression | null = null
  expressionSuspended = false

  constructor(model: HomeState) {
    this.#model = model
    makeAutoObservable(this, { presentedExpression: observableRef }, { autoBind: true })
  }

  started(event: ClipEvent) {
    this.resume()
    this.status = 'play'
    this.switched(event)
  }

  switched({ currentUrl, cycle }: ClipEvent) {
    const file = nameOf(currentUrl)
    const before = this.playingExpressionFile
    if (cycle === this.#cycle && file === before) return
    log.info('plays', { file })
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

  /** Called when the screen pauses the clip: it can't be touched until it goes on. */
  suspend() {
    this.presentedExpression = null
    this.expressionSuspended = true
  }

  resume() {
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

  get outfitFrameScope() {
    const { currentRoleId, storyboardRoleId, storyboard } = this.#model
    return JSON.stringify([currentRoleId, storyboardRoleId, storyboard?.data?.cloth])
  }

  isCalmFile(file: string) {
    const calm = getCalmAnimations(this.#model.storyboard)
    return file !== '' && calm.some(({ animMD5 }) => encodeMd5(animMD5) + VIDEO === file)
  }

  /** Whether a calm clip of the current outfit is playing: a touch can lead to a reaction. */
  get canCarryOutfitGesture() {
    return (
      !this.expressionSuspended &&
      this.status === 'play' &&
      this.startedScope === this.outfitFrameScope &&
      this.isCalmFile(this.playingExpressionFile)
    )
  }

  /** Whether a frame of a calm clip of the current outfit is on screen. */
  get canPresentOutfitIdle() {
    const frame = this.presentedExpression
    return (
      frame !== null && !frame.token && frame.scope === this.outfitFrameScope && this.canCarryOutfitGesture
    )
  }
}
