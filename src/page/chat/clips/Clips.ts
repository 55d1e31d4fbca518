import { action, makeObservable, observable } from 'mobx'
import { sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { filePath } from '../../../native/files/fileAddress'
import { mediaHost } from '../../../native/media/mediaHost'
import type {
  ClipErrorEvent,
  ClipEvent,
  PresentedEvent,
  SideMaskVideoHandle,
} from '../../../native/media/SideMaskVideoView'
import { logBasename } from '../../../services/saved/ChatLog'
import { CG_SHOW_AFTER_CALM_MS } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Storyboard } from '../frames'
import { AssetLoader, VIDEO } from './AssetLoader'
import { CalmPicker } from './CalmPicker'
import { ChatVideoScale } from './ChatVideoScale'
import { CutScene } from './CutScene'
import { Display, type DisplayHost } from './Display'
import { PlayingClip } from './PlayingClip'
import {
  findAnimationByEmoji,
  getAnimationGroups,
  getCalmAnimations,
  type PlayableAnimation,
  type PreparedCalmClip,
} from './storyboardClips'

const log = createLog('Clips')

/** What this part may ask of the home store. */
interface ClipsHost extends DisplayHost {
  readonly scene: {
    /** The clip view is there: a cached scene can play. */
    playSceneCache(): void
    /** A clip of the scene can't be played. */
    clipFailed(): void
    /** The role is seen: it moves, if it doesn't yet. */
    resumeHomeScene(): void
  }
}

/**
 * Which clip the role shows: calm, or an expression. The view always has the next clip queued: after each switch
 * another calm one, and what the server names takes its place.
 */
export class Clips {
  readonly #chat: ClipsHost
  readonly #model: ChatScreenModel
  readonly assets = new AssetLoader()
  readonly cutScene: CutScene
  readonly playing: PlayingClip
  readonly videoScale = new ChatVideoScale()
  readonly display: Display
  /** The native view, while the screen has one. */
  view: SideMaskVideoHandle | null = null
  readonly #picker = new CalmPicker()
  readonly #starting = new Latest()
  readonly #nextCalm = new Latest()
  readonly #expression = new Latest()
  /** The way back to calm after the last words. */
  readonly #untilCalm = new Scope()
  #pausedByScreen = false
  /** Nobody speaks. */
  isCalmMode = true
  isCgPaused = false

  constructor(chat: ClipsHost) {
    this.#chat = chat
    this.#model = chat.model
    this.cutScene = new CutScene(chat.model, this)
    this.playing = new PlayingClip(chat.model)
    this.display = new Display(chat, this.cutScene)
    makeObservable(this, { isCalmMode: observable, isCgPaused: observable })
  }

  setAlphaVideoRef = (view: SideMaskVideoHandle | null) => {
    this.view = view
    if (view) this.#chat.scene.playSceneCache()
    else this.playing.stopped()
  }

  // The loop of calm clips

  /** Plays a calm clip and queues another, if the view stands still. Gives the clip that it plays. */
  async maybePlayRandomCalmOnStoryboard(
    prepared?: PreparedCalmClip | null,
  ): Promise<PreparedCalmClip | undefined> {
    // A running loop takes the new storyboard's clips at its next switch.
    if (this.playing.status !== 'stop') return
    let played: PreparedCalmClip | undefined
    await this.#starting.run(
      async () => prepared ?? this.prepareRandomCalmAnimationForStoryboard(),
      clip => {
        if (!clip || !this.#isAnimForCurrentRole(clip.calmAnim)) return
        played = clip
        this.view?.playUrl(clip.localUrl)
      },
    )
    if (played) await this.#queueCalm(played.localUrl)
    return played
  }

  /** The scene has changed around a running clip: behind it waits one of the scene before, whose place this one takes. */
  continueWith(calm?: PreparedCalmClip) {
    if (!calm || this.playing.status === 'stop') return
    this.#nextCalm.cancel()
    this.view?.setNext(calm.localUrl)
  }

  /** Plays a clip that is ready, and again after it. */
  playOver(file: string) {
    this.view?.playUrl(file)
    this.view?.setNext(file)
  }

  /** A calm clip of a storyboard, ready to play: of the one shown, or of one that may come. */
  async prepareRandomCalmAnimationForStoryboard(
    storyboard: Storyboard | null = this.#model.storyboard,
  ): Promise<PreparedCalmClip | undefined> {
    const picker = storyboard === this.#model.storyboard ? this.#picker : new CalmPicker()
    const calmAnim = picker.pick(getCalmAnimations(storyboard))
    return calmAnim && this.prepareCalmAnimation(calmAnim)
  }

  async prepareCalmAnimation(calmAnim: PlayableAnimation): Promise<PreparedCalmClip | undefined> {
    const localUrl = await this.#playableFile(calmAnim)
    return localUrl ? { calmAnim, localUrl } : undefined
  }

  /** The local file of a reaction clip, for the touch interaction. */
  prepareOutfitClip = async (anim: string, animMD5: string): Promise<string | undefined> =>
    (await this.prepareCalmAnimation({ anim, animMD5 }))?.localUrl

