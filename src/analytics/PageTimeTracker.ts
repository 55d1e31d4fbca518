import { appEvents } from '../core/AppEvents'
import { EventTracker } from './EventTracker'
import { PageEventNames } from './PageEventNames'
import type { EventProperties } from './TraceEventBridge'

/** Shorter than this nobody has looked at a page. */
const SHORTEST_STAY = 100

/** What it must know of the pages; they live above analytics, so `main.ts` hands them in. */
interface PageFacts {
  isModal(page: string): boolean
  /** A page that is several in one may go by another name in analytics. */
  getVariablePageName(page: string): string | undefined
}

/** How long each page stays in front. While the app is away the page isn't. */
export class PageTimes {
  #pages?: PageFacts
  #begun = new Map<string, number>()
  #current = ''

  setup(pages: PageFacts) {
    this.#pages = pages
    appEvents.on('APP_STATE_CHANGE', state => {
      if (state === 'active') this.begin(this.#current)
      else this.end(this.#current)
    })
  }

  begin(page: string) {
    if (!page || this.#pages?.isModal(page) || this.#begun.has(page)) return
    this.#begun.set(page, Date.now())
    this.#current = page
  }

  end(page: string, extra?: EventProperties) {
    const begun = this.#begun.get(page)
    if (begun === undefined) return
    this.#begun.delete(page)
    const stay = Date.now() - begun
    // Only pages that have a name in analytics are counted there.
    const names = [this.#pages?.getVariablePageName(page), PageEventNames(page)]
    const name = names.find(known => known && known !== page)
    if (stay >= SHORTEST_STAY && name) EventTracker.pageTimeEvent({ difftime: stay, page: name, ...extra })
  }
}

export const PageTimeTracker = new PageTimes()
