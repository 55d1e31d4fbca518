import { createLog } from '../core/log'
import type { PageOptions } from './toolkit/PageOptions'
import type { ScreenClass } from './toolkit/StackedScreen'

const log = createLog('PageRegistrar')

/** Screens by name; the code of each is required when it is first opened. */
export type ScreenTable = Record<string, () => ScreenClass>

/** Knows every screen and every modal of the app by its name. */
export class Pages {
  #pages: ScreenTable = {}
  #modals: ScreenTable = {}

  /** Once, before the root is set. */
  register(pages: ScreenTable, modals: ScreenTable) {
    this.#pages = pages
    this.#modals = modals
  }

  /** Whether the name stands for a dialog, not for a page. */
  isModal = (name: string): boolean => Object.hasOwn(this.#modals, name)
  isPageRegisterd = (name: string): boolean => this.isModal(name) || Object.hasOwn(this.#pages, name)

  classOf = (name: string): ScreenClass | undefined => {
    const table = this.isModal(name) ? this.#modals : this.#pages
    if (!Object.hasOwn(table, name)) return log.error('there is no such screen', { name }) as undefined
    return table[name]!()
  }

  /** What the class says of itself; options that hang on the props say nothing before it is opened. */
  getPageOptions = (name: string): PageOptions => {
    const options = this.isPageRegisterd(name) ? this.classOf(name)?.options : undefined
    return typeof options === 'object' ? options : {}
  }

  /** The name under which analytics know the page. */
  getVariablePageName = (name: string): string => this.getPageOptions(name).variablePageName ?? name
}

export const PageRegistrar = new Pages()
