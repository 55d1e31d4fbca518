import { AsyncLocalStorage } from 'node:async_hooks'
import { configure } from 'mobx'
import { onTestFinished, vi } from 'vitest'
import { files } from '../../simulator/native/files/files'
import { appEvents } from '../../src/core/AppEvents'
import { KeyedI18n } from '../../src/i18n/KeyedI18n'
import { LanguageKey } from '../../src/i18n/texts'
import { storage } from '../../src/native/files/storage'
import type { PictureFile } from '../../src/native/pictures/jpegCopy'
import { nativeToast } from '../../src/native/toast'
import { RoleCreateVM } from '../../src/page/create/editor/RoleCreateVM'
import { DraftStore } from '../../src/services/account/DraftStore'
import { UserCenter } from '../../src/services/account/UserCenter'
import { DeviceListService } from '../../src/services/devices/DeviceListService'
import { ApiClient } from '../../src/services/requests/ApiClient'
import { ServiceManager } from '../../src/services/requests/ServiceManager'
import { UploadService } from '../../src/services/uploads/UploadService'
import type { Person } from '../Records'
import { Sandbox, type SandboxOptions } from '../Sandbox'
import type { Work } from '../works/Work'
import { MORNING } from './dice'
import { tinyWorld } from './tinyWorld'

configure({ enforceActions: 'always' })

/** The run of the app to which the current code belongs. Once it is over, its requests get no response. */
const run = new AsyncLocalStorage<{ isOver: boolean }>()

type Props = ConstructorParameters<typeof RoleCreateVM>[0]

/** Drives the role editor against a sandbox. Uses fake timers and a fake network until the test ends. */
export class EditorStory {
  readonly sandbox: Sandbox
  readonly user: Person
  readonly toasts: string[] = []
  /** What this phone keeps for the next time a form opens. */
  #draftStore = UserCenter.drafts
  isOpen = false
  editor!: RoleCreateVM
  #end = () => {}
  #run = { isOver: false }

  private constructor(sandbox: Sandbox, user = sandbox.welcome({ isGuest: false })) {
    this.sandbox = sandbox
    this.user = user
  }

  static async begin(options: Partial<SandboxOptions> = {}) {
    vi.useFakeTimers({ now: MORNING })
    KeyedI18n.setLang(LanguageKey.enUS)
    const story = new EditorStory(new Sandbox({ world: tinyWorld, pace: 0, ...options }))
    const warned = vi.spyOn(console, 'warn')
    vi.spyOn(nativeToast, 'show').mockImplementation(({ message }) => void story.toasts.push(message))
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      const ended = new Promise<never>(() => {})
      const current = run.getStore()
      const response = current?.isOver ? ended : await story.sandbox.fetch(...request)
      return current?.isOver ? ended : response
    })
    const { toySn, userToyId } = story.sandbox.newPhone('phone-1')
    DeviceListService.setVirtualDevice({ toySn, userToyId, userId: story.user.id })
    // Uploads are faked here; `Storage` has tests of its own.
    vi.spyOn(story.sandbox.storage, 'has').mockReturnValue(true)
    vi.spyOn(UploadService, 'aliOSSupLoadAuto').mockImplementation(async ([item]) => [
      { objectKey: `pictures${item!.filePath}`, result: '1', host: '' },
    ])
    await ServiceManager.init()
    story.#signIn()
    onTestFinished(() => {
      story.#end()
      UserCenter.drafts.clear()
      const ofMobx = warned.mock.calls.filter(([text]) => String(text).startsWith('[MobX]'))
      if (ofMobx.length) throw new Error(String(ofMobx[0]))
    })
    return story
  }

  /** Returns the same user's other phone. What is opened from now on belongs to its session. */
  another(): EditorStory {
    this.#signIn()
    const other = new EditorStory(this.sandbox, this.user)
    other.#draftStore = new DraftStore({ isLogin: () => true, id: () => '' })
    onTestFinished(() => other.#end())
    return other
  }

  #signIn() {
    UserCenter.didLogin({ userId: this.user.id }, this.sandbox.records.startSession(this.user))
  }

  pass = async (milliseconds = 0) => {
    await vi.advanceTimersByTimeAsync(milliseconds)
  }

  /** The user leaves the app, and returns to it. */
  away = async (milliseconds: number) => {
    appEvents.emit('APP_STATE_CHANGE', 'background')
    await this.pass(milliseconds)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await this.pass()
  }

  /** Opens the editor, and closes one that was open. */
  async open(props: Props = {}) {
    this.close()
    this.isOpen = true
    const { drafts } = UserCenter
    Object.assign(UserCenter, { draftStore: this.#draftStore })
    this.editor = new RoleCreateVM(props, () => {
      this.isOpen = false
    })
    this.#end = this.editor.start()
    Object.assign(UserCenter, { draftStore: drafts })
    await this.pass()
    return this.editor
  }

  /**
   * Opens the editor for one of the user's roles, as the list of own roles does: for its draft, or for an update of the
   * published version, at the last step.
   */
  async edit({ characterNo, isClosed }: Work) {
    if (isClosed) await ApiClient.mutate('/api/character/generateCharacterDraft', { characterNo })
    const editor = await this.open({ characterNo })
    if (editor.model.isQuickMode) return editor
    editor.steps.onStep(3)
    editor.outfits.selectAll()
    await editor.detailImages.initClotNo()
    await this.pass()
    return editor
  }

  /** Leaves the page like the back button. Resolves once the user has answered all questions. */
  leave = async () => {
    if (await this.editor.leaveGuard.mayLeave()) this.close()
  }

  /** Closes the editor without asking. */
  close = () => {
    this.#end()
    this.#end = () => {}
    this.isOpen = false
  }

  /** Runs code that the end of the app interrupts, see `restart`. */
  act = <Result>(work: () => Result): Result => run.run(this.#run, work)

  /** The phone ends the app, and starts it again: only what was stored is left. */
  async restart() {
    this.#run.isOver = true
    this.#run = { isOver: false }
    const { drafts } = UserCenter
    await drafts.persist()
    const place = `waiting_words_${this.user.id}` as const
    const stored = await storage.getItem(place)
    // Only ends the timers: an app that is ended closes no screens.
    this.close()
    await drafts.persist()
    if (stored) await storage.setItem(place, stored)
    else await storage.removeItem(place)
    drafts.clear()
    await UserCenter.setup()
    await drafts.resume()
  }

  /** Stores a picture on the phone. */
  async picture(name: string): Promise<PictureFile> {
    const path = `/${name}.jpg`
    await files.write(path, name)
    return { path, width: 900, height: 1200 }
  }

  /** Presses an option of the sheet that is open over the editor; the first has number 0. */
  pressOption(number: number) {
    const { open } = this.editor.overlays
    if (open?.kind === 'sheet') open.options[number]!.onPress!()
  }

  /** Finds a field of the form by its label or key. */
  field(name: string) {
    const fields = this.editor.model.cards.flatMap(card => card.fields)
    const found = fields.find(({ label, key }) => label === name || key === name)
    if (!found) throw new Error(`Nobody asks for ${name}, but for ${fields.map(({ key }) => key)}`)
    return found
  }

  type(name: string, text: string) {
    this.editor.answers.onInputChanged(this.field(name), text)
  }
}
