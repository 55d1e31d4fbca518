import { autorun, observable, runInAction } from 'mobx'
import { type ComponentProps, useEffect, useState } from 'react'
import type { FlatList } from 'react-native'
import type { ListInPages } from '../../services/lists/PagedList'

type Look = NonNullable<ComponentProps<typeof FlatList>['onViewableItemsChanged']>

/** Milliseconds after which a list has told what is in sight of its new rows. */
const SETTLED = 100

/**
 * Asks for the next page whenever the end of the rows is near and the list can go on. Returns what tells it which rows
 * are in sight, for the `onViewableItemsChanged` of a `FlatList`. Its `onEndReached` won't do: that is said once for each
 * height of the content, whether anything can be asked for just then or not.
 */
export function useNextPages(list: Pick<ListInPages<unknown>, 'rows' | 'canGoOn' | 'more'>): Look {
  const [{ sight, look }] = useState(watchSight)
  useEffect(
    () =>
      autorun(
        () => {
          const left = list.rows.length - 1 - sight.last
          // Less than half a screen.
          if (list.canGoOn && left < Math.max(1, sight.count) / 2) void list.more()
        },
        { delay: SETTLED },
      ),
    [list, sight],
  )
  return look
}

/** Which rows are in sight. */
function watchSight() {
  const sight = observable({ last: -1, count: 0 })
  const look: Look = ({ viewableItems }) =>
    runInAction(() => {
      sight.last = viewableItems.at(-1)?.index ?? -1
      sight.count = viewableItems.length
    })
  return { sight, look }
}
