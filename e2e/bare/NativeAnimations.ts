/*
 * Stands in for the phone's animation driver when there is no screen. One map holds the nodes by
 * tag, and the object from `module()` changes them: method by method on iOS, through one numbered
 * queue on Android. Starting an animation computes its values for every frame in advance, and
 * reading a node picks the frame by the clock, so nothing has to tick for values to move.
 * `styleOf` follows the tags from a view's props down to values. Ends, updates and answers go out
 * through `Time`, after the call that caused them.
 */
import type { Scope } from '../../src/core/Scope'
import { moduleWith, type OS } from './systemModules'

const FRAME = 1000 / 60

/** What React Native tells the phone about an animated node. The fields depend on `type`. */
interface Config {
  type: string
  value: number
  offset: number
  /** Nodes that are combined. */
  input: number[]
  inputRange: number[]
  outputRange: number[]
  extrapolateLeft: string
  extrapolateRight: string
  props: Record<string, number>
  style: Record<string, number>
  transforms: { property: string; type: 'animated' | 'static'; nodeTag: number; value: number }[]
}

interface Animation {
  type: 'frames' | 'spring'
  toValue: number
  /** Progress at each frame, from 0 to 1. */
  frames: number[]
  /** -1 for ever. */
  iterations?: number
  stiffness: number
  damping: number
  mass: number
  initialVelocity: number
  restSpeedThreshold: number
  restDisplacementThreshold: number
}

interface Run {
  id: number
  from: number
  /** Values at each frame. */
  way: number[]
  isEndless: boolean
  /**
   * The `performance.now()` of the start, from which `#ownValue` derives the current frame.
   */
  begin: number
  cancel(): void
  done?: (end: object) => void
}

interface Node {
  config: Config
  /**
   * The value at rest. While `run` is set it is out of date, and `#ownValue` reads the run
   * instead.
   */
  value: number
  offset: number
  /**
   * Read for interpolations alone; combining nodes find their sources in `config.input`.
   */
  parent?: number
  view?: number
  run?: Run
  /**
   * Set while the script listens to this node, so it also serves as the sign that changes must be
   * told.
   */
  stopTelling?: () => void
}

type Time = Pick<Scope, 'after' | 'every'>
type Emit = (event: string, payload: unknown) => void

/** Returns a spring's values at each frame until it rests. */
function springing(from: number, spring: Animation): number[] {
  // Integrates the motion in 16 small steps per frame, with speed in units per second. The speed
  // is updated before the position, which keeps stiff springs steadier than the reverse order
  // would.
  const { toValue, stiffness, damping, mass, restSpeedThreshold, restDisplacementThreshold } = spring
  const way = [from]
  const STEPS = 16
  // The cap of 600 values, about 10 seconds, ends springs that never settle, for example without
  // damping.
  for (let at = from, speed = spring.initialVelocity; way.length < 600; way.push(at)) {
    for (let step = 0; step < STEPS; step++) {
      speed += (((toValue - at) * stiffness - speed * damping) / mass) * (FRAME / STEPS / 1000)
      at += speed * (FRAME / STEPS / 1000)
    }
    // Breaking skips the push, so the nearly resting value is left out and the exact `toValue`
    // appended below takes its place.
    if (Math.abs(speed) < restSpeedThreshold && Math.abs(toValue - at) < restDisplacementThreshold) break
  }
  return [...way, toValue]
}

function interpolate(value: number, { inputRange, outputRange, ...config }: Config): number {
  const last = inputRange.length - 1
  const isBelow = value < inputRange[0]!
  const isAbove = value > inputRange[last]!
  // Inside the range this is 'extend' too, so the linear formula below serves both cases.
  const beyond = isBelow ? config.extrapolateLeft : isAbove ? config.extrapolateRight : 'extend'
  if (beyond === 'identity') return value
  if (beyond === 'clamp') return outputRange[isBelow ? 0 : last]!
  // Finds the end of the segment that holds the value. Below the range that is the first segment,
  // above it the last, whose line is then prolonged. With inputs 0, 1, 2 and outputs 0, 100, 150,
  // the value 1.5 gives index 2 and 100 + 50 * 0.5 / 1 = 125.
  const next = inputRange.findIndex((input, index) => index > 0 && (input >= value || index === last))
  const [x0, x1] = [inputRange[next - 1]!, inputRange[next]!]
  const [y0, y1] = [outputRange[next - 1]!, outputRange[next]!]
  // Two equal inputs make a jump; without this case the division would be by zero.
  return x0 === x1 ? (value <= x0 ? y0 : y1) : y0 + ((y1 - y0) * (value - x0)) / (x1 - x0)
}

