import { pathToFileURL } from 'node:url'
import vm from 'node:vm'
import { Scope } from '../../src/core/Scope'
import { MINUTE } from '../../src/core/time'
import type { ToastOptions } from '../../src/native/toast'
import type { PhonesScript } from '../phonesScript'
import { appHost, modulesOf } from './appHost'
import { clipPlayer } from './clipPlayer'
import { Disk } from './Disk'
import { DrawnTree, type DrawnView } from './DrawnTree'
import { limitEngine } from './engine'
import { expo } from './expo'
import { ignoredProps } from './ignoredProps'
import { NativeAnimations } from './NativeAnimations'
import { sockets } from './sockets'
import { moduleWith, type OS, systemModules } from './systemModules'
import { textField } from './textField'

type Emitter = { emit(event: string, payload: unknown): void }

interface Module {
  exports: Record<string, unknown>
}

/** A module's code, and how the script's bundler defines it. */
type Factory = (...given: [unknown, unknown, unknown, unknown, Module, ...unknown[]]) => void
type Define = (factory: Factory, ...rest: unknown[]) => void

/** Size of the app's window in points. */
export const SIZE = { width: 390, height: 844 }

/** Native views that React Native doesn't know by itself, and their events. All but the first are the host's own. */
const EVENTS = {
  RCTVideo: 'VideoLoad VideoProgress VideoEnd VideoError',
  LocalVideoView: 'Load FirstFrame Error',
  RNCMaskedView: 'Layout',
  SheetInsetsView: 'SheetInsetsChange',
  SideMaskVideoView: 'Play Switched Presented OutfitReaction Pause Stop End Error PreloadError Debug',
  NativeChatTextInput: 'Change SubmitEditing',
}

/** What React Native asks about these views. */
const VIEWS = Object.fromEntries(
  Object.entries(EVENTS).map(([name, events]) => {
    const registered = events
      .split(' ')
      .map(event => [`top${event}`, { registrationName: `on${event}` }] as const)
    return [name, { NativeProps: { testID: 'String' }, directEventTypes: Object.fromEntries(registered) }]
  }),
)

/** An error that only a mistake in the code causes. */
const MISTAKE = /\b(Type|Reference|Range)Error\b|Invariant Violation|^\[ErrorBoundary\]/

/** Returns the names of all modules and views of the host app. */
export const partsOfHost = (system: OS): string[] => [...modulesOf(system), ...Object.keys(EVENTS).slice(1)]

interface Options {
  /** Modules and views that the host lacks. */
  lacks?: readonly string[]
  /** Milliseconds until the script hears of a touch or key; on a slow phone several hundred. */
  lag?: number
  /** The phone's language is written from right to left. */
  isMirrored?: boolean
  market?: 'global' | 'china'
  /** What the app stored on this phone before. */
  stored?: Record<string, string>
  /** Stays when the phone ends; by default each phone has a new one. */
  disk?: Disk
}

/** Runs the phones' script in Node, with all native modules that it needs, but without screen and sound. */
export class BarePhone {
  readonly tree: DrawnTree
  /**
   * Uncaught errors, mistakes in the code that were only logged, pictures that the release lacks, methods that
   * `HostModules` doesn't list, and what `heeds` has found. Other logged errors don't count.
   */
  readonly faults: string[] = []
  /** Methods of the app's own native modules that were called. */
  readonly asked = new Set<string>()
  /** Short messages that were shown. */
  readonly toasts: string[] = []
  /** Texts that the app had VoiceOver or TalkBack say. */
  readonly announced: string[] = []
  readonly #system: OS
  readonly #modules: Module[] = []
  readonly #clips = new Map<number, ReturnType<typeof clipPlayer>>()
  readonly #fields = new Map<number, ReturnType<typeof textField>>()
  readonly #life = new Scope()
  #hasCrashed = false
  #emitter?: () => Emitter

