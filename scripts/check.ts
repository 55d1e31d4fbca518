// npm run check [folder …]: formatting, lint and unit tests of the given folders, and all types, in seconds. `--fix`
// repairs what it can.
import path from 'node:path'
import { lint, root, types, unitTests } from './tools'

const words = process.argv.slice(2)
const isFixing = words.includes('--fix')
// Paths as the tools print them: `./src/core/` becomes `src/core`. The project's root is dropped: no paths means
// everything.
const paths = words
  .filter(word => !word.startsWith('--'))
  .map(folder => path.relative(root, path.resolve(folder)))
  .filter(Boolean)

const linted = await lint(paths, isFixing ? ['--write'] : [])
const [typed, tested] = await Promise.all([types(), unitTests(paths)])

if (!linted.ok) console.log(linted.output)
if (!typed.ok) console.log(typed.output)
if (!tested.ok) console.log(tested.output)
const ok = linted.ok && typed.ok && tested.ok
console.log(ok ? 'All well.' : 'Not yet: see above.')
process.exit(ok ? 0 : 1)
