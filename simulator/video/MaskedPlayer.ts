import type {
  ClipEvent,
  OutfitReactionEvent,
  OutfitWarp,
  PresentedEvent,
} from '../../src/native/media/SideMaskVideoView'
import { address } from '../phone/address'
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

/** Returns the address that the browser can play for a file path of the phone. */
type Resolve = (path: string) => Promise<string>

/**
 * Milliseconds between two drawn frames. `?frames=3` limits them to 3 per second, for computers without a GPU, where
 * each takes a processor core about 100 ms. By default all frames are drawn.
 */
const BETWEEN_FRAMES = 1000 / (Number(address.get('frames')) || Number.POSITIVE_INFINITY)

/** Seconds before the end of the current clip at which the next one starts: about one frame. */
const ONE_FRAME = 1 / 30

/** One playback of a file; a repetition is a new clip. */
interface Clip {
  path: string
  video: HTMLVideoElement
  /** Resolves when the first frame is decoded. */
  ready: Promise<void>
  isReady: boolean
  /** False for starts and repetitions. At the beginning of other clips the app queues the next. */
  isQueued: boolean
  cycle: number
  /** Token of the outfit reaction that the clip shows. */
  token?: number
}

/**
 * Plays a role's clips without gaps. The next clip decodes its first frame in advance and starts one frame before the
 * end of the current one, so that neither a black frame nor a freeze is visible. If no new clip is queued, the current
 * one repeats.
 */
export class MaskedPlayer {
  readonly #events: MaskedPlayerEvents
  readonly #resolve: Resolve
  readonly #renderer: MaskRenderer
  /** Reused, because browsers limit the number of media elements. */
  readonly #spare: HTMLVideoElement[] = []
  #cycles = 0
  /** The visible clip. */
  #current?: Clip
  /** The clip that becomes visible with its first frame. */
  #entering?: Clip
  /** The clip that follows `#entering` or `#current`. */
  #next?: Clip
  #isPaused = false
  #drawnAt = Number.NEGATIVE_INFINITY
  #reaction?: { clip: Clip; isAllowed: boolean; calm: string }

  constructor(canvas: HTMLCanvasElement, events: MaskedPlayerEvents, resolve: Resolve) {
    this.#renderer = createMaskRenderer(canvas)
    this.#events = events
    this.#resolve = resolve
  }

  playUrl(path: string) {
    if (!path) return
    this.#isPaused = false
    this.#dropReaction('cancelled')
    this.#enter(this.#load(path))
  }

