import type { ComponentProps, ReactElement, ReactNode } from 'react'
import { FlatList, RefreshControl, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import type { ListInPages } from '../../services/lists/PagedList'
import { toastError } from '../../services/Toast'
import { DelayedSpinner } from '../DelayedSpinner'
import { EmptyView } from '../EmptyView'
import { LoadFailed } from '../LoadFailed'
import { useRetryOnReconnect } from '../useRetryOnReconnect'
import { ListCard } from './ListCard'
import { ListFooter } from './ListFooter'
import { REFRESH_SIGN } from './refreshSign'
import { useNextPages } from './useNextPages'

type PagedRowsProps<Row> = Omit<
  ComponentProps<typeof FlatList<Row>>,
  | 'data'
  | 'renderItem'
  | 'keyExtractor'
  | 'refreshControl'
  | 'ListHeaderComponent'
  | 'ListFooterComponent'
  | 'onViewableItemsChanged'
> & {
  list: ListInPages<Row>
  /** Replaces the list's own keys. */
  keyOf?: (row: Row, index: number) => string
  renderRow(row: Row, index: number): ReactElement | null
  /** Draws the rows on one translucent card. */
  isCard?: boolean
  /** Scrolls with the rows; shown even before they have loaded. */
  header?: ReactElement
  /** Shown if the list is empty. */
  empty?: ReactNode
  /** Replaces the text that says there are no more rows. */
  end?: ReactNode
  /** Bottom padding in points, for the safe area or a button that covers the list. */
  room?: number
  canRefresh?: boolean
  /** The list has only one page: hides the text about further rows. */
  isWhole?: boolean
}

/** Draws a `PagedList` with all its states: loading, pull to refresh, empty, failed, next page, end. */
export const PagedRows = observer(function PagedRows<Row>({
  list,
  keyOf = list.keyOf,
  renderRow,
  isCard = false,
  header,
  empty = <EmptyView factor={0.35} />,
  end,
  room = 0,
  canRefresh = true,
  isWhole = false,
  contentContainerStyle,
  ...flatList
}: PagedRowsProps<Row>) {
  const { rows, loading, pause } = list
  const onViewableItemsChanged = useNextPages(list)
  useRetryOnReconnect(pause === 'failed', () => void list.loadMore())
  return (
    <FlatList
      showsVerticalScrollIndicator={false}
      {...flatList}
      data={rows}
      keyExtractor={keyOf}
      renderItem={({ item, index }) =>
        isCard ? (
          <ListCard isFirst={index === 0} isLast={index === rows.length - 1}>
            {renderRow(item, index)}
          </ListCard>
        ) : (
          renderRow(item, index)
        )
      }
      contentContainerStyle={[styles.content, { paddingBottom: room + W(40) }, contentContainerStyle]}
      ListHeaderComponent={header}
      ListFooterComponent={
        (rows.length && !isWhole) || pause === 'emptyPages' ? <ListFooter list={list} end={end} /> : undefined
      }
      ListEmptyComponent={<NoRows list={list} empty={empty} isBelow={header !== undefined} />}
      refreshControl={
        canRefresh ? (
          <RefreshControl
            {...REFRESH_SIGN}
            refreshing={loading === 'refresh'}
            onRefresh={() => void list.refresh()}
          />
        ) : undefined
      }
      onViewableItemsChanged={onViewableItemsChanged}
    />
  )
})

/** Shown while there are no rows: spinner, error or `empty`. */
const NoRows = observer(function NoRows<Row>({
  list,
  empty,
  isBelow,
}: Pick<PagedRowsProps<Row>, 'list' | 'empty'> & { isBelow: boolean }) {
  const { loading, hasMore, canLoadMore, pause } = list
  if (pause === 'failed')
    return (
      <LoadFailed
        factor={0.35}
        style={isBelow && styles.below}
        onRetry={() => void list.loadMore(toastError)}
      />
    )
  // An empty list stays while it loads again.
  if (!hasMore || (!loading && !canLoadMore)) return <>{empty}</>
  return (
    <View style={styles.loading}>
      <DelayedSpinner color={Palette.text} />
    </View>
  )
})

const styles = responsiveStyles(() => ({
  content: { flexGrow: 1, paddingHorizontal: W(42) },
  // Higher up than usual, so that the retry button stays visible under the header.
  below: { marginTop: W(32) },
  loading: { height: W(240) },
}))
