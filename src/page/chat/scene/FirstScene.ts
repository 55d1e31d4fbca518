import { makeAutoObservable, runInAction } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { ChatStatus, ROLE_INIT_COMPLETE_PROGRESS_MS, ROLE_INIT_COMPLETION_HOLD_MS } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Clips } from '../clips/Clips'
import type { PreparedCalmClip } from '../clips/storyboardClips'
import type { Connection } from '../connection/Connection'
import type { Storyboard } from '../frames'
import type { ShownScene } from './ShownScene'

const log = createLog('FirstScene')

export interface FirstSceneHost {
  readonly model: ChatScreenModel
  readonly clips: Pick<Clips, 'cutScene' | 'prepareRandomCalmAnimationForStoryboard'>
  readonly connection: Pick<Connection, 'coldStart'>
}

/** What the rest of the scene does for it. */
interface FirstSceneOwner {
  readonly shown: ShownScene
  /** Everything is on screen, and its files are ready to be kept. */
  completed(storyboard: Storyboard): void
  /** The server pushed a scene in which nothing can be shown. */
  hasNothingToShow(): void
}

interface Task {
  roleId: Id
  isPreparing: boolean
  scope: Scope
}

/**
 * A role without a scene yet: an overlay covers the screen until the first storyboard's media are there. The
 * overlay moves by itself; it only learns how far it may go.
 */
export class FirstScene {
  readonly #chat: FirstSceneHost
  readonly #owner: FirstSceneOwner
  readonly #preparing = new Latest()
  #task?: Task
  /** A polled storyboard took the place of a pushed one in which there was nothing to show. */
  #hasFallenBack = false
  /** Nothing could be loaded, not even at a second try: the phone may be full. Each new storyboard is another try. */
  isStuck = false
  /** The app has shown a scene before, so this is no start but a switch. */
  isRoleSwitchInitializing = false
  /** The first scene of a role is being prepared. */
  roleInitializationLoading = false
  /** From 0 to 1. */
  roleInitializationProgress = 0

  constructor(chat: FirstSceneHost, owner: FirstSceneOwner) {
    this.#chat = chat
    this.#owner = owner
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get state(): 'none' | 'awaited' | 'preparing' {
    if (!this.#isCurrent(this.#task)) return 'none'
    return this.#task.isPreparing ? 'preparing' : 'awaited'
  }

  #isCurrent(task: Task | undefined): task is Task {
    return task !== undefined && task === this.#task && sameId(task.roleId, this.#chat.model.currentRoleId)
  }

  /** Covers the screen for a role, unless it is covered already. */
  expect(roleId: Id) {
    if (this.state === 'none') this.begin(roleId)
  }

  /** Covers the screen for a role; what was prepared for another storyboard is left. */
  begin(roleId: Id) {
    const { model, connection } = this.#chat
    this.cancel()
    this.#task = { roleId, isPreparing: false, scope: new Scope() }
    this.isRoleSwitchInitializing =
      model.chatStatus === ChatStatus.SWITCHING || connection.coldStart.wasEverCompleted
    if (!this.isRoleSwitchInitializing) model.chatStatus = ChatStatus.INITIALIZING
    this.roleInitializationLoading = true
    this.roleInitializationProgress = 0.95
    log.info('waiting for the first scene', { roleId, isSwitch: this.isRoleSwitchInitializing })
  }

  cancel() {
    this.#preparing.cancel()
    this.#task?.scope.end()
    this.#task = undefined
    this.isStuck = false
    this.isRoleSwitchInitializing = false
    this.roleInitializationLoading = false
    this.roleInitializationProgress = 0
  }

  /** Loads what the first look needs: background and a calm clip, or else the cut-scene. The rest follows. */
  async prepare(storyboard: Storyboard): Promise<void> {
    const { clips } = this.#chat
    const { shown } = this.#owner
    const task = this.#task
    if (!this.#isCurrent(task) || task.isPreparing) return
    task.isPreparing = true
    let cutScene: Promise<void> | undefined
    const loadCutScene = () => {
      cutScene ??= this.#tolerate(clips.cutScene.resolveStoryboardCg(storyboard))
      return cutScene
    }
    await this.#preparing.run(
      async (_signal, wait) => {
        const background = this.#tolerate(shown.resolveStoryboardBackground(storyboard))
        const calm = await wait(this.#tolerate(clips.prepareRandomCalmAnimationForStoryboard(storyboard)))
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

  /** A medium that fails is a missing one. */
  #tolerate<T>(loading: Promise<T>): Promise<T | undefined> {
    return loading.catch(error => void log.warn('a medium failed', { error }))
  }

  #mayBeEmpty(storyboard: Storyboard) {
    return !storyboard.sceneReceipt && !this.#hasFallenBack
  }

  #fallBack() {
    log.warn('no scene can be shown; waiting for another')
    this.isStuck = this.#hasFallenBack
    this.#hasFallenBack = true
    this.#owner.hasNothingToShow()
  }

  /** The bar runs to its end, then the role is there, and at last the overlay has gone. */
  #show(task: Task, storyboard: Storyboard, calm: PreparedCalmClip | undefined, cutScene: Promise<void>) {
    const { model, connection } = this.#chat
    const { shown, completed } = this.#owner
    const after = (milliseconds: number, run: () => void) =>
      task.scope.after(milliseconds, () => this.#isCurrent(task) && runInAction(run))
    this.#hasFallenBack = false
    this.isStuck = false
    shown.calm = calm
    this.roleInitializationProgress = 1
    after(ROLE_INIT_COMPLETE_PROGRESS_MS, () => {
      model.chatStatus = ChatStatus.CHATTING
      void shown.play(calm)
      after(ROLE_INIT_COMPLETION_HOLD_MS, () => {
        this.#task = undefined
        this.isRoleSwitchInitializing = false
        this.roleInitializationLoading = false
        connection.coldStart.finish()
        void cutScene.then(() => completed(storyboard))
      })
    })
  }

  /** On a new connection the server may push again. */
  connected() {
    this.#hasFallenBack = false
  }
}
