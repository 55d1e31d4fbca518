import { vi } from 'vitest'
import { filePath } from '../../../native/files/fileAddress'
import type { ClipEvent, SideMaskVideoHandle } from '../../../native/media/SideMaskVideoView'
import { nameOf } from '../clips/PlayingClip'

interface ClipListener {
  onAnimationStarted(event: ClipEvent): void
  onAnimationSwitched(event: ClipEvent): void
  onAnimationStopped(): void
}

/** The native clip view in memory: plays one file, holds the next, and repeats when nothing is queued. */
export class FakeClipView implements SideMaskVideoHandle {
  current = ''
  next = ''
  #cycle = 0
  readonly #listener: ClipListener

  constructor(listener: ClipListener) {
    this.#listener = listener
  }

  playUrl(address = '') {
    this.current = nameOf(address)
    this.next = ''
    this.#listener.onAnimationStarted({ currentUrl: filePath(address), cycle: ++this.#cycle })
  }

  setNext(address = '') {
    this.next = nameOf(address)
  }

  /** Ends the current clip. */
  finishClip(event: Partial<ClipEvent> = {}) {
    const isQueued = this.next !== ''
    this.current = this.next || this.current
    this.next = ''
    const clip = { currentUrl: this.current, cycle: ++this.#cycle, ...event }
    if (isQueued) this.#listener.onAnimationSwitched(clip)
    else this.#listener.onAnimationStarted(clip)
  }

  stop() {
    this.current = this.next = ''
    this.#listener.onAnimationStopped()
  }

  pause = vi.fn()
  resume = vi.fn()
  queueOutfitReaction = () => false
  allowOutfitReaction = () => false
  cancelOutfitReaction = () => false
  setOutfitWarp = () => false
}
