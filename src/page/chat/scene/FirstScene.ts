import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask, type Wait } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { hasFreeSpace } from '../../../native/files/StorageFullError'
import { ChatStatus, ROLE_INIT_COMPLETE_PROGRESS_MS, ROLE_INIT_COMPLETION_HOLD_MS } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { getCalmAnimations, type PreparedCalmClip } from '../clips/storyboardClips'
import type { Storyboard } from '../frames'
import type { Scene } from './Scene'

const log = createLog('FirstScene')

interface Task {
  roleId: Id
  isPreparing: boolean
  scope: Scope
}

/**
 * Waits for the first scene of a role. An overlay covers the screen until the first storyboard's media are loaded; it
 * animates its progress bar itself, up to `roleInitializationProgress`.
 */
export class FirstScene {
  readonly #chat
  readonly #scene: Scene
  readonly #model: ChatScreenModel
  readonly #preparing = new LatestTask()
  #task?: Task
  /** The pushed scene had nothing to show, so storyboards are polled instead. */
  #hasFallenBack = false
  /** Why the polled scene couldn't be loaded either. Each new storyboard is tried again. */
  stuckBy?: 'storage' | 'media'
  /** True for a role switch, false for the first scene after the app's start. */
  isRoleSwitchInitializing = false
  roleInitializationLoading = false
  /** From 0 to 1. */
  roleInitializationProgress = 0

  constructor(chat: Pick<ChatVM, 'clips' | 'connection'>, scene: Scene, model: ChatScreenModel) {
    this.#chat = chat
    this.#scene = scene
    this.#model = model
    makeAutoObservable(this, { state: false }, { autoBind: true })
  }

  get state(): 'none' | 'awaited' | 'preparing' {
    if (!this.#isCurrent(this.#task)) return 'none'
    return this.#task.isPreparing ? 'preparing' : 'awaited'
  }

  #isCurrent(task: Task | undefined): task is Task {
    return task !== undefined && task === this.#task && sameId(task.roleId, this.#model.currentRoleId)
  }

  /** Like `begin`, unless this role's first scene is awaited already. */
  expect(roleId: Id) {
    if (this.state === 'none') this.begin(roleId)
  }

  /** Covers the screen until the role's first scene is ready; cancels any earlier preparation. */
  begin(roleId: Id) {
    const { connection } = this.#chat
    this.cancel()
    this.#task = { roleId, isPreparing: false, scope: new Scope() }
    this.isRoleSwitchInitializing =
      this.#model.chatStatus === ChatStatus.SWITCHING || connection.coldStart.wasEverCompleted
    if (!this.isRoleSwitchInitializing) this.#model.show(ChatStatus.INITIALIZING)
    this.roleInitializationLoading = true
    this.roleInitializationProgress = 0.95
    log.info('waiting for the first scene', { roleId, isSwitch: this.isRoleSwitchInitializing })
  }

  cancel() {
    this.#preparing.cancel()
    this.#task?.scope.end()
    this.#task = undefined
    this.stuckBy = undefined
    this.isRoleSwitchInitializing = false
    this.roleInitializationLoading = false
    this.roleInitializationProgress = 0
  }

  /** Loads what must be visible first: background and a calm clip, or else the cut-scene. The rest follows later. */
  async prepare(storyboard: Storyboard): Promise<void> {
    const { clips } = this.#chat
    const { shown } = this.#scene
    const task = this.#task
    if (!this.#isCurrent(task) || task.isPreparing) return
    task.isPreparing = true
    clips.assets.retryMissing()
    let cutScene: Promise<void> | undefined
    const loadCutScene = () => {
      cutScene ??= this.#tolerate(clips.cutScene.resolveStoryboardCg(storyboard))
      return cutScene
    }
    await this.#preparing.run(
      async (_signal, wait) => {
        const background = this.#tolerate(shown.resolveStoryboardBackground(storyboard))
        const calm = await this.#prepareCalm(storyboard, wait)
        if (!calm) await wait(loadCutScene())
        await wait(background)
        return calm
      },
      calm => {
        if (calm || clips.cutScene.cgUrl || this.#mayBeEmpty(storyboard)) {
          this.#show(task, storyboard, calm, loadCutScene())
        } else {
          task.isPreparing = false
          this.#fallBack()
        }
      },
      () => this.#isCurrent(task),
    )
  }

  /**
   * Some clips may be missing on the servers: any other calm one of the scene will do. If none could be had before, a
   * single attempt tells whether that has changed.
   */
  async #prepareCalm(storyboard: Storyboard, wait: Wait): Promise<PreparedCalmClip | undefined> {
    const { clips, connection } = this.#chat
    let calm = await wait(this.#tolerate(clips.prepareRandomCalmAnimationForStoryboard(storyboard)))
    const named = getCalmAnimations(storyboard)
    for (const clip of named) {
      if (calm || connection.isOffline || this.stuckBy) break
      calm = await wait(this.#tolerate(clips.prepareCalmAnimation(clip)))
    }
    if (!calm) log.warn('no calm clip', { named: named.length })
    return calm
  }

  /** Treats a failed download like a missing one. */
  #tolerate<T>(loading: Promise<T>): Promise<T | undefined> {
    return loading.catch(error => void log.warn('a medium failed', { error }))
  }

  #mayBeEmpty(storyboard: Storyboard) {
    return !storyboard.sceneReceipt && !this.#hasFallenBack
  }

  #fallBack() {
    log.warn('no scene can be shown; waiting for another')
    if (this.#hasFallenBack) this.stuckBy = hasFreeSpace() ? 'media' : 'storage'
    this.#hasFallenBack = true
    this.#scene.requests.fallbackScene()
  }

  /** Fills the progress bar, then shows the role, then removes the overlay. */
  #show(task: Task, storyboard: Storyboard, calm: PreparedCalmClip | undefined, cutScene: Promise<void>) {
    const { connection } = this.#chat
    const { shown, stored } = this.#scene
    const after = (milliseconds: number, run: () => void) =>
      task.scope.after(milliseconds, () => this.#isCurrent(task) && runInAction(run))
    this.#hasFallenBack = false
    this.stuckBy = undefined
    shown.calm = calm
    this.roleInitializationProgress = 1
    after(ROLE_INIT_COMPLETE_PROGRESS_MS, () => {
      this.#model.show(ChatStatus.CHATTING)
      void shown.play(calm)
      after(ROLE_INIT_COMPLETION_HOLD_MS, () => {
        this.#task = undefined
        this.isRoleSwitchInitializing = false
        this.roleInitializationLoading = false
        connection.coldStart.finish()
        void cutScene.then(() => background(stored.persistScene(storyboard), 'keep the scene'))
      })
    })
  }

  /** On a new connection the server may push a scene again. */
  connected() {
    this.#hasFallenBack = false
  }
}
