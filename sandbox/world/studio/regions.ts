// Measures where the roles' parts can be touched: regions.ts [role …]. Needed after a drawing has changed.
import fs from 'node:fs'
import path from 'node:path'
import { openStudio } from './openStudio'

const ROLES = ['fox', 'robot', 'owl', 'cat', 'dragon', 'girl']
/**
 * Names under which drawings register shapes with `brush.part`; the cat, for one, uses `tail`,
 * `sleeve`, `light`, `head` and `ears`.
 */
const PARTS = 'ears leaves tufts frills knots head sleeve light tail wing hair scarf'.split(' ')
const SPOTS = ['cheeks', 'apron']

const studio = await openStudio()
const page = await studio.page()
for (const role of process.argv.length > 2 ? process.argv.slice(2) : ROLES) {
  // Runs in the page, so the lists are handed over as an argument and the result must be
  // serialisable.
  const regions = await page.evaluate(
    async ({ role, parts, spots }) => {
      const at = '/sandbox/world/studio/'
      const [{ regionsOf }, { drawing }] = await Promise.all([
        import(`${at}kit/regions`),
        import(`${at}roles/${role}`),
      ])
      // The position in the array is the outfit's number.
      return [0, 1].map(outfit => regionsOf(drawing, outfit, parts, spots))
    },
    { role, parts: PARTS, spots: SPOTS },
  )
  // Replaces the role's whole file, for both outfits at once.
  const target = path.join(import.meta.dirname, '../media', role, 'regions.json')
  fs.writeFileSync(target, `${JSON.stringify(regions)}\n`)
  console.log(role, regions.map(found => Object.keys(found).join(' ')).join(' | '))
}
await studio.close()
