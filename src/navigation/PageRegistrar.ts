import type { PageOptions } from './toolkit/PageOptions'
import type { ScreenClass } from './toolkit/StackedScreen'

/** Screens by name. The code of each is loaded when it is first opened. */
export type ScreenTable = Record<string, () => ScreenClass | Promise<ScreenClass>>

/** Registry of all screens and modals. */
export class Pages {
  #pages: ScreenTable = {}
  #modals: ScreenTable = {}
  #loaded = new Map<string, ScreenClass>()

  /** Called once, before the root is set. */
  register = (pages: ScreenTable, modals: ScreenTable) => {
    this.#pages = pages
    this.#modals = modals
  }

  /** Whether this is the name of a modal, not of a page. */
  isModal = (name: string): boolean => Object.hasOwn(this.#modals, name)
  isPageRegisterd = (name: string): boolean => this.isModal(name) || Object.hasOwn(this.#pages, name)

  /** Loads a screen's code, which has to be done before it is opened. */
  load = async (name: string): Promise<void> => {
    if (this.#loaded.has(name)) return
    if (!this.isPageRegisterd(name)) throw new Error(`There is no screen ${name}`)
    this.#loaded.set(name, await (this.#modals[name] ?? this.#pages[name]!)())
  }

  classOf = (name: string): ScreenClass | undefined => this.#loaded.get(name)

  /** Returns the options of a screen's class; none if they depend on the props with which it will be opened. */
  getPageOptions = (name: string): PageOptions => {
    const options = this.classOf(name)?.options
    return typeof options === 'object' ? options : {}
  }

  /** Returns the name under which the time on a page is measured, if it has a special one. */
  getVariablePageName = (name: string): string | undefined => this.getPageOptions(name).variablePageName
}

export const PageRegistrar = new Pages()
