import { configure, reaction } from 'mobx'
import { expect, vi } from 'vitest'
import { MORNING } from '../../../../sandbox/testing/dice'
import { Services } from '../../../config/Constants'
import { type AppEventPayloads, appEvents } from '../../../core/AppEvents'
import type { Id } from '../../../core/ids'
import { HOUR, SECOND } from '../../../core/time'
import { files } from '../../../native/files/files'
import { UserCenter } from '../../../services/account/UserCenter'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { hasExpired } from '../../../services/values/signedUrls'
import { ChatVM } from '../ChatVM'
import { nameOf } from '../clips/PlayingClip'
import type { CgDetail, HomeRole, IncomingFrame, Storyboard } from '../frames'
import { Covers } from '../overlays/Covers'
import { FakeClipView } from './FakeClipView'
import { SilentServer } from './SilentServer'

const later = setImmediate

/** Each answer signs the addresses of its media anew, for an hour. */
const addressOf = (name: string) =>
  `https://media/${name}?Signature=${Math.random()}&Expires=${(Date.now() + HOUR) / SECOND}`

/** A clip or picture named "moon" is stored as "moon" or "moon.mp4". */
const medium = (name: string) => ({ anim: addressOf(name), animMD5: name })

const cutSceneOf = (names: string[]): CgDetail => ({
  ...medium(names[0]!),
  animType: names[0]!.endsWith('.jpg') ? 'image' : 'video',
  videos: names.map((md5, at) => ({ url: addressOf(md5), md5, role: at ? 'disturb' : 'idle' })),
})

interface SceneOptions {
  receipt?: string
  background?: string
  /** False for a background that the phone can't store. */
  hasMd5?: boolean
  /** Calm clips, divided by commas. */
  clip?: string
  /** The clip for the expression "happy". */
  smile?: string
  /** A picture if its name ends with ".jpg", else a film, or several, divided by commas. */
  cutScene?: string
  cloth?: string
}

export const roles = (...ids: Id[]): HomeRole[] =>
  ids.map(roleId => ({ roleId, roleStatus: 1, characterName: `Role ${roleId}`, characterNo: `no ${roleId}` }))

/** The home store on a simulated phone. The test plays the server, moves the clock and checks the screen. */
export class HomeStory {
  home!: ChatVM
  view!: FakeClipView
  covers!: Covers
  readonly server = new SilentServer(roles(1, 2, 3))
  /** Names of media whose download fails. */
  readonly missing = new Set<string>()
  /** Names of media whose download waits for the test. */
  readonly slow = new Map<string, PromiseWithResolvers<void>>()
  readonly downloads: string[] = []
  /** Backgrounds that got another address while they were on screen, which makes the screen black for a moment. */
  readonly loadedAgain: string[] = []

