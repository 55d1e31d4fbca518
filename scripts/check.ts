// npm run check [folder …]: format, lint, types and unit tests of some folders, in seconds. `--fix` mends what it can.
import { lint, types, unitTests } from './tools'

const words = process.argv.slice(2)
const isFixing = words.includes('--fix')
const paths = words.filter(word => !word.startsWith('--')).map(folder => folder.replace(/\/$/, ''))

const linted = await lint(paths, isFixing ? ['--write'] : [])
const [typed, tested] = await Promise.all([types(), unitTests(paths)])

// Types are checked as a whole; what is told is what these folders can mend.
const faults = typed.output
  .split('\n')
  .filter(line => /error TS/.test(line) && (!paths.length || paths.some(path => line.startsWith(path))))

if (!linted.ok) console.log(linted.output)
if (faults.length) console.log(faults.join('\n'))
if (!tested.ok) console.log(tested.output)
const ok = linted.ok && !faults.length && tested.ok
console.log(ok ? 'All well.' : 'Not yet: see above.')
process.exit(ok ? 0 : 1)
