import { makeAutoObservable, runInAction } from 'mobx'
import { assertNever } from '../../../core/assertNever'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import type { Storyboard } from '../frames'
import type { Handshake } from './Handshake'
import { judgeStoryboard } from './judgeStoryboard'
import type { Scene } from './Scene'

const log = createLog('StoryboardHandler')

/** Handles storyboards, whether the server pushed them or the phone requested them. */
export class StoryboardHandler {
  readonly #chat
  readonly #scene: Scene
  readonly #model: ChatScreenModel
  readonly #handshake: Readonly<Handshake>
  readonly #refreshing = new LatestTask()

  constructor(
    chat: Pick<ChatVM, 'connection' | 'device' | 'prompts' | 'roles' | 'socket'>,
    scene: Scene,
    model: ChatScreenModel,
  ) {
    this.#chat = chat
    this.#scene = scene
    this.#model = model
    this.#handshake = scene.handshake
    makeAutoObservable(this, {}, { autoBind: true })
  }

  async onStoryboard(frame: Storyboard): Promise<void> {
    if (this.#scene.stored.isSeeking) {
      const isSame = this.#handshake.since()
      await this.#scene.stored.switchRead
      if (!isSame()) return
    }
    await runInAction(() => this.#takeStoryboard(frame))
  }

  async #takeStoryboard(frame: Storyboard): Promise<void> {
    const { socket, device, connection } = this.#chat
    const { switching } = this.#chat.roles
    const { currentRoleId } = this.#model
    const roleId = frame.data?.roleId
    if (!switching.acceptOrRefetch('storyboard', { roleId })) return
    // A requested scene is always the active role's. A pushed one may begin a switch by the server.
    if (!frame.sceneReceipt && roleId && currentRoleId && !sameId(roleId, currentRoleId))
      return switching.scheduleRefetch('storyboard', roleId)
    const verdict = judgeStoryboard(frame, {
      handshake: this.#handshake,
      model: this.#model,
      userId: device.getUserId(),
      sceneCheckId: socket.sceneCheckId,
      isStarted: connection.coldStart.isCompleted,
      first: this.#scene.first.state,
    })
    log.info('storyboard', { ...verdict, roleId, isPushed: !!frame.sceneReceipt })
    switch (verdict.next) {
      case 'drop':
        return
      case 'park':
        this.#handshake.park(frame)
        return
      case 'fallBack':
        return this.#scene.requests.fallbackScene()
      case 'acknowledgeAgain':
        return void socket.sendSceneApplied(frame.sceneReceipt ?? '')
      case 'leaveRole':
        if (switching.acceptOrRefetch('list of roles')) this.#scene.leaveRole(verdict.status)
        return
      case 'refresh':
        return this.#refreshVisibleScene(frame)
      case 'newScene':
        this.#startNewScene(frame)
        this.#accept(frame)
        return this.#scene.first.prepare(frame)
      case 'prepareFirst':
        this.#accept(frame)
        return this.#scene.first.prepare(frame)
      case 'update':
        this.#accept(frame)
        this.#model.show(ChatStatus.CHATTING)
        await this.#scene.shown.update(frame)
        return this.#scene.stored.persistScene(frame)
      default:
        return assertNever(verdict)
    }
  }

  #accept(frame: Storyboard) {
    this.#handshake.accept(frame)
    this.#scene.shown.accept(frame)
    this.#tellAccepted(frame)
  }

  #tellAccepted({ data }: Storyboard) {
    const { socket, prompts } = this.#chat
    socket.sendMaterialCallback(data?.uniId, data?.scheduleId)
    prompts.sceneAccepted()
  }

  /** A pushed storyboard brings the list of roles, and ends polling. */
  #takePush(frame: Storyboard) {
    this.#handshake.pushed()
    this.#chat.socket.stopStoryboardPolling()
    this.#chat.roles.list.merge(frame.roleList ?? [])
  }

  #startNewScene(frame: Storyboard) {
    const { roles, connection } = this.#chat
    const { coldStart } = connection
    const roleId = frame.data?.roleId ?? ''
    this.#handshake.forgetScene()
    this.#takePush(frame)
    this.#scene.stored.forget(false)
    roles.setCurrentRole(roleId)
    this.#handshake.confirm()
    if (coldStart.wasEverCompleted) this.#model.show(ChatStatus.SWITCHING)
    coldStart.reopen()
    this.#scene.first.begin(roleId)
    this.#scene.shown.clear()
  }

  /** Keeps the old scene on screen until all media of the new one are loaded. */
  async #refreshVisibleScene(frame: Storyboard): Promise<void> {
    if (frame.sceneReceipt) {
      // During a role switch, while its stored preview is shown, `forgetScene` would cancel the rest of the switch.
      if (this.#model.sceneOrigin !== 'bridge') this.#handshake.forgetScene()
      this.#takePush(frame)
    }
    this.#handshake.accept(frame)
    this.#handshake.confirm()
    const isSame = this.#handshake.since()
    await this.#refreshing.run(
      () =>
        this.#scene.shown.prepare(frame).catch(error => void log.warn('the new scene is damaged', { error })),
      media => {
        if (!media) {
          log.warn('the new scene is incomplete: the old one stays')
          const { chatStatus, sceneOrigin } = this.#model
          // The next storyboard replaces each medium that can be loaded, instead of waiting for all again.
          if (sceneOrigin === 'bridge') this.#model.show(chatStatus, 'stored')
          this.#handshake.reject()
          return this.#scene.requests.fallbackScene()
        }
        this.#scene.shown.put(media)
        this.#tellAccepted(frame)
        void this.#scene.shown.play()
        background(this.#scene.stored.persistScene(frame), 'keep the scene')
      },
      () =>
        isSame() && this.#handshake.latest === frame && sameId(this.#model.currentRoleId, frame.data?.roleId),
    )
  }
}
