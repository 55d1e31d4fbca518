import { makeAutoObservable, observableRef, observableShallow } from 'mobx'
import type { Component, ReactNode } from 'react'
import { mergeOptions, type PageOptions } from './PageOptions'
import { RetainedStore } from './RetainedStore'

/** A registered screen that is to be opened, with its props. Without an `id` it gets a new one. */
export interface Layout {
  id?: string
  name: string
  passProps?: object
  options?: PageOptions
}

/** Protects input that would be lost if a screen simply closed. */
export interface Guard {
  /** False while there is nothing to lose. Observable. */
  readonly isGuarded: boolean
  /** Saves or asks. Resolves with whether the screen may close. */
  mayLeave(): Promise<boolean>
}

/** What the stack calls and reads on a screen; all of it is optional. */
export interface ScreenInstance {
  componentDidAppear?(): void
  /** Called after `componentDidAppear` when the screen was covered before. */
  componentDidReappear?(): void
  componentDidDisappear?(): void
  navigationButtonPressed?(event: { buttonId: string }): void
  /** True keeps the key from the stack, which would go back. */
  hardwareBackPress?(): boolean
  /** Called by the title bar, and after a swipe on a guarded screen. */
  leave?(): void
  /** True disables the swipe to go back: the screen asks or saves first. */
  readonly isGuarded?: boolean
  readonly leaveGuard?: Guard
}

/** A component that renders a screen. Its options may depend on the props with which it is opened. */
export type ScreenClass = (((props: never) => ReactNode) | (new (props: never) => Component<unknown>)) & {
  options?: PageOptions | ((props: never) => PageOptions)
}

/** A dialog or sheet that a screen draws over itself. */
interface Layer {
  content: ReactNode
  /** Called for the back key. Without it the key does nothing. */
  onBack?(): void
  /** The layer is closing: the back key goes to what is beneath it. */
  isLeaving?: boolean
}

/** A screen, dialog or overlay on the stack. */
export class StackedScreen {
  readonly id: string
  readonly name: string
  readonly component: ScreenClass
  /** The props with which the screen was opened, without its id. */
  readonly passProps?: object
  options: PageOptions
  /** Open layers, the newest last. */
  layers = new Map<string, Layer>()
  instance: ScreenInstance | null = null
  /**
   * It was last reported as visible, or as covered; undefined before. Stored here because the system may draw the
   * screen anew: if it is visible, the new instance hears so at once.
   */
  isShown?: boolean = undefined
  readonly kept = new RetainedStore()
  #isClosed = false

  constructor(
    id: string,
    { name, passProps, options }: Layout,
    component: ScreenClass,
    defaults: PageOptions,
  ) {
    this.id = id
    this.name = name
    this.component = component
    this.passProps = passProps
    const own =
      typeof component.options === 'function'
        ? component.options((passProps ?? {}) as never)
        : component.options
    this.options = mergeOptions(defaults, own, options)
    makeAutoObservable(
      this,
      {
        component: false,
        passProps: false,
        instance: observableRef,
        isShown: false,
        kept: false,
        options: observableRef,
        layers: observableShallow,
      },
      { autoBind: true },
    )
  }

  /** The screen beneath stays visible. */
  get isTransparent(): boolean {
    return this.options.modalPresentationStyle === 'overCurrentContext'
  }

  get isGuarded(): boolean {
    return this.instance?.isGuarded === true
  }

  get leaveGuard(): Guard | undefined {
    return this.instance?.leaveGuard
  }

  /** True for a dialog whose layers are all closing: nothing else of it is left. */
  get isLeaving(): boolean {
    return this.isTransparent && this.layers.size > 0 && this.frontLayer === undefined
  }

  /** The newest layer that isn't closing; undefined if there is none over the screen. */
  get frontLayer(): string | undefined {
    return [...this.layers].findLast(([, { isLeaving }]) => !isLeaving)?.[0]
  }

  merge(options: PageOptions) {
    this.options = mergeOptions(this.options, options)
  }

  setLayer(key: string, layer: Layer) {
    this.layers.set(key, layer)
  }

  removeLayer(key: string) {
    this.layers.delete(key)
  }

  /** Removes a layer that can't be drawn, and closes it as the back key would: its owner believes that it is open. */
  dropLayer(key: string) {
    const layer = this.layers.get(key)
    this.removeLayer(key)
    layer?.onBack?.()
  }

  bind(instance: unknown) {
    this.instance = instance as ScreenInstance | null
    if (this.#isClosed && !instance) this.kept.drop()
    if (this.isShown) this.instance?.componentDidAppear?.()
  }

  /** The screen has left the stack. It may still be drawn, until its animation has ended. */
  close() {
    this.#isClosed = true
    if (!this.instance) this.kept.drop()
  }

  /** Passes the back key to the newest layer that isn't closing, or to the screen. Returns whether it was handled. */
  takesBack(): boolean {
    const layer = this.frontLayer
    if (layer !== undefined) this.layers.get(layer)!.onBack?.()
    return layer !== undefined || this.instance?.hardwareBackPress?.() === true
  }
}
