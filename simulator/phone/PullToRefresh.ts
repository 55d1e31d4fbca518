import { element } from './element'

/** Offset of the content while it refreshes, in points. */
const ROOM = 56
/** Distance in points from which letting go refreshes. */
const FAR_ENOUGH = 72

/** Draws pull to refresh: moves a list's content down and shows a spinner above it. */
export class PullToRefresh {
  #content: HTMLElement
  #spinner = element('div', { class: 'spinner', 'aria-hidden': 'true' })
  #pulled = 0

  constructor(content: HTMLElement, color: string) {
    this.#content = content
    this.#spinner.style.color = color
    content.append(this.#spinner)
  }

  /** Handles touches at the top of a list. Returns the function that stops it. */
  listen(list: HTMLElement, refresh: () => void) {
    let from: number | undefined
    const start = ({ touches }: TouchEvent) => {
      from = list.scrollTop <= 0 ? touches[0]!.clientY : undefined
    }
    const move = (event: TouchEvent) => {
      const distance = from === undefined ? 0 : event.touches[0]!.clientY - from
      if (distance <= 0 || list.scrollTop > 0) return
      if (event.cancelable) event.preventDefault()
      this.pull(distance)
    }
    const end = () => {
      if (this.#pulled && this.release()) refresh()
    }
    list.addEventListener('touchstart', start, { passive: true })
    list.addEventListener('touchmove', move, { passive: false })
    list.addEventListener('touchend', end)
    return () => {
      list.removeEventListener('touchstart', start)
      list.removeEventListener('touchmove', move)
      list.removeEventListener('touchend', end)
      this.#spinner.remove()
      this.#place(0, 'none')
    }
  }

  /** Moves the content with the finger, with growing resistance. */
  pull(distance: number) {
    this.#pulled = distance
    this.#place((160 * distance) / (160 + distance), 'none')
    this.#spinner.style.opacity = String(Math.min(1, distance / FAR_ENOUGH))
  }

  /** Ends the pull. Returns whether it was far enough to refresh. */
  release(): boolean {
    const isFar = this.#pulled >= FAR_ENOUGH
    this.#pulled = 0
    this.show(isFar)
    return isFar
  }

  show(isRefreshing: boolean) {
    this.#place(isRefreshing ? ROOM : 0, 'transform 0.25s ease-out')
    this.#spinner.style.opacity = isRefreshing ? '1' : '0'
    this.#spinner.classList.toggle('turning', isRefreshing)
  }

  #place(distance: number, transition: string) {
    this.#content.style.transition = transition
    this.#content.style.transform = distance ? `translateY(${distance}px)` : ''
  }
}
