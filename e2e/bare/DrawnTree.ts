import fs from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Point } from '../../src/core/geometry'
import { type Box, placesOf, type Window } from './places'
import { moduleWith } from './systemModules'

/** A native view, as React Native creates it. */
export interface DrawnView {
  tag: number
  name: string
  props: Record<string, unknown>
  children: DrawnView[]
  /** React Native's own reference to the view. */
  handle: unknown
}

export type Touch = 'down' | 'move' | 'up'
type Picture = { uri?: string }
type Dispatch = (handle: unknown, event: string, payload: object) => void
type Command = (view: DrawnView, command: string, words: unknown[]) => void
type Measured = (...place: number[]) => void

/** Where one view is, seen from another. */
const [DISCONNECTED, CONTAINS, CONTAINED] = [1, 10, 20]

function* below(views: DrawnView[]): Generator<DrawnView> {
  for (const view of views) yield* [view, ...below(view.children)]
}

/** Whether a picture can be loaded. Those of the script have to lie where React Native looks for them. */
const isThere = (uri: string) => !uri.startsWith('file:') || fs.existsSync(fileURLToPath(uri))

/** React Native's renderer without a screen: stores the views, and places them roughly. */
export class DrawnTree {
  readonly #size: Window
  readonly #animatedStyle: (view: number) => object
  readonly #command: Command
  readonly #blame: (fault: string) => void
  readonly #told = new Map<string, string>()
  #roots: DrawnView[] = []
  #dispatch: Dispatch = () => {}
  /** How often the script has created or changed a view. Native animations don't count: they cost it nothing. */
  changes = 0
  /** Milliseconds until the script hears of what the user does. */
  lag = 0

  /**
   * `animatedStyle` returns the styles that native animations give to a view; `command` gets what the script orders a
   * view to do; `blame` is called for each picture that can't be loaded.
   */
  constructor(
    size: Window,
    animatedStyle: (view: number) => object,
    command: Command,
    blame: (fault: string) => void,
  ) {
    this.#command = command
    this.#blame = blame
    this.#size = size
    this.#animatedStyle = animatedStyle
  }