/** Operations in the order of their numbers, with which Android gets them, and how many arguments each has. */
const OPERATIONS = {
  ...{ createAnimatedNode: 2, updateAnimatedNodeConfig: 2, getValue: 1 },
  ...{ startListeningToAnimatedNodeValue: 1, stopListeningToAnimatedNodeValue: 1 },
  ...{ connectAnimatedNodes: 2, disconnectAnimatedNodes: 2, startAnimatingNode: 3, stopAnimation: 1 },
  ...{ setAnimatedNodeValue: 2, setAnimatedNodeOffset: 2 },
  ...{ flattenAnimatedNodeOffset: 1, extractAnimatedNodeOffset: 1 },
  ...{ connectAnimatedNodeToView: 2, disconnectAnimatedNodeFromView: 2, restoreDefaultValues: 1 },
  ...{ dropAnimatedNode: 1, addAnimatedEventToView: 3, removeAnimatedEventFromView: 3 },
}

/**
 * Animations with `useNativeDriver: true`, which the phone runs without the script: they take their time, move the view
 * that is seen but not the one that React Native knows, and report their value when they end.
 */
export class NativeAnimations {
  readonly #system: OS
  readonly #time: Time
  readonly #emit: Emit
  readonly #nodes = new Map<number, Node>()

  constructor(system: OS, time: Time, emit: Emit) {
    this.#system = system
    this.#time = time
    // Answers arrive later, never within the call.
    this.#emit = (event, payload) => void time.after(0, () => emit(event, payload))
  }

  /** Returns the styles that animations give to a view now. */
  styleOf = (view: number): Record<string, unknown> => {
    const styles: Record<string, unknown> = {}
    // Each prop names a node. A style node is unfolded by recursion into its own entries, a
    // transform node becomes the ordered array React Native expects, and any other node gives its
    // number under the prop's name.
    const add = ([name, tag]: [string, number]) => {
      const { config } = this.#node(tag)
      if (config.type === 'style') for (const style of Object.entries(config.style)) add(style)
      else if (config.type === 'transform')
        styles.transform = config.transforms.map(({ property, type, nodeTag, value }) => ({
          [property]: type === 'animated' ? this.#valueOf(nodeTag) : value,
        }))
      else styles[name] = this.#valueOf(tag)
    }
    for (const node of this.#nodes.values())
      if (node.view === view) for (const prop of Object.entries(node.config.props)) add(prop)
    return styles
  }

  #node(tag: number): Node {
    const node = this.#nodes.get(tag)
    if (!node) throw new Error(`There is no animated node ${tag}.`)
    return node
  }

  /**
   * Resolves a node recursively through its sources. It is an arrow function in a field because
   * `map` below gets it unbound.
   */
  #valueOf = (tag: number): number => {
    const node = this.#node(tag)
    const { config } = node
    if (config.type === 'value') return this.#ownValue(node) + node.offset
    if (config.type === 'interpolation') return interpolate(this.#valueOf(node.parent!), config)
    // Combines from left to right: inputs worth 10, 3 and 2 subtract to 5. A node without inputs
    // counts as 0.
    const [first = 0, ...others] = config.input.map(this.#valueOf)
    const combined: Record<string, (sum: number, value: number) => number> = {
      addition: (sum, value) => sum + value,
      subtraction: (sum, value) => sum - value,
      multiplication: (sum, value) => sum * value,
      division: (sum, value) => sum / value,
    }
    if (!combined[config.type]) throw new Error(`The phone without a screen can't animate "${config.type}".`)
    return others.reduce(combined[config.type]!, first)
  }

  /** The value without its offset. */
  #ownValue({ value, run }: Node): number {
    if (!run) return value
    // The nearest frame: 100 ms after the start is frame 6.
    const frame = Math.round((performance.now() - run.begin) / FRAME)
    // With 10 values, frame 23 is index 3 of an endless run, but index 9 of a finite one, which
    // holds its last value until its timer ends it.
    return run.way[run.isEndless ? frame % run.way.length : Math.min(frame, run.way.length - 1)]!
  }