  constructor(
    { code, folder: bundle }: PhonesScript,
    system: OS,
    { lacks = [], lag = 0, isMirrored, market = 'global', stored, disk: given }: Options = {},
  ) {
    const disk = given ?? new Disk(stored)
    if (!given) this.#life.own(disk.end)
    this.#system = system
    const announceForAccessibility = (text: string) => void this.announced.push(text)
    const animations = new NativeAnimations(system, this.#time, this.emit)
    this.tree = new DrawnTree({ ...SIZE, isMirrored }, animations.styleOf, this.#command, this.#blame)
    this.tree.lag = lag
    const modules: Record<string, object> = {
      ...systemModules(system, SIZE, disk),
      [system === 'ios' ? 'NativeAnimatedTurboModule' : 'NativeAnimatedModule']: animations.module(),
      NativeDOMCxx: this.tree.dom(),
      // The script looks for its pictures beside itself.
      SourceCode: moduleWith({
        getConstants: () => ({ scriptURL: `${pathToFileURL(bundle)}/main.jsbundle` }),
      }),
      AccessibilityInfo: moduleWith({ announceForAccessibility }),
      AccessibilityManager: moduleWith({
        announceForAccessibilityWithOptions: announceForAccessibility,
      }),
      ...appHost(system, market, this.#hear, this.#blame),
      ExceptionsManager: moduleWith({ reportException: this.#report }),
      WebSocketModule: sockets(system, this.#life, this.emit),
    }
    const views = { ...VIEWS }
    for (const name of lacks) {
      delete modules[name]
      delete views[name]
    }
    const context = vm.createContext({
      ...{ TextEncoder, TextDecoder, atob, btoa },
      ...this.#clock(),
      RN$Bridgeless: true,
      RN$registerCallableModule: (name: string, module: () => Emitter) => {
        if (name === 'RCTDeviceEventEmitter') this.#emitter = module
      },
      RN$LegacyInterop_UIManager_getConstants: () => views,
      RN$LegacyInterop_UIManager_getConstantsForViewManager: () => null,
      __nativeComponentRegistry__hasComponent: (name: string) => name in views,
      expo: expo(disk, system, this.#crash),
      nativeFabricUIManager: this.tree.manager(),
      nativeLoggingHook: (line: string) => MISTAKE.test(line) && this.#blame(line),
      // Missing modules are null, as on phones. The methods of a module can't be enumerated, only read by name.
      nativeModuleProxy: new Proxy(modules, {
        get: (all, name) => (all[name as string] ? Object.create(all[name as string]!) : null),
      }),
      nativePerformanceNow: () => performance.now(),
    })
    limitEngine(context)
    vm.runInContext('var global = globalThis', context)
    Object.defineProperty(context, '__d', this.#definitions())
    vm.runInContext(code, context)
    vm.runInContext('ErrorUtils', context).setGlobalHandler(this.#report)
    vm.runInContext(`RN$AppRegistry.runApplication('main', { rootTag: 1, initialProps: {} })`, context)
  }

  end = () => this.#life.end()

  pause = (milliseconds: number) => this.#life.pause(milliseconds)

  /** Resolves once there is such a view. An error of the script rejects at once. */
  async shown(testID: string): Promise<void> {
    // Generous: several phones share a process, on machines under heavy load.
    for (const until = Date.now() + 4 * MINUTE; !this.tree.find(testID); await this.#life.pause(20)) {
      if (this.faults[0]) throw new Error(this.faults[0])
      if (Date.now() > until) throw new Error(`There is no "${testID}".`)
    }
  }

  async press(testID: string) {
    await this.shown(testID)
    this.heeds()
    await this.tree.press(testID)
  }

  /** Adds letters to a text field. */
  type(testID: string, letters: string) {
    this.tree.late(this.tree.find(testID)!, 'topChange', this.#fieldOf(testID).type(letters))
  }

  /** Returns what a text field shows, which the script may not know yet. */
  shownIn = (testID: string) => this.#fieldOf(testID).text

  #fieldOf(testID: string) {
    const { tag, props } = this.tree.find(testID)!
    const field = this.#fields.get(tag) ?? textField(props.text as string | undefined)
    this.#fields.set(tag, field)
    return field
  }

  /** Looks for what the views ask for, but the phone ignores. */
  heeds() {
    for (const view of this.tree.views)
      for (const fault of ignoredProps(this.#system, view)) this.#blame(fault)
  }

  #hear = (method: string, [given]: unknown[]) => {
    this.asked.add(method)
    if (method === 'show') this.toasts.push((given as ToastOptions).message)
  }

  /** The system has ended the app: nothing of the script runs any more. */
  #crash = (reason: string) => {
    this.#blame(`The app has ended: ${reason}`)
    this.#hasCrashed = true
  }

  #blame = (fault: string) => void (this.faults.includes(fault) || this.faults.push(fault))

  /** Fires an event of a native module. */
  emit = (event: string, payload: unknown) => this.#emitter!().emit(event, payload)

  /** Returns something that a module of the script exports: a test may call what no touch reaches. */
  exported<Value>(name: string): Value {
    const module = this.#modules.find(module => Object.hasOwn(module.exports, name))
    if (!module) throw new Error(`No module of the script exports "${name}".`)
    return module.exports[name] as Value
  }

  /** Notes each module that the script's bundler defines. */
  #definitions(): PropertyDescriptor {
    let noting: Define | undefined
    return {
      get: () => noting,
      set: (define: Define) => {
        noting = (factory, ...rest) => {
          const noted: Factory = (...given) => {
            this.#modules.push(given[4])
            factory(...given)
          }
          define(noted, ...rest)
        }
      },
    }
  }

  #command = (view: DrawnView, command: string, words: unknown[]) => {
    this.#fields.get(view.tag)?.run(command, words)
    if (view.name !== 'SideMaskVideoView') return
    let player = this.#clips.get(view.tag)
    if (!player) {
      player = clipPlayer((event, payload) => this.tree.tell(view, event, payload))
      this.#clips.set(view.tag, player)
      this.#life.own(player.end)
    }
    player.run(command, words)
  }

  #report = ({ message }: { message: string }) => {
    if (!message.startsWith('console.error')) this.#blame(message)
  }

  /** Timers of the phone. Errors in them are those of the script. */
  readonly #time: Pick<Scope, 'after' | 'every'> = {
    after: (wait, work) => this.#life.after(wait, () => this.#try(work)),
    every: (wait, work) => this.#life.every(wait, () => this.#try(work)),
  }

  #try(work: () => void) {
    if (this.#hasCrashed) return
    try {
      work()
    } catch (error) {
      this.#report(error as Error)
    }
  }

  #clock() {
    const stops: (() => void)[] = []
    const starting = (start: Scope['after']) => (work: () => void, wait: number) =>
      stops.push(start(wait, work))
    const stop = (timer: number) => stops[timer - 1]?.()
    const { after, every } = this.#time
    return {
      ...{ setTimeout: starting(after), clearTimeout: stop },
      ...{ setInterval: starting(every), clearInterval: stop },
      requestAnimationFrame: (draw: (now: number) => void) =>
        starting(after)(() => draw(performance.now()), 16),
      cancelAnimationFrame: stop,
    }
  }
}