  get views() {
    return [...below(this.#roots)]
  }

  find = (testID: string) => this.views.find(({ props }) => props.testID === testID)

  /** Returns a view and everything in it. */
  inside(testID: string) {
    const view = this.find(testID)
    return [...below(view ? [view] : [])]
  }

  textOf = (testID: string) =>
    this.inside(testID)
      .map(({ props }) => props.text ?? '')
      .join('')

  /** Returns where a view is seen, moved by native animations. The script's `measureInWindow` doesn't know those. */
  seen(view: DrawnView): Box {
    const styleOf = ({ tag, props }: DrawnView) => ({ ...props, ...this.#animatedStyle(tag) })
    return placesOf(this.#roots, this.#size, styleOf).get(view.tag)!.box
  }

  /** Fires a native event of a view. */
  send(testID: string, event: string, payload = {}) {
    this.tell(this.find(testID)!, event, payload)
  }

  tell(view: DrawnView, event: string, payload: object) {
    this.#dispatch(view.handle, event, { target: view.tag, ...payload })
  }

  /** Fires an event of the user's, of which the script may hear late. */
  late(view: DrawnView, event: string, payload: object) {
    const news = { timeStamp: performance.now(), ...payload }
    if (this.lag) setTimeout(() => this.tell(view, event, news), this.lag)
    else this.tell(view, event, news)
  }

  /** Touches a view with one or more fingers, which are at these points of the window. */
  touch(testID: string, kind: Touch, points: Point[], timestamp = performance.now()) {
    const view = this.find(testID)!
    const fingers = points.map(({ x, y }, identifier) => ({
      ...{ target: view.tag, identifier, timestamp },
      ...{ pageX: x, pageY: y, locationX: x, locationY: y },
    }))
    const event = { down: 'topTouchStart', move: 'topTouchMove', up: 'topTouchEnd' }[kind]
    const touches = kind === 'up' ? [] : fingers
    this.late(view, event, { ...fingers[0], touches, changedTouches: fingers })
  }

  async press(testID: string) {
    const { x, y, width, height } = this.seen(this.find(testID)!)
    const at = [{ x: x + width / 2, y: y + height / 2 }]
    this.touch(testID, 'down', at)
    await new Promise(resolve => setTimeout(resolve, 150))
    this.touch(testID, 'up', at)
  }

  #commit(roots: DrawnView[]) {
    this.#roots = roots
    setImmediate(() => {
      if (this.#roots !== roots) return
      const places = this.#places()
      for (const view of below(roots)) {
        const { onLayout, source } = view.props
        if (onLayout) this.#tellNews(view, 'topLayout', { layout: places.get(view.tag)!.layout })
        if (source) this.#load(view, [source].flat())
        if (view.name === 'RNSScreenStack')
          this.#tellNews(view, 'topFinishTransitioning', { screens: view.children.map(({ tag }) => tag) })
      }
    })
  }

  /** `source` has the same picture in several densities. */
  #load(view: DrawnView, source: Picture[]) {
    const missing = source.flatMap(({ uri = '' }) => (isThere(uri) ? [] : [uri]))
    for (const uri of missing) this.#blame(`missing: ${uri}`)
    if (missing.length) this.#tellNews(view, 'topError', { error: 'missing' })
    else this.#tellNews(view, 'topLoad', { source: { ...this.#size, uri: source[0]?.uri } })
  }

  /** Fires an event unless the view already knows. */
  #tellNews(view: DrawnView, event: string, payload: object) {
    const key = `${view.tag} ${event}`
    const news = JSON.stringify(payload)
    if (this.#told.get(key) === news) return
    this.#told.set(key, news)
    this.tell(view, event, payload)
  }

  /** Returns the places of all views as React Native last rendered them. */
  #places = () => placesOf(this.#roots, this.#size, ({ props }) => props)

  #holds = (view: DrawnView, other: DrawnView) => {
    const own = this.views.find(({ tag }) => tag === view.tag)
    return [...below(own?.children ?? [])].some(({ tag }) => tag === other.tag)
  }

  /** Returns the native module that measures views and changes them without rendering. */
  dom() {
    const nowhere = { x: 0, y: 0, width: 0, height: 0 }
    const placeOf = ({ tag }: DrawnView) => this.#places().get(tag) ?? { layout: nowhere, box: nowhere }
    return moduleWith({
      getParentNode: ({ tag }: DrawnView) =>
        this.views.find(({ children }) => children.some(child => child.tag === tag))?.handle ?? null,
      compareDocumentPosition: (view: DrawnView, other: DrawnView) =>
        this.#holds(view, other) ? CONTAINED : this.#holds(other, view) ? CONTAINS : DISCONNECTED,
      measure(view: DrawnView, done: Measured) {
        const { layout, box } = placeOf(view)
        done(layout.x, layout.y, box.width, box.height, box.x, box.y)
      },
      measureInWindow(view: DrawnView, done: Measured) {
        const { x, y, width, height } = placeOf(view).box
        done(x, y, width, height)
      },
      measureLayout(view: DrawnView, from: DrawnView, _failed: unknown, done: Measured) {
        const [{ box }, { x, y }] = [placeOf(view), placeOf(from).box]
        done(box.x - x, box.y - y, box.width, box.height)
      },
      setNativeProps: (view: DrawnView, props: object) => {
        this.changes += 1
        Object.assign(view.props, props)
      },
    })
  }

  /** Returns the native UI manager that React Native calls. */
  manager() {
    const copy = (view: DrawnView, props = {}, children = view.children): DrawnView => ({
      ...view,
      props: { ...view.props, ...props },
      children: [...children],
    })
    const change: typeof copy = (...view) => {
      this.changes += 1
      return copy(...view)
    }
    return {
      registerEventHandler: (dispatch: Dispatch) => {
        this.#dispatch = dispatch
      },
      createNode: (tag: number, name: string, _root: number, props: object, handle: unknown): DrawnView =>
        change({ tag, name, props: {}, children: [], handle }, props),
      cloneNode: (view: DrawnView) => copy(view),
      cloneNodeWithNewProps: (view: DrawnView, props: object) => change(view, props),
      cloneNodeWithNewChildren: (view: DrawnView, children: DrawnView[] = []) => copy(view, {}, children),
      cloneNodeWithNewChildrenAndProps: (view: DrawnView, ...rest: [DrawnView[], object] | [object]) =>
        change(view, rest.at(-1), rest.length === 2 ? rest[0] : []),
      createChildSet: () => [],
      appendChild: (view: DrawnView, child: DrawnView) => void view.children.push(child),
      appendChildToSet: (children: DrawnView[], child: DrawnView) => void children.push(child),
      completeRoot: (_root: number, children: DrawnView[]) => this.#commit(children),
      dispatchCommand: this.#command,
      setIsJSResponder() {},
      unstable_DefaultEventPriority: 32,
      unstable_getCurrentEventPriority: () => 32,
    }
  }
}
