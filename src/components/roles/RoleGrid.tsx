import { type ComponentProps, type ReactElement, type ReactNode, useEffect } from 'react'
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
  header?: ReactElement
  empty?: ReactNode
}

/** A grid of role cards, with as many columns as fit. */
export function RoleGrid<Row>({
  list,
  keyOf,
  renderCard,
  width,
  bottomInset,
  sideInset = 0,
  header,
  empty,
}: RoleGridProps<Row>) {
  useEffect(() => renewExpired(() => list.rows, list.reloadAll), [list])
  const window = useWindowDimensions()
  const { top, bottom } = safeArea.getInsets()
  // Uses the height of the whole screen, not of the list, so that all grids have the same number of columns.
  const columns = getRoleGridColumnCount(width, window.height - top - bottom)
  const size = roleCardSize(width, columns)
  return (
    <PagedRows
      // A `FlatList` can't change `numColumns`: it has to be mounted anew.
      key={columns}
      list={list}
      keyOf={keyOf}
      renderRow={(row, index) => <View style={styles.cell}>{renderCard(row, size, index)}</View>}
      numColumns={columns}
      extraData={width}
      columnWrapperStyle={styles.row}
      contentContainerStyle={{ paddingHorizontal: W(SIDE) + sideInset }}
      room={bottomInset}
      header={header}
      empty={empty}
    />
  )
}

const styles = responsiveStyles(() => ({
  row: { gap: W(GAP) },
  cell: { marginBottom: W(GAP) },
}))
