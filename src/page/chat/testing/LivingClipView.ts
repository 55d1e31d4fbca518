import { Scope } from '../../../core/Scope'
import { filePath } from '../../../native/files/fileAddress'
import type { OutfitWarp, SideMaskVideoHandle } from '../../../native/media/SideMaskVideoView'
import type { HomeScreen } from '../screen/HomeScreen'

const CLIP_LASTS = 2500

interface Clip {
  path: string
  isQueued?: boolean
  token?: number
}

/** The clip view without pictures: clips last as long as real ones, and reactions to touches are supported. */
export class LivingClipView implements SideMaskVideoHandle {
  readonly #home: HomeScreen
  readonly #time = new Scope()
  #cycle = 0
  #current?: Clip
  #next?: Clip
  #reaction?: Clip & { calm: string }
  #isPaused = false
  warp: OutfitWarp | null = null

  constructor(home: HomeScreen) {
    this.#home = home
    home.chat.clips.setAlphaVideoRef(this)
  }

  get isReacting() {
    return this.#reaction !== undefined
  }

  playUrl(address = '') {
    this.#drop('cancelled')
    this.#isPaused = false
    this.#show({ path: filePath(address) })
  }

  setNext(address = '') {
    this.#next = address ? { path: filePath(address), isQueued: true } : undefined
  }

  pause() {
    this.#isPaused = true
    this.#time.clear()
    this.#home.chat.clips.onAnimationPaused()
  }

  resume() {
    this.#isPaused = false
    if (!this.#current) return
    this.#home.chat.clips.onAnimationStarted({ currentUrl: this.#current.path, cycle: this.#cycle })
    this.#goOn()
  }

  stop() {
    this.#drop('cancelled')
    this.#time.clear()
    this.#current = undefined
    this.#home.chat.clips.onAnimationStopped()
  }

  queueOutfitReaction(calm: string, cycle: number, reaction: string, token: number) {
    const isCalm = this.#current?.path === filePath(calm) && this.#cycle === cycle && !this.#isPaused
    this.#drop('cancelled')
    if (isCalm) this.#reaction = { path: filePath(reaction), isQueued: true, token, calm: filePath(calm) }
    queueMicrotask(() => this.#tell(isCalm ? 'accepted' : 'rejected', token))
    return true
  }

  allowOutfitReaction(token: number) {
    if (this.#reaction?.token === token) this.#show(this.#reaction)
    return true
  }

  cancelOutfitReaction(token: number) {
    if (this.#reaction?.token === token) this.#drop('cancelled')
    return true
  }

  setOutfitWarp(warp: OutfitWarp | null) {
    this.warp = warp
    return true
  }

  end = this.#time.end

  #tell = (phase: 'accepted' | 'rejected' | 'cancelled' | 'finished', token: number) =>
    this.#home.interaction.outfit?.reactions.onReaction({ phase, token })

  #drop(phase: 'cancelled' | 'finished') {
    const reaction = this.#reaction
    if (!reaction) return
    this.#reaction = undefined
    this.#tell(phase, reaction.token!)
    if (phase === 'cancelled' && this.#current?.token) this.#show({ path: reaction.calm, isQueued: true })
  }

  #show(clip: Clip) {
    const { clips } = this.#home.chat
    const before = this.#current
    this.#current = clip
    this.#next = undefined
    this.#time.clear()
    if (before?.token && before !== clip) this.#drop('finished')
    const event = { currentUrl: clip.path, cycle: ++this.#cycle }
    const { token } = clip
    const told = { ...event, ...(token && { outfitToken: token }) }
    if (clip.isQueued) clips.onAnimationSwitched(told)
    else clips.onAnimationStarted(told)
    const seen = { ...event, width: 640, height: 640, ...(token && { token }) }
    clips.onAnimationPresented(seen)
    this.#home.interaction.outfit?.reactions.onPresented(seen)
    this.#goOn()
  }

  #goOn() {
    this.#time.clear()
    if (this.#isPaused) return
    this.#time.after(CLIP_LASTS, () => {
      const last = this.#current!
      const isReaction = last === this.#reaction
      this.#show(this.#next ?? { path: isReaction ? this.#reaction!.calm : last.path, isQueued: isReaction })
    })
  }
}
