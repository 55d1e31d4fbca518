interface Entry {
  componentId: string
  pageName: string
}

/** Which pages and dialogs have come into view, and in which order. */
export class PageStack {
  #stack: Entry[] = []
  #top = ''
  #previous = ''

  /** A page that comes back into view ends those over it. */
  newPageDidAppear(componentId: string, pageName: string) {
    this.#previous = this.#top
    this.#top = pageName
    const place = this.#stack.findIndex(
      entry => entry.componentId === componentId && entry.pageName === pageName,
    )
    if (place < 0) this.#stack.push({ componentId, pageName })
    else this.#stack.length = place + 1
  }

  /** The newest component of that page, if it is open. */
  getComponentId = (pageName: string): string | undefined =>
    this.#stack.findLast(entry => entry.pageName === pageName)?.componentId

  getTopPageName = (): string => this.#top

  /** What was in view before; names that `isSkipped` is true for, dialogs for one, don't count. */
  getPrePageName = (isSkipped: (pageName: string) => boolean): string => {
    if (!isSkipped(this.#previous)) return this.#previous
    const below = this.#stack.slice(0, -1).findLast(({ pageName }) => !isSkipped(pageName))
    return below?.pageName ?? this.#previous
  }
}

export const PageStackTracker = new PageStack()