  constructor() {
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
      now: MORNING,
    })
    configure({ enforceActions: 'always' })
    vi.spyOn(console, 'warn')
    vi.stubGlobal('fetch', async (url: string) => {
      const name = nameOf(url)
      this.downloads.push(name)
      await this.slow.get(name)?.promise
      if (hasExpired(url)) return new Response('', { status: 403 })
      return this.missing.has(name) ? new Response('', { status: 404 }) : new Response(name)
    })
    ServiceManager.setService(Services.America)
  }

  /** Starts the app, opens its socket and sends "hello". */
  async open(): Promise<this> {
    await this.start()
    await this.connect()
    return this
  }

  /** Starts the app. */
  async start() {
    this.home = new ChatVM()
    this.view = new FakeClipView(this.home.clips)
    this.home.start()
    this.home.clips.setAlphaVideoRef(this.view)
    const { model } = this.home
    this.covers = new Covers({ model, chat: this.home } as never)
    this.covers.start()
    reaction(
      () => model.backgroundImage,
      (now, before) => {
        const isRemote = [now, before].every(address => address.startsWith('https://'))
        if (isRemote && nameOf(now) === nameOf(before)) this.loadedAgain.push(nameOf(now))
        // Pictures load at once.
        this.covers.backgroundLoaded()
      },
    )
    await this.settle()
  }

  /** Closes the app; stored data stays. */
  async close() {
    this.home.end()
    await this.settle()
  }

  /** Closes the app and deletes its files. All parts have to end: no timer may still run. */
  async end() {
    this.home.end()
    if (UserCenter.isLogin()) UserCenter.logout()
    // Who has signed out is forgotten once more after a second: not during the next test.
    await this.pass(1000)
    const complaints = vi.mocked(console.warn).mock.calls.filter(([text]) => /\[mobx\]/i.test(String(text)))
    await files.remove(files.caches)
    expect([complaints, this.server.mistaken, vi.getTimerCount()]).toEqual([[], [], 0])
  }

  // The phone

  /** Runs everything that is due, without moving the clock. */
  async settle() {
    for (let turn = 0; turn < 30; turn++) {
      await vi.advanceTimersByTimeAsync(0)
      await new Promise(resolve => later(resolve))
    }
  }

  async pass(milliseconds: number) {
    await this.settle()
    await vi.advanceTimersByTimeAsync(milliseconds)
    await this.settle()
  }

  /** Emits an app event, as another screen would. */
  async emit<Name extends keyof AppEventPayloads>(name: Name, ...payload: AppEventPayloads[Name]) {
    appEvents.emit(name, ...payload)
    await this.settle()
  }

  /** What the user sees. */
  get screen() {
    const { model } = this.home
    return {
      status: model.chatStatus,
      role: model.currentRoleId,
      background: nameOf(model.backgroundImage),
      clip: this.view.current.replace('.mp4', ''),
      isCovered: this.covers.coldStart === 'shown' || this.covers.roleSwitch === 'shown',
    }
  }

  // The server

  /** Opens the socket and sends "hello". */
  async connect() {
    this.server.open()
    await this.say({ type: 'hello', session_id: `session ${Date.now()}` })
  }

  /** Closes the socket. The phone opens another after two seconds. */
  async drop() {
    this.server.drop()
    await this.settle()
  }

  async reconnect() {
    await this.pass(2000)
    await this.connect()
  }

  async say(frame: IncomingFrame) {
    this.server.say(frame)
    await this.settle()
  }

  /** Answers the last "ready_new". */
  async ready(...answer: Parameters<SilentServer['ready']>) {
    this.server.ready(...answer)
    await this.settle()
  }

  scene(
    roleId: Id,
    { receipt, background = 'sky', hasMd5 = true, clip = 'calm', smile, cutScene, cloth }: SceneOptions = {},
  ): Storyboard {
    return {
      ...(receipt && { sceneReceipt: receipt, sceneUserId: this.server.user, roleList: this.server.roles }),
      data: {
        roleId,
        uniId: `material of ${receipt}`,
        cloth,
        backgroundDetail: background
          ? { background: addressOf(background), backgroundMD5: hasMd5 ? background : undefined }
          : undefined,
        dialog: {
          animationGroups: [
            { emoji: 'cal', animations: clip ? clip.split(',').map(medium) : [] },
            { emoji: 'happy', animations: smile ? [medium(smile)] : [] },
          ],
        },
        cgDetails: cutScene ? [cutSceneOf(cutScene.split(','))] : [],
      },
    }
  }

  /** Sends a scene: pushed if it has a receipt. */
  show(roleId: Id, options: SceneOptions = {}) {
    return this.say({ type: 'storyboard', ...this.scene(roleId, options) })
  }

  /** Confirms the scene that the phone has offered. */
  confirm(roleId: Id, sceneReceipt: string) {
    return this.say({
      type: 'scene_checked',
      sceneCheckId: this.server.sceneCheckId,
      sceneUserId: this.server.user,
      sceneReceipt,
      data: { roleId },
    })
  }

  async bind(roleId: Id) {
    this.server.bind(roleId)
    await this.settle()
  }

  /** Starts the app and shows a scene of the role. */
  async talkingTo(roleId: Id, options: SceneOptions = {}): Promise<this> {
    await this.open()
    await this.ready(roleId)
    await this.show(roleId, { receipt: `scene of ${roleId}`, ...options })
    await this.pass(1000)
    return this
  }
}