  /** The server's expression: it shows when the current clip ends. */
  pushEmoji = async (emoji: string): Promise<void> => {
    const clip = findAnimationByEmoji(this.#model.storyboard, emoji)
    if (!clip) return log.info('the scene has no such expression', { emoji })
    await this.#expression.run(
      () => this.#playableFile(clip),
      file => {
        if (!file || !this.#isAnimForCurrentRole(clip)) return
        // A calm clip that is still loading must not take the expression's place.
        this.#nextCalm.cancel()
        this.view?.setNext(file)
      },
    )
  }

  /** Where no other clip can be had, the running one comes again: after it the next try follows. */
  async #queueCalm(running: string) {
    const clip = this.#picker.pick(getCalmAnimations(this.#model.storyboard))
    if (!clip) return
    await this.#nextCalm.run(
      () => this.#playableFile(clip),
      file => this.view?.setNext(file && this.#isAnimForCurrentRole(clip) ? file : running),
    )
  }

  /** A damaged file is loaded once more. */
  async #playableFile({ anim, animMD5 }: PlayableAnimation): Promise<string | undefined> {
    for (const isLastTry of [false, true]) {
      const file = await this.assets.loadAssetToCache(anim, animMD5, { cacheExt: VIDEO })
      if (!file || (await mediaHost.isLocalVideoPlayable(filePath(file)))) return file
      log.warn('clip cannot be played', { file: logBasename(file), isLastTry })
      await this.assets.safeUnlink(file)
    }
  }

  #isAnimForCurrentRole({ animMD5 }: PlayableAnimation) {
    const { currentRoleId, storyboardRoleId, storyboard } = this.#model
    return (
      currentRoleId !== '' &&
      sameId(currentRoleId, storyboardRoleId) &&
      getAnimationGroups(storyboard).some(({ animations }) => animations.some(one => one.animMD5 === animMD5))
    )
  }

  // What the view tells

  onAnimationStarted = (event: ClipEvent) => this.playing.started(event)

  onAnimationSwitched = (event: ClipEvent): void => {
    // A cached scene that nobody confirmed repeats its one clip.
    if (this.#model.scenePreview) return
    this.playing.switched(event)
    // A reaction to a touch has the queue.
    if (!event.outfitToken && !event.outfitFallbackRepeat) void this.#queueCalm(event.currentUrl)
  }

  onAnimationPresented = (event: PresentedEvent) => this.playing.presented(event)
  onAnimationPaused = () => this.playing.paused()
  onAnimationStopped = () => this.playing.stopped()

  onAnimationError = ({ error, url }: ClipErrorEvent) => {
    log.warn('clip failed', { message: error.localizedDescription, file: logBasename(url) })
    this.playing.failed(url)
    // Damaged, it would fail again each time.
    void this.assets.safeUnlink(url)
    this.#chat.scene.clipFailed()
  }

  onAnimationPreloadError = ({ error, url }: ClipErrorEvent) =>
    log.warn('next clip failed', { message: error.localizedDescription, file: logBasename(url) })

  /** The screen is hidden or shown again: only a clip that it has paused goes on. */
  setVideoPaused = action((isPaused: boolean) => {
    if (isPaused) {
      if (this.playing.status !== 'play') return
      this.#pausedByScreen = true
      this.playing.suspend()
      this.view?.pause()
    } else if (this.#pausedByScreen || this.playing.status === 'pause') {
      this.#pausedByScreen = false
      this.playing.goOn()
      this.view?.resume()
    }
  })

  /** The role speaks: a clip that the system has halted by itself goes on. */
  resumeNativePlayback() {
    if (this.playing.status === 'play') this.view?.resume()
  }

  setCgPaused = action((isPaused: boolean) => {
    this.isCgPaused = isPaused
  })

  // Calm and talk

  /** In calm the cut-scene may show; while the two talk it is hidden, and comes back a minute after the last words. */
  setIsCalmMode = action((isCalm: boolean) => {
    this.#untilCalm.clear()
    this.isCalmMode = isCalm
    if (isCalm) return this.cutScene.tryShowCgOverlay()
    this.cutScene.hideCgOverlay()
    this.#chat.scene.resumeHomeScene()
    this.#untilCalm.after(CG_SHOW_AFTER_CALM_MS, () => this.setIsCalmMode(true))
  })

  /** The user's choice of what to see while typing. */
  selectHomeDisplay = (display: 'cg' | 'expression') => {
    if (display === 'expression') this.setIsCalmMode(false)
    this.display.select(display)
  }

  // Life

  stop() {
    this.playing.goOn()
    this.playing.stopped()
    this.view?.stop()
  }

  /** The role leaves: nothing of it is played or loaded any more. */
  clearRoleMedia = action(() => {
    for (const work of [this.#starting, this.#nextCalm, this.#expression]) work.cancel()
    this.assets.abortActiveDownloads()
    this.#untilCalm.clear()
    this.#picker.forgetMisses()
    this.stop()
    this.cutScene.clearCgState()
  })

  /** Loads what the user chose. */
  start() {
    void this.display.load()
  }

  end() {
    this.clearRoleMedia()
    this.display.end()
  }
}
