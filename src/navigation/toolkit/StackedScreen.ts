import { makeAutoObservable, observableRef, observableShallow } from 'mobx'
import type { Component, ReactNode } from 'react'
import { mergeOptions, type PageOptions } from './PageOptions'

/** What is asked for: a registered screen with its props. Who gives no id gets one. */
export interface Layout {
  id?: string
  name: string
  passProps?: object
  options?: PageOptions
}

/** Stands before whatever would be lost if a screen simply closed. */
export interface Guard {
  /** False while there's nothing to lose. Can be observed. */
  readonly isGuarded: boolean
  /** Saves or asks; resolves with whether the screen may close. */
  mayLeave(): Promise<boolean>
}

/** What a screen's class may offer to hear of its life on the stack. */
export interface ScreenInstance {
  componentDidAppear?(): void
  componentDidDisappear?(): void
  navigationButtonPressed?(event: { buttonId: string }): void
  /** True keeps the back key from the stack. */
  hardwareBackPress?(): boolean
  /** The way out by the title bar, and by a swipe that was held back. */
  leave?(): void
  /** No finger may pull it away: it asks or saves first. */
  readonly isGuarded?: boolean
  readonly wayOut?: Guard
}

/** A class or function by which a screen is drawn; options may depend on the props that it is opened with. */
export type ScreenClass = (((props: never) => ReactNode) | (new (props: never) => Component<unknown>)) & {
  options?: PageOptions | ((props: never) => PageOptions)
}

/** A dialog or sheet that a screen draws over itself. */
interface Layer {
  content: ReactNode
  /** The back key; without it the layer swallows the key. */
  onBack?(): void
  /** It is on its way out: the back key belongs to what lies below. */
  isLeaving?: boolean
}

/** A screen, dialog or overlay that stands on the stack. */
export class StackedScreen {
  readonly id: string
  readonly name: string
  readonly component: ScreenClass
  /** As the screen was opened, its id not among them. */
  readonly passProps?: object
  options: PageOptions
  /** Open layers, the newest last. */
  layers = new Map<string, Layer>()
  instance: ScreenInstance | null = null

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
        options: observableRef,
        layers: observableShallow,
      },
      { autoBind: true },
    )
  }

  /** The screen below shows through. */
  get isTransparent(): boolean {
    return this.options.modalPresentationStyle === 'overCurrentContext'
  }

  get isGuarded(): boolean {
    return this.instance?.isGuarded === true
  }

  get wayOut(): Guard | undefined {
    return this.instance?.wayOut
  }

  /** A dialog that is on its way out has nothing left to show; its screen only waits for it. */
  get isLeaving(): boolean {
    return this.isTransparent && this.layers.size > 0 && this.frontLayer === undefined
  }

  /** The layer that people have before them: the newest that stays. None is the screen itself. */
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

  bind(instance: unknown) {
    this.instance = instance as ScreenInstance | null
  }

  /** Whether the screen takes the back key: its newest layer that stays first, then the screen itself. */
  takesBack(): boolean {
    const layer = this.frontLayer
    if (layer !== undefined) this.layers.get(layer)!.onBack?.()
    return layer !== undefined || this.instance?.hardwareBackPress?.() === true
  }
}
