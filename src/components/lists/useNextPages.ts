import { autorun, observable, runInAction } from 'mobx'
import { type ComponentProps, useEffect, useState } from 'react'
import type { FlatList } from 'react-native'
import type { ListInPages } from '../../services/lists/PagedList'

type Look = NonNullable<ComponentProps<typeof FlatList>['onViewableItemsChanged']>

/** Milliseconds in which a list reports which of its new rows are visible. */
const SETTLED = 100

/**
 * Loads the next page when fewer rows than half a screen are left below the visible ones. Returns the handler for the
 * `FlatList`'s `onViewableItemsChanged`. `onEndReached` won't do: it fires only once per content height, even if the
 * list can't load at that moment.
 */
export function useNextPages(list: Pick<ListInPages<unknown>, 'rows' | 'canLoadMore' | 'loadMore'>): Look {
  const [{ sight, look }] = useState(watchSight)
  useEffect(
    () =>
      autorun(
        () => {
          const left = list.rows.length - 1 - sight.last
          if (list.canLoadMore && left < Math.max(1, sight.count) / 2) void list.loadMore()
        },
        { delay: SETTLED },
      ),
    [list, sight],
  )
  return look
}

function watchSight() {
  const sight = observable({ last: -1, count: 0 })
  const look: Look = ({ viewableItems }) =>
    runInAction(() => {
      sight.last = viewableItems.at(-1)?.index ?? -1
      sight.count = viewableItems.length
    })
  return { sight, look }
}
