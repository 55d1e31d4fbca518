// npm run bench [picture starts reply motion cutScene memory feed square roles]: measures the app's performance beside a
// minimal program that does the same. This is no test: it fails only if something that should move during a measurement
// didn't.
import { cutScene } from './bench/cutScene'
import { feed } from './bench/feed'
import { firstPicture } from './bench/firstPicture'
import { machine } from './bench/machine'
import { memory } from './bench/memory'
import { motion } from './bench/motion'
import type { Row } from './bench/Row'
import { reply } from './bench/reply'
import { roles, starts } from './bench/roles'
import { square } from './bench/square'
import { build } from './build'
import { explained } from './explained'

const MEASURES: Record<string, (site: string) => Promise<Row[]>> = {
  picture: firstPicture,
  starts,
  reply,
  motion,
  cutScene,
  memory,
  feed,
  square,
  roles,
}

/** Aligns the columns of a table. */
function print(table: string[][]) {
  const widths = table[0]!.map((_, column) => Math.max(...table.map(line => line[column]!.length)))
  for (const line of table)
    console.log(
      line
        .map((word, column) => word.padEnd(widths[column]!))
        .join('   ')
        .trimEnd(),
    )
}

const goalOf = ({ goal, isReached }: Row) => (goal ? `${isReached ? '✓' : '✗'} ${goal}` : '')

await explained(async () => {
  const asked = process.argv.slice(2)
  const unknown = asked.find(name => !(name in MEASURES))
  if (unknown)
    throw new Error(`"${unknown}" can't be measured: choose among ${Object.keys(MEASURES).join(', ')}.`)
  // Silences the sandboxes' log.
  console.info = () => {}
  const site = await build('web')
  console.log(await machine(site))
  const rows: Row[] = []
  for (const name of asked.length ? asked : Object.keys(MEASURES)) rows.push(...(await MEASURES[name]!(site)))
  print([
    ['', 'the app', 'beside it', 'together', 'goal'],
    ...rows.map(row => [row.what, row.app, row.beside, row.compared, goalOf(row)]),
  ])
})
