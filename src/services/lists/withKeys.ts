export type Keyed<Row> = Row & { key: string }

/** Records without an id of their own are known by their place: several may fall into one second. */
export const withKeys = <Row extends object>(page: number, rows: readonly Row[] = []): Keyed<Row>[] =>
  rows.map((row, index) => ({ ...row, key: `${page}-${index}` }))
