import { action } from 'mobx'
import { sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { reuseSignedUrls } from '../../../services/values/signedUrls'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { PreparedCalmClip } from '../clips/storyboardClips'
import type { Storyboard } from '../frames'
import type { CompleteScene } from './SceneCache'

type SceneMedia = Pick<CompleteScene, 'storyboard' | 'background' | 'calm' | 'cg'>

/** The scene on screen: its background, caption, calm clip and cut-scene. */
export class ShownScene {
  readonly #chat
  readonly #model: ChatScreenModel
  readonly #background = new LatestTask()
  /** The calm clip that starts when the home screen becomes visible again. */
  calm?: PreparedCalmClip

  constructor(chat: Pick<ChatVM, 'clips' | 'isHomeVisible' | 'scene'>, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
  }

  /** Loads all media of a storyboard without changing the screen. Resolves with undefined if one is missing. */
  async prepare(storyboard: Storyboard): Promise<SceneMedia | undefined> {
    const { clips } = this.#chat
    const { backgroundDetail, cgDetails } = storyboard.data ?? {}
    const [background, calm, cg] = await Promise.all([
      clips.assets.loadAssetToCache(backgroundDetail?.background, backgroundDetail?.backgroundMD5),
      clips.prepareRandomCalmAnimationForStoryboard(storyboard),
      clips.cutScene.prepare(storyboard),
    ])
    const isIncomplete = (backgroundDetail?.background && !background) || (cgDetails?.[0]?.anim && !cg)
    if (isIncomplete || (!calm && !cg)) return
    return { storyboard, background: background ?? '', calm, cg }
  }

  /** Replaces the whole scene at once. */
  put = action(({ storyboard, background, calm, cg }: SceneMedia) => {
    this.#background.cancel()
    this.accept(storyboard)
    this.#showBackground(background, storyboard.data?.backgroundDetail?.backgroundMD5)
    this.#chat.clips.cutScene.show(cg)
    this.#chat.clips.continueWith(calm)
    this.calm = calm
  })

  /** Sets the storyboard only; its media follow as they are loaded. Null clears it. */
  accept = action((storyboard: Storyboard | null) => {
    this.#model.storyboard = storyboard
    this.#model.show(this.#model.chatStatus)
  })

  /** Shows the storyboard's background, from the network if it can't be downloaded. */
  async resolveStoryboardBackground(storyboard: Storyboard): Promise<void> {
    const { clips } = this.#chat
    const { background, backgroundMD5 } = storyboard.data?.backgroundDetail ?? {}
    this.#background.cancel()
    if (backgroundMD5 && backgroundMD5 === this.#model.backgroundMD5 && this.#model.backgroundImage) return
    const roleId = this.#model.currentRoleId
    await this.#background.run(
      () => clips.assets.loadAssetToCache(background, backgroundMD5),
      // A picture shown from the network gets no MD5, so that the next storyboard tries the download again.
      file => this.#showBackground(file ?? background, file && backgroundMD5),
      () => sameId(this.#model.currentRoleId, roleId),
    )
  }

  /** The background can't be drawn. A damaged file, such as an error page, is deleted and replaced by the address. */
  backgroundFailed = action(() => {
    const { clips, scene } = this.#chat
    if (!this.#model.backgroundMD5) return
    void clips.assets.safeUnlink(this.#model.backgroundImage)
    this.#showBackground(this.#model.storyboard?.data?.backgroundDetail?.background)
    scene.mediumFailed()
  })

  #showBackground(address = '', md5 = '') {
    this.#model.backgroundImage = reuseSignedUrls(address, this.#model.backgroundImage)
    this.#model.backgroundMD5 = address && md5
  }

  /** Updates what a new storyboard changes, each medium as soon as it is loaded. */
  async update(storyboard: Storyboard): Promise<void> {
    const { clips } = this.#chat
    const startCalm = async () => {
      const calm = await clips.prepareRandomCalmAnimationForStoryboard(storyboard)
      if (this.#model.storyboard !== storyboard) return
      this.calm = calm
      await this.play()
    }
    await Promise.all([
      startCalm(),
      this.resolveStoryboardBackground(storyboard),
      clips.cutScene.resolveStoryboardCg(storyboard),
    ])
  }

  /** Starts the loop of calm clips, if the home is visible and nothing is playing. */
  async play(prepared = this.calm): Promise<void> {
    if (!this.#chat.isHomeVisible()) return
    const { storyboard } = this.#model
    const played = await this.#chat.clips.maybePlayRandomCalmOnStoryboard(prepared)
    if (played && this.#model.storyboard === storyboard) this.calm = played
  }

  /**
   * Repeats the one clip of a stored scene, until the server's scene arrives. While the home is covered, only stops the
   * previous scene's clip, which would otherwise continue when the home is visible again.
   */
  playStored() {
    const { clips, isHomeVisible } = this.#chat
    if (!isHomeVisible()) clips.stop()
    else if (this.calm) clips.playOver(this.calm.localUrl)
  }

  /** The media on screen now. */
  get media(): Omit<SceneMedia, 'storyboard'> {
    const { backgroundImage } = this.#model
    const { cgUrl, cgAnimType, cgAssetKey, cgSegments, cgPlayStrategy } = this.#chat.clips.cutScene
    const cg = cgUrl && {
      url: cgUrl,
      type: cgAnimType,
      key: cgAssetKey,
      segments: cgSegments.map(segment => ({ ...segment })),
      playStrategy: cgPlayStrategy,
    }
    return { background: backgroundImage, calm: this.calm, cg: cg || undefined }
  }

  /** Removes the role's media from the screen, and cancels those that are loading. */
  clear = action(() => {
    this.#background.cancel()
    this.calm = undefined
    this.accept(null)
    this.#showBackground()
    this.#chat.clips.clearRoleMedia()
  })
}
