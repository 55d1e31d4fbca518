import { background } from '../core/background'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { appStack } from './appStack'
import { OrientationPolicy } from './OrientationPolicy'
import { PageRegistrar } from './PageRegistrar'
import type { NavigationStack } from './toolkit/NavigationStack'
import { mergeOptions, type PageOptions } from './toolkit/PageOptions'
import type { Layout } from './toolkit/StackedScreen'

const log = createLog('router')

/** Props of a screen. `navigationOptions` override its usual options this once. */
export type ScreenProps = object & { navigationOptions?: PageOptions }

export interface PushRequest {
  screenName: string
  title?: string
  passProps?: ScreenProps
  animation?: boolean
  /** Called when the screen has opened. */
  success?: () => void
}

/** Milliseconds until the screen below has settled after a pop. */
const AFTER_POP = 100
const AFTER_POP_TO_ROOT = 250

/** Gives commands to the navigation stack: builds the layout of new screens, and calls back once a pop has settled. */
class StackCommands {
  readonly #stack: NavigationStack
  readonly #pages: typeof PageRegistrar
  readonly #orientation: Pick<typeof OrientationPolicy, 'orientationOptions'>
  readonly #scope = new Scope()

  constructor(
    stack: NavigationStack,
    pages: typeof PageRegistrar,
    orientation: Pick<typeof OrientationPolicy, 'orientationOptions'>,
  ) {
    this.#stack = stack
    this.#pages = pages
    this.#orientation = orientation
  }

  async pushScreen(from: string, request: PushRequest): Promise<void> {
    const { screenName, title, passProps, animation = true, success } = request
    if (!screenName) return
    try {
      await this.#pages.load(screenName)
      await this.#stack.push(from, this.#layout(screenName, passProps, title, animation))
    } catch (error) {
      return log.warn('pushScreen failed', { screenName, error })
    }
    if (success) this.#scope.after(0, success)
  }

  popScreen = (componentId: string, isAnimated = true, callback?: () => void) => {
    log.info('pop screen')
    return this.#pop(this.#stack.pop(componentId, isAnimated), isAnimated ? AFTER_POP : 0, callback)
  }

  /** Closes the screen on top of the given one, or the given one itself. */
  popTopScreen = (componentId: string, isAnimated = true, callback?: () => void) =>
    this.#pop(this.#stack.popTop(componentId, isAnimated), isAnimated ? AFTER_POP : 0, callback)

  /** Closes all screens over the given one. If unsaved input would be lost, the user is asked first and may stay. */
  popToScreen = (componentId: string, isAnimated = true, callback?: () => void) =>
    this.#return(componentId, isAnimated, AFTER_POP, callback)

  /** Returns to the first screen of the given one's stack. Asks like `popToScreen`. */
  popToRootScreen = async (componentId: string, isAnimated = true, callback?: () => void) => {
    log.info('pop to root screen')
    const root = this.#stack.rootOf(componentId)
    if (root) await this.#return(root, isAnimated, AFTER_POP_TO_ROOT, callback)
  }

  /** Returns to the home screen without asking. */
  closeAll = () => {
    const [home] = this.#stack.screens
    if (home) background(this.#stack.popTo(home.id), 'closing all screens')
  }

  async showModalScreen(screenName: string, passProps: ScreenProps, componentId?: string): Promise<void> {
    if (!screenName) return
    await this.#pages.load(screenName)
    return this.#stack.showModal({ id: componentId, ...this.#layout(screenName, passProps) })
  }

  dismissModal = (componentId: string) => this.#stack.dismissModal(componentId)

  isUncovered = (componentId: string) => this.#stack.isUncovered(componentId)

  isHomeUncovered = (): boolean => {
    const [home] = this.#stack.screens
    return home !== undefined && this.#stack.isUncovered(home.id)
  }

  isInSight = (componentId: string) => this.#stack.isInSight(componentId)

  mergeOptions = (componentId: string, options: PageOptions) => this.#stack.mergeOptions(componentId, options)

  #layout(name: string, passProps: ScreenProps = {}, title?: string, animation = true): Layout {
    const options = mergeOptions(
      { topBar: { title: { text: title } }, animations: { push: { enabled: animation } } },
      this.#pages.getPageOptions(name),
      passProps.navigationOptions,
    )
    const orientation = this.#orientation.orientationOptions(name, options.layout?.orientation)
    return { name, passProps, options: mergeOptions(options, { layout: { orientation } }) }
  }

  async #return(id: string, isAnimated: boolean, settling: number, callback?: () => void) {
    if (await this.#stack.mayReturnTo(id, isAnimated))
      await this.#pop(this.#stack.popTo(id, isAnimated), isAnimated ? settling : 0, callback)
  }

  /** If nothing was closed, `callback` runs without a delay. */
  async #pop(command: Promise<boolean>, settling: number, callback?: () => void) {
    const hasChanged = await command
    if (callback) this.#scope.after(hasChanged ? settling : 0, callback)
  }
}

export const Navigator = new StackCommands(appStack, PageRegistrar, OrientationPolicy)
