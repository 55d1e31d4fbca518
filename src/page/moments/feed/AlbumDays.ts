import { computed } from 'mobx'
import type { ListInPages, PagedList } from '../../../services/lists/PagedList'
import { type Moment, mediaOf } from './Moment'

/** Groups a paged album by day. */
export class AlbumDays implements ListInPages<Moment[]> {
  readonly #album: PagedList<Moment>
  readonly #days = computed(() => {
    const days = new Map<string | undefined, Moment[]>()
    for (const moment of this.#album.rows)
      if (mediaOf(moment).length)
        days.set(moment.momentDate, [...(days.get(moment.momentDate) ?? []), moment])
    return [...days.values()]
  })

  constructor(album: PagedList<Moment>) {
    this.#album = album
  }

  get rows() {
    return this.#days.get()
  }
  keyOf = ([first]: Moment[]) => String(first!.momentDate)
  get loading() {
    return this.#album.loading
  }
  get hasMore() {
    return this.#album.hasMore
  }
  get pause() {
    return this.#album.pause
  }
  get canLoadMore() {
    return this.#album.canLoadMore
  }
  refresh = () => this.#album.refresh()
  loadMore: ListInPages<Moment>['loadMore'] = onError => this.#album.loadMore(onError)
}
