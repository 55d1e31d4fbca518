import { type ComponentProps, type ReactElement, type ReactNode, useEffect, useMemo } from 'react'
import { useWindowDimensions, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { safeArea } from '../../native/safeArea'
import type { PagedList } from '../../services/lists/PagedList'
import { renewExpired } from '../../services/values/renewExpired'
import { PagedRows } from '../lists/PagedRows'
import { type CardSize, GAP, getRoleGridColumnCount, roleCardSize, SIDE } from './roleGrid'

interface RoleGridProps<Row> extends Pick<ComponentProps<typeof PagedRows<Row>>, 'keyOf'> {
  list: PagedList<Row>
  renderCard(row: Row, size: CardSize, index: number): ReactElement
  /** Width of the list in points. */
  width: number
  bottomInset: number
  /** Additional padding in points, for a list that extends to the sides of the window. */
  sideInset?: number
  empty?: ReactNode
}

/**
 * How each list was last shown: its layout, and the number of cards above the visible ones, with a fraction. Outlives the
 * grid, since the square remounts its pages when their width changes.
 */
const shown = new WeakMap<object, { layout: string; cardsAbove: number }>()

/** A grid of role cards, with as many columns as fit. */
export function RoleGrid<Row>({
  list,
  keyOf,
  renderCard,
  width,
  bottomInset,
  sideInset = 0,
  empty,
}: RoleGridProps<Row>) {
  useEffect(() => {
    // A failure is followed by a reload that people see, and that is repeated: further down no picture could be loaded.
    const renew = async () => {
      const isRenewed = await list.revalidate()
      const isOpen = list.page > 0
      if (!isRenewed && isOpen && !list.loading) await list.reloadAll()
    }
    return renewExpired(() => list.rows, renew)
  }, [list])
  const window = useWindowDimensions()
  const { top, bottom } = safeArea.getInsets()
  // Uses the height of the whole screen, not of the list, so that all grids have the same number of columns.
  const columns = getRoleGridColumnCount(width, window.height - top - bottom)
  const size = roleCardSize(width, columns)
  const rowHeight = size.height + W(GAP)
  const layout = `${columns} ${width}`
  // biome-ignore lint/correctness/useExhaustiveDependencies: a mounted list would jump to a new index
  const firstRow = useMemo(() => {
    const last = shown.get(list)
    // Only a new layout begins where the last one was: another order of the cards begins at the top.
    const row = last && last.layout !== layout ? last.cardsAbove / columns : 0
    // iOS would scroll beyond the end, and React Native draws no rows above the index if the list can't scroll.
    const first = Math.max(0, Math.min(row, list.rows.length / columns - window.height / rowHeight))
    shown.set(list, { layout, cardsAbove: first * columns })
    return first
  }, [layout])
  return (
    <PagedRows
      // A `FlatList` can't change `numColumns`, and other cards come into view when their size changes.
      key={layout}
      initialScrollIndex={firstRow}
      getItemLayout={(_rows, index) => ({ index, length: rowHeight, offset: index * rowHeight })}
      onScroll={({ nativeEvent }) => {
        shown.set(list, { layout, cardsAbove: (nativeEvent.contentOffset.y / rowHeight) * columns })
      }}
      list={list}
      keyOf={keyOf}
      renderRow={(row, index) => <View style={styles.cell}>{renderCard(row, size, index)}</View>}
      numColumns={columns}
      columnWrapperStyle={styles.row}
      contentContainerStyle={{ paddingHorizontal: W(SIDE) + sideInset }}
      room={bottomInset}
      empty={empty}
    />
  )
}

const styles = responsiveStyles(() => ({
  row: { gap: W(GAP) },
  cell: { marginBottom: W(GAP) },
}))
