import type { PageOptions } from './toolkit/PageOptions'
import type { ScreenClass } from './toolkit/StackedScreen'

/** Screens by name. The code of each is fetched when it is first opened. */
export type ScreenTable = Record<string, () => ScreenClass | Promise<ScreenClass>>

/** Knows every screen and every modal of the app by its name. */
export class Pages {
  #pages: ScreenTable = {}
  #modals: ScreenTable = {}
  #loaded = new Map<string, ScreenClass>()

  /** Once, before the root is set. */
  register = (pages: ScreenTable, modals: ScreenTable) => {
    this.#pages = pages
    this.#modals = modals
  }

  /** Whether the name stands for a dialog, not for a page. */
  isModal = (name: string): boolean => Object.hasOwn(this.#modals, name)
  isPageRegisterd = (name: string): boolean => this.isModal(name) || Object.hasOwn(this.#pages, name)

  /** Makes a screen ready to be opened. */
  load = async (name: string): Promise<void> => {
    if (this.#loaded.has(name)) return
    if (!this.isPageRegisterd(name)) throw new Error(`There is no screen ${name}`)
    this.#loaded.set(name, await (this.#modals[name] ?? this.#pages[name]!)())
  }

  classOf = (name: string): ScreenClass | undefined => this.#loaded.get(name)

  /** What the class says of itself; options that hang on the props say nothing before it is opened. */
  getPageOptions = (name: string): PageOptions => {
    const options = this.classOf(name)?.options
    return typeof options === 'object' ? options : {}
  }

  /** The name under which a page wants its stay to be timed, if it has one for that. */
  getVariablePageName = (name: string): string | undefined => this.getPageOptions(name).variablePageName
}

export const PageRegistrar = new Pages()
