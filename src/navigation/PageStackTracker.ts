interface Entry {
  componentId: string
  pageName: string
}

/** The pages and dialogs that have appeared, in this order. */
export class PageStack {
  #stack: Entry[] = []
  #top = ''
  #previous = ''

  /** A page that appears again removes all entries above it. */
  newPageDidAppear(componentId: string, pageName: string) {
    this.#previous = this.#top
    this.#top = pageName
    const place = this.#stack.findIndex(
      entry => entry.componentId === componentId && entry.pageName === pageName,
    )
    if (place < 0) this.#stack.push({ componentId, pageName })
    else this.#stack.length = place + 1
  }

  /** Returns the newest open component of a page. */
  getComponentId = (pageName: string): string | undefined =>
    this.#stack.findLast(entry => entry.pageName === pageName)?.componentId

  getTopPageName = (): string => this.#top

  /** Returns the page before the current one. Names for which `isSkipped` returns true don't count, such as dialogs. */
  getPrePageName = (isSkipped: (pageName: string) => boolean): string => {
    if (!isSkipped(this.#previous)) return this.#previous
    const below = this.#stack.slice(0, -1).findLast(({ pageName }) => !isSkipped(pageName))
    return below?.pageName ?? this.#previous
  }
}

export const PageStackTracker = new PageStack()
