export type Keyed<Row> = Row & { key: string }

/**
 * Adds keys to records without an id, from their page and index. Their time isn't unique: several may have the same
 * second.
 */
export const withKeys = <Row extends object>(page: number, rows: readonly Row[] = []): Keyed<Row>[] =>
  rows.map((row, index) => ({ ...row, key: `${page}-${index}` }))
