import { appEvents } from '../core/AppEvents'
import { EventTracker } from './EventTracker'
import { PageEventNames } from './PageEventNames'
import type { EventProperties } from './TraceEventBridge'

/** Milliseconds; shorter visits aren't reported. */
const SHORTEST_STAY = 100

/** Facts about pages. They come from a layer above analytics, so `main.ts` passes them in. */
interface PageFacts {
  isModal(page: string): boolean
  /** Returns a page's own name for analytics, if it has one. */
  getVariablePageName(page: string): string | undefined
}

/** Measures how long each page is in front. Time in the background doesn't count. */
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
    // Only pages that have a name in analytics are reported.
    const names = [this.#pages?.getVariablePageName(page), PageEventNames(page)]
    const name = names.find(known => known && known !== page)
    if (stay >= SHORTEST_STAY && name) EventTracker.pageTimeEvent({ difftime: stay, page: name, ...extra })
  }
}

export const PageTimeTracker = new PageTimes()
