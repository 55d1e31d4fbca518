// npm run check [folder …]: format, lint, types and unit tests of some folders, in seconds. `--fix` mends what it can.
import path from 'node:path'
import { lint, root, types, unitTests } from './tools'

const words = process.argv.slice(2)
const isFixing = words.includes('--fix')
// As the tools name them in what they tell: `./src/core/` is src/core, and the project's own folder is everything.
const paths = words
  .filter(word => !word.startsWith('--'))
  .map(folder => path.relative(root, path.resolve(folder)))
  .filter(Boolean)

const linted = await lint(paths, isFixing ? ['--write'] : [])
const [typed, tested] = await Promise.all([types(), unitTests(paths)])

// Types are checked as a whole; what is told is what these folders can mend.
const faults = typed.output
  .split('\n')
  .filter(line => /error TS/.test(line) && (!paths.length || paths.some(place => line.startsWith(place))))

if (!linted.ok) console.log(linted.output)
if (faults.length) console.log(faults.join('\n'))
if (!tested.ok) console.log(tested.output)
const ok = linted.ok && !faults.length && tested.ok
console.log(ok ? 'All well.' : 'Not yet: see above.')
process.exit(ok ? 0 : 1)