  /** Queues a clip. Without a path the current clip repeats, or the calm clip follows an outfit reaction. */
  setNext(path = '') {
    const last = this.#entering ?? this.#current
    if (!last) return
    const chosen = path || (last === this.#reaction?.clip ? this.#reaction.calm : '')
    const following = chosen || last.path
    if (this.#next?.path === following) {
      this.#next.isQueued ||= path !== ''
      return
    }
    this.#drop(this.#next)
    const clip = this.#load(following, chosen !== '')
    this.#next = clip
    clip.ready.then(
      // The clip was ready only after the current one had ended.
      () => this.#next === clip && this.#current?.video.ended && this.#goOn(),
      () => {
        this.#events.preloadError('The clip could not be prepared', following)
        if (this.#next !== clip) return
        this.#next = undefined
        if (path) this.setNext()
      },
    )
  }

  pause() {
    this.#isPaused = true
    this.#current?.video.pause()
    this.#events.pause()
  }

  resume() {
    this.#isPaused = false
    // The browser may have paused this clip, too, when the page was hidden.
    if (this.#entering) this.#start(this.#entering)
    const clip = this.#current
    if (!clip) return
    if (clip.video.ended) this.#goOn()
    else this.#start(clip)
    this.#events.play({ currentUrl: clip.path, cycle: clip.cycle })
  }

  stop() {
    this.#dropReaction('cancelled')
    this.#dropAll()
    this.#renderer.clear()
    this.#events.stop()
  }

  /** Call when the view unmounts: no more events fire. */
  end() {
    this.#drop(this.#reaction?.clip)
    this.#reaction = undefined
    this.#dropAll()
  }

  prepareOutfitReaction(calm: string, cycle: number, path: string, token: number) {
    const isShowing = this.#current?.path === calm && this.#current.cycle === cycle && !this.#isPaused
    if (!isShowing || !path) return this.#events.reaction({ phase: 'rejected', token })
    this.#dropReaction('cancelled')
    const clip = this.#load(path, true, token)
    this.#reaction = { clip, isAllowed: false, calm }
    clip.ready.then(
      () => {
        if (this.#reaction?.clip !== clip) return
        this.#events.reaction({ phase: 'accepted', token })
        if (this.#reaction?.isAllowed) this.#enter(clip)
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
    const reaction = this.#reaction
    if (reaction?.clip.token !== token || reaction.isAllowed) return
    reaction.isAllowed = true
    if (reaction.clip.isReady) this.#enter(reaction.clip)
  }

  cancelOutfitReaction(token: number) {
    if (this.#reaction?.clip.token === token) this.#dropReaction('cancelled')
  }

  setOutfitWarp(warp: OutfitWarp | null) {
    this.#renderer.warp(warp)
  }

  #dropReaction(phase: 'cancelled' | 'finished') {
    const reaction = this.#reaction
    if (!reaction) return
    const { clip, calm } = reaction
    this.#reaction = undefined
    this.#events.reaction({ phase, token: clip.token! })
    if (phase === 'finished') return
    if (clip === this.#current || clip === this.#entering) this.#enter(this.#load(calm, true))
    else this.#drop(clip)
  }

  #load(path: string, isQueued = false, token?: number): Clip {
    const video = this.#spare.pop() ?? document.createElement('video')
    video.muted = true
    video.playsInline = true
    video.preload = 'auto'
    const ready = this.#resolve(path)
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
    // Callers handle the rejection; this only prevents an "unhandled rejection".
    ready.catch(() => {})
    const clip: Clip = { path, video, ready, isReady: false, isQueued, cycle: ++this.#cycles, token }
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

  #dropAll() {
    for (const clip of [this.#current, this.#entering, this.#next]) this.#drop(clip)
    this.#current = this.#entering = this.#next = undefined
  }

  /** Browsers refuse to play while the page is hidden; `resume` starts the clip again. */
  #start = ({ video }: Clip) => void video.play().catch(() => {})

  /** Makes `clip` the next visible one, and drops all others that are loading or queued. */
  #enter(clip: Clip) {
    this.#drop(this.#entering)
    if (this.#next !== clip) this.#drop(this.#next)
    this.#next = undefined
    this.#entering = clip
    clip.ready.then(
      () => {
        if (this.#entering !== clip) return
        clip.video.currentTime = 0
        clip.video.requestVideoFrameCallback(
          (_now, frame) => this.#entering === clip && this.#show(clip, frame),
        )
        this.#start(clip)
      },
      () => {
        if (this.#entering !== clip) return
        this.#entering = undefined
        this.#events.error('The clip could not be played', clip.path)
        if (!this.#next) this.setNext()
      },
    )
  }

  #show(clip: Clip, frame: VideoFrameCallbackMetadata) {
    const before = this.#current
    this.#current = clip
    this.#entering = undefined
    // The player was paused while this clip was starting.
    if (this.#isPaused) clip.video.pause()
    // Frame callbacks may skip the last frame: `onended` makes sure that the next clip starts.
    clip.video.onended = () => this.#goOn()
    this.#drawnAt = Number.NEGATIVE_INFINITY
    this.#draw(clip, frame)
    if (before) {
      this.#events.end(before.path)
      if (before === this.#reaction?.clip) this.#dropReaction('finished')
      this.#drop(before)
    }
    const { path: currentUrl, cycle, token } = clip
    const event = { currentUrl, cycle, ...(token !== undefined && { outfitToken: token }) }
    if (clip.isQueued) this.#events.switched(event)
    else this.#events.play(event)
    const { videoWidth, videoHeight } = clip.video
    this.#events.presented({
      currentUrl,
      cycle,
      width: videoWidth / 2,
      height: videoHeight,
      ...(token !== undefined && { token }),
    })
    if (!this.#next) this.setNext()
  }

  #draw(clip: Clip, frame: VideoFrameCallbackMetadata) {
    if (this.#current !== clip) return
    const now = performance.now()
    if (now - this.#drawnAt >= BETWEEN_FRAMES) {
      this.#drawnAt = now
      this.#renderer.draw(clip.video)
    }
    if (frame.mediaTime + 1.5 * ONE_FRAME >= clip.video.duration) this.#goOn()
    else clip.video.requestVideoFrameCallback((_now, next) => this.#draw(clip, next))
  }

  /** Starts the next clip if it is ready. */
  #goOn() {
    if (this.#next?.isReady && !this.#entering && !this.#isPaused) this.#enter(this.#next)
  }
}
