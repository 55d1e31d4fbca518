// npm run bench [picture reply …]: what the app costs, beside the least that does the same. It fails nothing.

import { firstPicture } from './bench/firstPicture'
import { reply } from './bench/reply'
import { build } from './build'
import { explained } from './explained'

const MEASURES = { picture: firstPicture, reply }

await explained(async () => {
  const asked = process.argv.slice(2)
  const site = await build('web')
  for (const [name, measure] of Object.entries(MEASURES))
    if (!asked.length || asked.includes(name)) console.table(await measure(site))
})
