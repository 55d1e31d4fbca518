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

/** Characters of each column but the last. */
const WIDTHS = [38, 36, 42, 22]

const print = (...columns: string[]) =>
  console.log(
    columns
      .map((word, column) => word.padEnd(WIDTHS[column] ?? 0))
      .join('  ')
      .trimEnd(),
  )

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
  print('', 'the app', 'beside it', 'together', 'goal')
  // Each result is printed at once: all of them take a quarter of an hour, and one that fails mustn't hide the others.
  for (const name of asked.length ? asked : Object.keys(MEASURES))
    try {
      for (const row of await MEASURES[name]!(site))
        print(row.what, row.app, row.beside, row.compared, goalOf(row))
    } catch (error) {
      process.exitCode = 1
      print(name, `not measured: ${error instanceof Error ? error.message : error}`)
    }
})
