import type {
  ClipEvent,
  OutfitReactionEvent,
  OutfitWarp,
  PresentedEvent,
} from '../../src/native/SideMaskVideoView'
import { createMaskRenderer, type MaskRenderer } from './maskRenderer'

interface MaskedPlayerEvents {
  play(event: ClipEvent): void
  switched(event: ClipEvent): void
  presented(event: PresentedEvent): void
  reaction(event: OutfitReactionEvent): void
  pause(): void
  stop(): void
  end(url: string): void
  error(message: string, url: string): void
  preloadError(message: string, url: string): void
}

/** Finds what the browser can play for a path on the phone. */
type Resolve = (path: string) => Promise<string>

/** The next clip starts this much before the end of the current one, in seconds: about one frame. */
const ONE_FRAME = 1 / 30

/** One playback of one file. */
interface Clip {
  path: string
  video: HTMLVideoElement
  /** The first frame is decoded. */
  ready: Promise<void>
  isReady: boolean
  /** Asked for by the app, as opposed to a repetition that stands in for the next clip. */
  isQueued: boolean
  cycle: number
  token?: number
}

/**
 * Shows a role's clips one after the other without a gap. The clip that comes next has decoded its first frame
 * before it is needed; it starts one frame before the end of the current one and takes the picture over with its
 * own first frame, so neither a black frame nor a freeze can show. When nothing new was queued, the current clip
 * plays again.
 */
export class MaskedPlayer {
  readonly #events: MaskedPlayerEvents
  readonly #resolve: Resolve
  readonly #renderer: MaskRenderer
  /** Media elements are few and used again: a browser allows only so many. */
  readonly #spare: HTMLVideoElement[] = []
  #cycles = 0
  #current?: Clip
  #next?: Clip
  /** What the app queued while a clip was on its way in: that clip takes it as its successor. */
  #waiting?: string
  #switching = false
  #paused = false
  #reaction?: { clip: Clip; allowed: boolean; calm: string }

  constructor(canvas: HTMLCanvasElement, events: MaskedPlayerEvents, resolve: Resolve) {
    this.#renderer = createMaskRenderer(canvas)
    this.#events = events
    this.#resolve = resolve
  }

  playUrl(path: string) {
    if (!path) return
    this.#paused = false
    this.#dropReaction('cancelled')
    this.#drop(this.#next)
    // A change that was under way ends with the clip that it was for.
    this.#switching = false
    const clip = this.#load(path)
    this.#next = clip
    void clip.ready.then(
      () => this.#next === clip && this.#take(clip, 'play'),
      () => this.#events.error('The clip could not be played', path),
    )
  }

