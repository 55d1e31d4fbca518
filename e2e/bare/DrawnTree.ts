/** A native view, as React Native creates it. */
export interface DrawnView {
  tag: number
  name: string
  props: Record<string, unknown>
  children: DrawnView[]
  /** React Native's own reference to the view. */
  handle: unknown
}

type Dispatch = (handle: unknown, event: string, payload: object) => void

function* below(views: DrawnView[]): Generator<DrawnView> {
  for (const view of views) yield* [view, ...below(view.children)]
}

/**
 * React Native's renderer without a screen: stores the views. Each is as large as the phone, and each picture loads.
 */
export class DrawnTree {
  readonly #size: { width: number; height: number }
  readonly #told = new Set<string>()
  #roots: DrawnView[] = []
  #dispatch: Dispatch = () => {}

  constructor(size: { width: number; height: number }) {
    this.#size = size
  }

  get views() {
    return [...below(this.#roots)]
  }

  find = (testID: string) => this.views.find(({ props }) => props.testID === testID)

  /** Returns all text in a view. */
  textOf(testID: string) {
    const view = this.find(testID)
    return [...below(view ? [view] : [])].map(({ props }) => props.text ?? '').join('')
  }

  /** Fires a native event of a view. */
  send(testID: string, event: string, payload = {}) {
    this.#tell(this.find(testID)!, event, payload)
  }

  async press(testID: string) {
    const at = { pageX: 1, pageY: 1, locationX: 1, locationY: 1 }
    const touches = [{ target: this.find(testID)!.tag, identifier: 1, timestamp: 0, ...at }]
    this.send(testID, 'topTouchStart', { touches, changedTouches: touches, ...at })
    await new Promise(resolve => setTimeout(resolve, 150))
    this.send(testID, 'topTouchEnd', { touches: [], changedTouches: touches, ...at })
  }

  #tell(view: DrawnView, event: string, payload: object) {
    this.#dispatch(view.handle, event, { target: view.tag, ...payload })
  }

  #commit(roots: DrawnView[]) {
    this.#roots = roots
    const tellOnce = (view: DrawnView, event: string, payload: object) => {
      const key = `${view.tag} ${event} ${JSON.stringify(view.props.source)}`
      if (!this.#told.has(key)) this.#tell(view, event, payload)
      this.#told.add(key)
    }
    setImmediate(() => {
      for (const view of below(roots)) {
        if (view.props.onLayout) tellOnce(view, 'topLayout', { layout: { x: 0, y: 0, ...this.#size } })
        if (view.props.source) tellOnce(view, 'topLoad', { source: this.#size })
      }
    })
  }

  /** Returns the native UI manager that React Native calls. */
  manager() {
    const { width, height } = this.#size
    const copy = (view: DrawnView, props = {}, children = view.children): DrawnView => ({
      ...view,
      props: { ...view.props, ...props },
      children: [...children],
    })
    return {
      registerEventHandler: (dispatch: Dispatch) => {
        this.#dispatch = dispatch
      },
      createNode: (tag: number, name: string, _root: number, props: object, handle: unknown): DrawnView =>
        copy({ tag, name, props: {}, children: [], handle }, props),
      cloneNode: (view: DrawnView) => copy(view),
      cloneNodeWithNewProps: (view: DrawnView, props: object) => copy(view, props),
      cloneNodeWithNewChildren: (view: DrawnView, children: DrawnView[] = []) => copy(view, {}, children),
      cloneNodeWithNewChildrenAndProps: (view: DrawnView, ...rest: [DrawnView[], object] | [object]) =>
        copy(view, rest.at(-1), rest.length === 2 ? rest[0] : []),
      createChildSet: () => [],
      appendChild: (view: DrawnView, child: DrawnView) => void view.children.push(child),
      appendChildToSet: (children: DrawnView[], child: DrawnView) => void children.push(child),
      completeRoot: (_root: number, children: DrawnView[]) => this.#commit(children),
      dispatchCommand() {},
      setIsJSResponder() {},
      measure: (_view: DrawnView, done: (...place: number[]) => void) => done(0, 0, width, height, 0, 0),
      unstable_DefaultEventPriority: 32,
      unstable_getCurrentEventPriority: () => 32,
    }
  }
}
