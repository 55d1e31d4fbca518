import type { CascadeItem } from '../../services/pickers/pickerSources'

const labelOf = (item: CascadeItem) => (typeof item === 'string' ? item : (Object.keys(item)[0] ?? ''))

/**
 * Returns the choices of all linked columns and the selected values. Where a column doesn't have the wanted value, its
 * first one is selected, which changes the columns after it.
 */
export function cascade(data: readonly CascadeItem[], wanted: readonly string[], columns: number) {
  const selection: string[] = []
  const lists: string[][] = []
  let items = data
  for (let column = 0; column < columns && items.length; column++) {
    const choices = items.map(labelOf)
    const index = Math.max(0, choices.indexOf(wanted[column] ?? ''))
    const chosen = items[index]!
    lists.push(choices)
    selection.push(choices[index]!)
    items = typeof chosen === 'string' ? [] : (chosen[choices[index]!] ?? [])
  }
  return { selection, lists }
}
