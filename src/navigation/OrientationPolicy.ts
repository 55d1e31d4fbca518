import { Dimensions } from 'react-native'
import type { Size } from '../core/geometry'
import { type OrientationLock, orientation } from '../native/orientation'
import { isIOS } from '../native/platform'
import { appStack } from './appStack'
import type { Orientation, PageOptions } from './toolkit/PageOptions'

/** The orientation that a screen requests: a fixed one, or that of the device. */
export type OrientationMode = 'portrait' | 'left' | 'right' | 'auto'

/** Greatest ratio of a window's sides on tablets and unfolded phones, where every screen may be in landscape. */
const NEARLY_SQUARE = 1.6
/** Screens that may be in landscape on every phone. */
const ALWAYS_TURN = ['ChatPage', 'ShortDramaPlayerPage']

const isNearlySquare = ({ width, height }: Size) => {
  const short = Math.min(width, height)
  return short > 0 && Math.max(width, height) / short <= NEARLY_SQUARE
}

const canStandOnItsHead = (page: string, window: Size) =>
  isIOS && page === 'ChatPage' && isNearlySquare(window)

interface VisiblePage {
  componentId: string
  componentName: string
  /** Orientation requested by the host; dropped when the page disappears. */
  hostMode?: OrientationMode
}

interface OrientationHost {
  mergeOptions(componentId: string, options: PageOptions): void
  lock: OrientationLock
  window(): Size
}

/** Keeps most screens in portrait on phones, and applies the orientations that screens and the host request. */
export class Orientations {
  readonly #host: OrientationHost
  /** Visible pages; the top one is the last. */
  #visible: VisiblePage[] = []
  #wishes = new Map<string, OrientationMode>()
  #applied = ''

  constructor(host: OrientationHost) {
    this.#host = host
  }

  allowsLandscape = (page: string, window = this.#host.window()): boolean =>
    ALWAYS_TURN.includes(page) || isNearlySquare(window)

  /** Returns those of the wanted orientations that the screen may have on this device. */
  orientationOptions = (page: string, wanted: Orientation[] = ['portrait', 'landscape']): Orientation[] => {
    const window = this.#host.window()
    if (!this.allowsLandscape(page, window)) return ['portrait']
    const turnsFreely = wanted.includes('portrait') && wanted.includes('landscape')
    return turnsFreely && canStandOnItsHead(page, window) ? [...wanted, 'upsideDown'] : wanted
  }

  /** Like `orientationOptions`, but for a root screen, and also sets the host's lock. */
  prepareRootOrientation(page: string, wanted?: Orientation[]): Orientation[] {
    const allowed = this.orientationOptions(page, wanted)
    if (allowed.includes('landscape')) this.#host.lock.unlockToAllOrientations(allowed.includes('upsideDown'))
    else this.#host.lock.lockToPortrait()
    return allowed
  }

  onPageAppear(page: { componentId: string; componentName: string }) {
    this.#visible = this.#visible.filter(({ componentId }) => componentId !== page.componentId)
    this.#visible.push({ componentId: page.componentId, componentName: page.componentName })
    this.refreshVisibleOrientation()
  }

  onPageDisappear(componentId: string) {
    const wasOnTop = this.#isOnTop(componentId)
    this.#visible = this.#visible.filter(page => page.componentId !== componentId)
    if (wasOnTop) this.refreshVisibleOrientation()
  }

  onWindowChange = () => {
    const { width, height } = this.#host.window()
    if (width > 0 && height > 0) this.#apply()
  }

  /** Sets the orientation that a screen requests, until `clearOrientationRequest`. */
  requestOrientation(componentId: string, mode: OrientationMode) {
    if (!componentId) return
    this.#wishes.set(componentId, mode)
    if (!this.#isOnTop(componentId)) return
    this.#visible.at(-1)!.hostMode = undefined
    this.#apply()
  }

  clearOrientationRequest(componentId: string) {
    this.#wishes.delete(componentId)
  }

  /** Sets the orientation that the host requests for the top page. */
  requestVisibleOrientation(mode: OrientationMode) {
    const top = this.#visible.at(-1)
    if (!top) return
    top.hostMode = mode
    this.#apply()
  }

  refreshPageOrientation(componentId: string) {
    if (this.#isOnTop(componentId)) this.refreshVisibleOrientation()
  }

  refreshVisibleOrientation() {
    this.#applied = ''
    this.#apply()
  }

  #isOnTop = (componentId: string) => this.#visible.at(-1)?.componentId === componentId

  #apply() {
    const window = this.#host.window()
    const top = this.#visible.at(-1)
    if (!top) return
    const { componentId, componentName, hostMode } = top
    const wanted = hostMode ?? this.#wishes.get(componentId) ?? 'auto'
    const mode = this.allowsLandscape(componentName, window) ? wanted : 'portrait'
    const isFree = mode === 'auto' && canStandOnItsHead(componentName, window)
    const key = isFree ? 'autoWithUpsideDown' : mode
    if (key === this.#applied) return
    this.#applied = key
    const { lock } = this.#host
    const turnTo = (ways: Orientation[]) =>
      this.#host.mergeOptions(componentId, { layout: { orientation: ways } })
    if (mode === 'auto') {
      turnTo(isFree ? ['portrait', 'landscape', 'upsideDown'] : ['portrait', 'landscape'])
      lock.unlockToAllOrientations(isFree)
    } else if (mode === 'portrait') {
      turnTo(['portrait'])
      lock.lockToPortrait()
    } else {
      turnTo(['landscape'])
      if (mode === 'left') lock.lockToLandscapeLeft()
      else lock.lockToLandscapeRight()
    }
  }
}

export const OrientationPolicy = new Orientations({
  mergeOptions: (componentId, options) => appStack.mergeOptions(componentId, options),
  lock: orientation,
  window: () => Dimensions.get('window'),
})