  /** An empty path takes the queued clip back: the current one repeats. */
  setNext(path: string) {
    if (!this.#current || this.#switching) this.#waiting = path
    else this.#queue(path || this.#current.path, path !== '')
  }

  #queue(path: string, isQueued: boolean) {
    if (this.#next?.path === path) {
      this.#next.isQueued ||= isQueued
      return
    }
    this.#drop(this.#next)
    const clip = this.#load(path)
    clip.isQueued = isQueued
    this.#next = clip
    clip.ready.catch(() => {
      this.#events.preloadError('The clip could not be prepared', path)
      if (this.#next === clip && this.#current && this.#current.path !== path)
        this.#queue(this.#current.path, false)
    })
  }

  pause() {
    this.#paused = true
    this.#current?.video.pause()
    this.#events.pause()
  }

  resume() {
    const clip = this.#current
    if (!clip) return
    this.#paused = false
    void clip.video.play().catch(() => {})
    this.#events.play({ currentUrl: clip.path, cycle: clip.cycle })
  }

  stop() {
    this.#dropReaction('cancelled')
    this.#drop(this.#current)
    this.#drop(this.#next)
    this.#current = this.#next = this.#waiting = undefined
    this.#switching = false
    this.#renderer.clear()
    this.#events.stop()
  }

  /** The view is gone: nothing is told any more. */
  end() {
    for (const clip of [this.#current, this.#next, this.#reaction?.clip]) this.#drop(clip)
    this.#current = this.#next = this.#reaction = undefined
  }

  prepareOutfitReaction(calm: string, cycle: number, path: string, token: number) {
    const isShowing = this.#current?.path === calm && this.#current.cycle === cycle && !this.#paused
    if (!isShowing || !path) return this.#events.reaction({ phase: 'rejected', token })
    this.#dropReaction('cancelled')
    const clip = this.#load(path, token)
    this.#reaction = { clip, allowed: false, calm }
    clip.ready.then(
      () => {
        if (this.#reaction?.clip !== clip) return
        this.#events.reaction({ phase: 'accepted', token })
        this.#startReaction()
      },
      () => {
        if (this.#reaction?.clip !== clip) return
        this.#drop(clip)
        this.#reaction = undefined
        this.#events.reaction({ phase: 'rejected', token })
      },
    )
  }

  allowOutfitReaction(token: number) {
    if (this.#reaction?.clip.token !== token) return
    this.#reaction.allowed = true
    this.#startReaction()
  }

  cancelOutfitReaction(token: number) {
    if (this.#reaction?.clip.token === token) this.#dropReaction('cancelled')
  }

  setOutfitWarp(warp: OutfitWarp | null) {
    this.#renderer.warp(warp)
  }

  #startReaction() {
    const reaction = this.#reaction
    if (!reaction?.allowed || !reaction.clip.isReady || reaction.clip === this.#current) return
    // After it the calm clip goes on.
    this.#drop(this.#next)
    this.#next = reaction.clip
    this.#take(reaction.clip, 'switched')
  }

  #dropReaction(phase: 'cancelled' | 'finished') {
    const reaction = this.#reaction
    if (!reaction) return
    this.#reaction = undefined
    const wasShowing = reaction.clip === this.#current
    if (!wasShowing) this.#drop(reaction.clip)
    this.#events.reaction({ phase, token: reaction.clip.token! })
    if (wasShowing && phase === 'cancelled') {
      this.#queue(reaction.calm, false)
      const calm = this.#next
      void calm?.ready.then(() => this.#next === calm && this.#take(calm, 'switched')).catch(() => {})
    }
  }

  #load(path: string, token?: number): Clip {
    const video = this.#spare.pop() ?? document.createElement('video')
    video.muted = true
    video.playsInline = true
    video.preload = 'auto'
    const clip: Clip = {
      path,
      video,
      ready: Promise.resolve(),
      isReady: false,
      isQueued: token !== undefined,
      cycle: ++this.#cycles,
      token,
    }
    clip.ready = this.#resolve(path)
      .then(
        address =>
          new Promise<void>((resolve, reject) => {
            video.onloadeddata = () => resolve()
            video.onerror = () => reject(new Error(video.error?.message || 'unplayable'))
            video.src = address
            video.load()
          }),
      )
      .then(() => {
        clip.isReady = true
      })
    // Whoever needs the clip hears of its failure; nobody else has to.
    clip.ready.catch(() => {})
    return clip
  }

  #drop(clip?: Clip) {
    if (!clip) return
    const { video } = clip
    video.onloadeddata = video.onerror = video.onended = null
    video.pause()
    video.removeAttribute('src')
    video.load()
    clip.isReady = false
    if (!this.#spare.includes(video)) this.#spare.push(video)
  }

  /** Lets a prepared clip take the picture over with its first frame. */
  #take(clip: Clip, how: 'play' | 'switched' | 'repeat') {
    if (this.#switching) return
    this.#switching = true
    clip.video.currentTime = 0
    const first = (_now: number, frame: VideoFrameCallbackMetadata) => {
      if (this.#next !== clip) return
      const before = this.#current
      this.#current = clip
      this.#next = undefined
      this.#switching = false
      // The app was left in the very moment of the change.
      if (this.#paused) clip.video.pause()
      this.#draw(clip, frame)
      if (before) {
        this.#events.end(before.path)
        if (before === this.#reaction?.clip) this.#dropReaction('finished')
        this.#drop(before)
      }
      const event: ClipEvent = { currentUrl: clip.path, cycle: clip.cycle }
      if (clip.token !== undefined) event.outfitToken = clip.token
      if (how === 'switched') this.#events.switched(event)
      else this.#events.play(event)
      this.#present(clip)
      const successor = this.#waiting ?? (clip.token === undefined ? clip.path : this.#reaction?.calm)
      const isQueued = this.#waiting !== undefined
      this.#waiting = undefined
      if (!this.#next) this.#queue(successor || clip.path, isQueued && successor !== '')
    }
    clip.video.requestVideoFrameCallback(first)
    clip.video.play().catch(() => {
      // The browser paused it (a hidden page); it goes on with `resume` or the next clip.
      this.#switching = false
    })
  }

  #draw(clip: Clip, frame: VideoFrameCallbackMetadata) {
    if (this.#current !== clip) return
    this.#renderer.draw(clip.video)
    const isLastFrame = frame.mediaTime + 1.5 * ONE_FRAME >= clip.video.duration
    if (isLastFrame || clip.video.ended) this.#goOn()
    else {
      clip.video.requestVideoFrameCallback((_now, next) => this.#draw(clip, next))
      // A frame may be skipped: the end itself is the safety net.
      clip.video.onended = () => this.#current === clip && this.#goOn()
    }
  }

  #goOn() {
    const next = this.#next
    if (!next || this.#switching || this.#paused) return
    const take = () => this.#next === next && this.#take(next, next.isQueued ? 'switched' : 'repeat')
    if (next.isReady) take()
    else void next.ready.then(take).catch(() => {})
  }

  #present(clip: Clip) {
    const { videoWidth, videoHeight } = clip.video
    this.#events.presented({
      currentUrl: clip.path,
      cycle: clip.cycle,
      width: videoWidth / 2,
      height: videoHeight,
      ...(clip.token === undefined ? {} : { token: clip.token }),
    })
  }
}
