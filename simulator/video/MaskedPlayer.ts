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

/** Finds what the browser can play for a path on the phone. */
type Resolve = (path: string) => Promise<string>

/**
 * Without a graphics card a drawn frame costs a tenth of a second of a processor core. `?frames=3` draws so many a second;
 * people get all.
 */
const BETWEEN_FRAMES = 1000 / (Number(address.get('frames')) || Number.POSITIVE_INFINITY)

/** The next clip starts this much before the end of the current one, in seconds: about one frame. */
const ONE_FRAME = 1 / 30

/** One playback of one file. */
interface Clip {
  path: string
  video: HTMLVideoElement
  /** The first frame is decoded. */
  ready: Promise<void>
  isReady: boolean
  /** Asked for as the next one, as opposed to a start or a repetition. */
  isQueued: boolean
  cycle: number
  /** Of the reaction that it shows. */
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
  /** Its picture is seen. */
  #current?: Clip
  /** Takes the picture over as soon as it has a frame. */
  #entering?: Clip
  /** Comes after these two. */
  #next?: Clip
  #isPaused = false
  #drawnAt = 0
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

  /** Without a path the clip repeats; after a reaction the calm clip goes on. */
  setNext(path = '') {
    const last = this.#entering ?? this.#current
    if (!last) return
    const following = path || (last === this.#reaction?.clip ? this.#reaction.calm : last.path)
    if (this.#next?.path === following) {
      this.#next.isQueued ||= path !== ''
      return
    }
    this.#drop(this.#next)
    const clip = this.#load(following, path !== '')
    this.#next = clip
    clip.ready.then(
      // It comes late: the current one stands at its end.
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
    // The browser may have paused this one too, with the page.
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

  /** The view is gone: nothing is told any more. */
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
    // Whoever needs the clip hears of its failure; nobody else has to.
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

  /** The browser keeps the clips of a hidden page from playing; they go on with `resume`. */
  #start = ({ video }: Clip) => void video.play().catch(() => {})

  /** Nothing else is on its way in or queued any more. */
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
    // The app was left in the very moment of the change.
    if (this.#isPaused) clip.video.pause()
    // A frame may be skipped: the end itself is the safety net.
    clip.video.onended = () => this.#goOn()
    this.#drawnAt = 0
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

  /** The current clip is at its end. */
  #goOn() {
    if (this.#next?.isReady && !this.#entering && !this.#isPaused) this.#enter(this.#next)
  }
}