  #start(id: number, tag: number, animation: Animation, done?: Run['done']) {
    const node = this.#node(tag)
    const { type, toValue, frames, iterations = 1 } = animation
    // Taken without the offset, since `#valueOf` adds that on top.
    const from = this.#ownValue(node)
    if (type !== 'frames' && type !== 'spring')
      throw new Error(`The phone without a screen has no animation "${type}".`)
    // Frames hold progress, not values: from 50 to 150, a part of 0.25 gives 75.
    const once =
      type === 'spring' ? springing(from, animation) : frames.map(part => from + part * (toValue - from))
    // Each repetition jumps back to `from`. An endless run keeps a single pass, which `#ownValue`
    // repeats.
    const way = iterations > 1 ? Array.from({ length: iterations }, () => once).flat() : once
    const isEndless = iterations === -1
    // An endless run has no timer that ends it, hence nothing to cancel.
    const cancel = isEndless
      ? () => {}
      : this.#time.after(way.length * FRAME, () => {
          // Must precede `#finish`, which leaves `node.value` alone when the animation ran to its
          // end.
          node.value = toValue
          this.#finish(node, true)
        })
    node.run = { id, from, way, isEndless, begin: performance.now(), cancel, done }
  }

  /**
   * Ends a run and reports it once: without a run it returns early, so stopping an animation that
   * has already ended tells nothing.
   */
  #finish(node: Node, finished: boolean) {
    const { run } = node
    if (!run) return
    // Freezes the node where it is now. This has to happen before `run` is cleared, as the
    // position comes from the run.
    if (!finished) node.value = this.#ownValue(node)
    run.cancel()
    node.run = undefined
    const { value, offset } = node
    // iOS answers the callback of the start with the sum of value and offset; Android sends an
    // event with the two apart.
    if (this.#system === 'ios')
      return void this.#time.after(0, () => run.done?.({ finished, value: value + offset }))
    const end = { animationId: run.id, finished, value, offset }
    this.#emit('onNativeAnimatedModuleAnimationFinished', [end])
  }

  #tell(tag: number, node: Node) {
    const value = this.#ownValue(node)
    const { offset } = node
    this.#emit('onAnimatedValueUpdate', this.#system === 'ios' ? { tag, value } : { tag, value, offset })
  }

  /** Returns the native module that React Native calls. */
  module(): object {
    const set = (tag: number, change: (node: Node) => void) => {
      const node = this.#node(tag)
      change(node)
      // Told at once, because the listening timer speaks only while an animation runs.
      if (node.stopTelling) this.#tell(tag, node)
    }
    const methods: Record<string, (...args: never[]) => void> = {
      createAnimatedNode: (tag: number, config: Config) => {
        this.#nodes.set(tag, { config, value: config.value, offset: config.offset })
      },
      dropAnimatedNode: (tag: number) => {
        // Stops the timer first, which would otherwise outlive the node. Unlike most methods here,
        // this one accepts an unknown tag.
        this.#nodes.get(tag)?.stopTelling?.()
        this.#nodes.delete(tag)
      },
      connectAnimatedNodes: (parent: number, child: number) => {
        this.#node(child).parent = parent
      },
      connectAnimatedNodeToView: (tag: number, view: number) => {
        this.#node(tag).view = view
      },
      disconnectAnimatedNodeFromView: (tag: number) => {
        this.#node(tag).view = undefined
      },
      setAnimatedNodeValue: (tag: number, value: number) =>
        set(tag, node => {
          // Ends the run before the assignment, since `#finish` itself writes the value at which
          // the run stopped.
          this.#finish(node, false)
          node.value = value
        }),
      setAnimatedNodeOffset: (tag: number, offset: number) =>
        set(tag, node => {
          node.offset = offset
        }),
      getValue: (tag: number, done?: (value: number) => void) => {
        // Read now, so later changes don't alter an answer that is still on its way.
        const value = this.#valueOf(tag)
        if (done) this.#time.after(0, () => done(value))
        else this.#emit('onNativeAnimatedModuleGetValue', { tag, value })
      },
      startAnimatingNode: (id: number, tag: number, animation: Animation, done?: Run['done']) =>
        this.#start(id, tag, animation, done),
      stopAnimation: (id: number) => {
        for (const node of this.#nodes.values()) if (node.run?.id === id) this.#finish(node, false)
      },
      startListeningToAnimatedNodeValue: (tag: number) => {
        const node = this.#node(tag)
        node.stopTelling = this.#time.every(FRAME, () => node.run && this.#tell(tag, node))
      },
      stopListeningToAnimatedNodeValue: (tag: number) => {
        const node = this.#node(tag)
        node.stopTelling?.()
        node.stopTelling = undefined
      },
    }
    // Operations without a method here are ignored, but the loop below still skips their
    // arguments.
    const run = (name: string, args: unknown[]) => methods[name]?.(...(args as never[]))
    const queueAndExecuteBatchedOperations = (queue: unknown[]) => {
      // The queue is flat: a number counted from 1, then its arguments. [10, 4, 0.5, 17, 4] sets
      // node 4 to 0.5, moves on to index 3 and drops node 4. A wrong argument count in
      // `OPERATIONS` would make the loop read arguments as operations.
      for (let at = 0; at < queue.length; ) {
        const [name, length] = Object.entries(OPERATIONS)[(queue[at] as number) - 1]!
        run(name, queue.slice(at + 1, at + 1 + length))
        at += 1 + length
      }
    }
    return moduleWith(this.#system === 'ios' ? methods : { queueAndExecuteBatchedOperations })
  }
}
