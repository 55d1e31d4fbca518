import { action, makeObservable, observable, reaction } from 'mobx'
import { sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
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
import { hasExpired } from '../../../services/values/signedUrls'
import { CG_SHOW_AFTER_CALM_MS } from '../ChatConstants'
import type { HomeState } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { Storyboard } from '../frames'
import { AssetLoader, VIDEO } from './AssetLoader'
import { CalmPicker } from './CalmPicker'
import { ChatVideoScale } from './ChatVideoScale'
import { CutScene } from './CutScene'
import { PlayingClip } from './PlayingClip'
import {
  findAnimationByEmoji,
  getAnimationGroups,
  getCalmAnimations,
  type PlayableAnimation,
  type PreparedCalmClip,
} from './storyboardClips'

const log = createLog('Clips')

/**
 * Decides which clip the role shows: calm, or an expression. The view always has the next clip queued: after each
 * switch another calm one, which an expression named by the server replaces.
 */
export class Clips {
  readonly #chat
  readonly #model: HomeState
  readonly assets = new AssetLoader()
  readonly cutScene: CutScene
  readonly playing: PlayingClip
  readonly videoScale = new ChatVideoScale()
  /** The native view; null while it isn't mounted. */
  view: SideMaskVideoHandle | null = null
  readonly #picker = new CalmPicker()
  readonly #starting = new LatestTask()
  readonly #nextCalm = new LatestTask()
  readonly #expression = new LatestTask()
  readonly #life = new Scope()
  /** Timer back to calm after the last words. */
  readonly #untilCalm = new Scope()
  /** The queued calm clip, or the last one that was; beneath a cut-scene also an expression. Its file is on the phone. */
  #following?: PreparedCalmClip
  #pausedByScreen = false
  #isHidden = false
  /** The clip was paused because a cut-scene hides the role. */
  #isResting = false
  /** True while neither the user nor the role speaks. */
  isCalmMode = true
  isCgPaused = false

  constructor(chat: Pick<ChatVM, 'model' | 'ongoingReply' | 'scene'>) {
    this.#chat = chat
    this.#model = chat.model
    this.cutScene = new CutScene(chat.model, this)
    this.playing = new PlayingClip(chat.model)
    makeObservable(this, { isCalmMode: observable, isCgPaused: observable })
  }

  setAlphaVideoRef = (view: SideMaskVideoHandle | null) => {
    this.view = view
    if (view) this.#chat.scene.playSceneCache()
    else this.playing.stopped()
  }

  // The loop of calm clips

  /** Plays a calm clip and queues another, unless one is playing. Returns the clip that it plays. */
  async maybePlayRandomCalmOnStoryboard(
    prepared?: PreparedCalmClip | null,
  ): Promise<PreparedCalmClip | undefined> {
    // A running loop takes the new storyboard's clips at its next switch.
    if (this.playing.status === 'stop') return this.#startCalm(prepared)
  }

  async #startCalm(prepared?: PreparedCalmClip | null): Promise<PreparedCalmClip | undefined> {
    let played: PreparedCalmClip | undefined
    this.assets.retryMissing()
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

  /** Replaces the queued clip after a change of scene: it still belongs to the scene before. */
  continueWith(calm?: PreparedCalmClip) {
    if (!calm || this.playing.status === 'stop') return
    this.#nextCalm.cancel()
    this.#following = calm
    // A resting clip never ends: the next one takes its place, and rests in turn.
    if (this.#isResting) this.view?.playUrl(calm.localUrl)
    else this.view?.setNext(calm.localUrl)
  }

  /** Plays a local clip and queues it again. */
  playOver(file: string) {
    this.view?.playUrl(file)
    this.view?.setNext(file)
  }

  /** Prepares a calm clip of a storyboard: the current one, or one that may follow. */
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

  /** Returns the local file of a reaction's clip, for the touch interaction. */
  prepareOutfitClip = async (anim: string, animMD5: string): Promise<string | undefined> =>
    (await this.prepareCalmAnimation({ anim, animMD5 }))?.localUrl

  /** Queues the expression that the server named. It is shown when the current clip ends. */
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
        // A resting clip never ends: once the role is visible again, the expression takes its place.
        if (this.#isResting) this.#following = { calmAnim: clip, localUrl: file }
      },
    )
  }

  /** Queues the next calm clip. If it can't be loaded the running one repeats, and its end is the next attempt. */
  async #queueCalm(running: string) {
    const clip = this.#picker.pick(getCalmAnimations(this.#model.storyboard))
    if (!clip) return
    await this.#nextCalm.run(
      () => this.#playableFile(clip),
      file => {
        if (!file || !this.#isAnimForCurrentRole(clip)) return this.view?.setNext(running)
        this.#following = { calmAnim: clip, localUrl: file }
        this.view?.setNext(file)
      },
    )
  }

  /** Returns a clip's local file. Downloads a damaged one a second time. */
  async #playableFile(clip: PlayableAnimation): Promise<string | undefined> {
    const { anim, animMD5 } = clip
    for (const isLastTry of [false, true]) {
      const file = await this.assets.loadAssetToCache(anim, animMD5, { cacheExt: VIDEO })
      // Reactions to touches aren't in the scene.
      if (!file && this.#isAnimForCurrentRole(clip)) this.notLoaded(anim)
      if (!file || (await mediaHost.isLocalVideoPlayable(filePath(file)))) return file
      log.warn('clip cannot be played', { file: logBasename(file), isLastTry })
      await this.assets.safeUnlink(file)
    }
  }

  /** A film of the scene can't be loaded. If its address has expired, the server is asked for the scene again. */
  notLoaded(address: string | undefined) {
    if (hasExpired(address)) this.#chat.scene.requests.renewAddresses()
  }

  #isAnimForCurrentRole({ animMD5 }: PlayableAnimation) {
    const { currentRoleId, storyboardRoleId, storyboard } = this.#model
    return (
      currentRoleId !== '' &&
      sameId(currentRoleId, storyboardRoleId) &&
      getAnimationGroups(storyboard).some(({ animations }) => animations.some(one => one.animMD5 === animMD5))
    )
  }

  // Events of the clip view

  onAnimationStarted = (event: ClipEvent) => this.playing.started(event)

  onAnimationSwitched = (event: ClipEvent): void => {
    this.playing.switched(event)
    // Reactions to touches queue their own clips.
    if (!event.outfitToken && !event.outfitFallbackRepeat) void this.#queueCalm(event.currentUrl)
  }

  onAnimationPresented = (event: PresentedEvent) => {
    this.playing.presented(event)
    if (!this.#isHidden || !this.playing.canPresentOutfitIdle) return
    this.#isResting = true
    this.playing.suspend()
    this.view?.pause()
  }

  onAnimationPaused = () => this.playing.paused()
  onAnimationStopped = () => this.playing.stopped()

  onAnimationError = ({ error, url }: ClipErrorEvent) => {
    log.warn('clip failed', { message: error.localizedDescription, file: logBasename(url) })
    this.playing.failed(url)
    // Systems take the decoder from an app in the background, for instance.
    void this.assets.safeUnlink(url, { mayBeSound: true })
    this.#chat.scene.clipFailed()
  }

  onAnimationPreloadError = ({ error, url }: ClipErrorEvent) =>
    log.warn('next clip failed', { message: error.localizedDescription, file: logBasename(url) })

  /** Pauses the clips while the screen is hidden. Resumes only a clip that was paused. */
  setVideoPaused = action((isPaused: boolean) => {
    if (isPaused) {
      if (this.playing.status !== 'play') return
      this.#pausedByScreen = true
      this.playing.suspend()
      this.view?.pause()
    } else if (this.#pausedByScreen || this.playing.status === 'pause') {
      this.#pausedByScreen = false
      this.playing.resume()
      this.view?.resume()
    }
  })

  /**
   * Called when a cut-scene begins or ceases to hide the role. Beneath it the clip rests, from the first frame of the
   * next calm one on: from there another can follow without a jump.
   */
  setHidden = (isHidden: boolean) => {
    this.#isHidden = isHidden
    if (isHidden || !this.#isResting) return
    this.#isResting = false
    // Another screen covers both: the clip is resumed with the screen.
    if (this.isCgPaused) return
    this.playing.resume()
    this.view?.resume()
    // A new clip can be touched at once, a resumed one only after its end.
    const next = this.#following
    void this.#startCalm(next && this.#isAnimForCurrentRole(next.calmAnim) ? next : undefined)
  }

  /** Called when the role speaks: resumes a clip that the system has paused by itself. */
  resumeNativePlayback() {
    if (this.playing.status === 'play') this.view?.resume()
  }

  setCgPaused = action((isPaused: boolean) => {
    this.isCgPaused = isPaused
  })

  // Calm mode

  /** In calm mode the cut-scene may show. A conversation hides it until a minute after the last word was heard. */
  setIsCalmMode = action((isCalm: boolean) => {
    this.#untilCalm.clear()
    if (isCalm !== this.isCalmMode) log.info(isCalm ? 'calm mode begins' : 'calm mode ends')
    this.isCalmMode = isCalm
    if (isCalm) return this.cutScene.tryShowCgOverlay()
    this.cutScene.hideCgOverlay()
    this.#chat.scene.resumeHomeScene()
    if (!this.#chat.ongoingReply.isOn)
      this.#untilCalm.after(CG_SHOW_AFTER_CALM_MS, () => this.setIsCalmMode(true))
  })

  // Start and end

  stop() {
    this.#isResting = false
    this.playing.resume()
    this.playing.stopped()
    this.view?.stop()
  }

  /** Stops all clips and downloads of a role that is left. */
  clearRoleMedia = action(() => {
    for (const work of [this.#starting, this.#nextCalm, this.#expression]) work.cancel()
    this.assets.abortActiveDownloads()
    this.#untilCalm.clear()
    this.#picker.forgetMisses()
    this.stop()
    this.cutScene.clearCgState()
  })

  start() {
    this.#life.own(
      reaction(
        () => this.#chat.ongoingReply.isOn,
        isTelling => {
          if (isTelling || !this.isCalmMode) this.setIsCalmMode(false)
        },
      ),
    )
  }

  end() {
    this.#life.end()
    this.clearRoleMedia()
  }
}
