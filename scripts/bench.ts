// npm run bench [picture …]: what the app costs, beside the least that does the same. It fails nothing.

import { firstPicture } from './bench/firstPicture'
import { build } from './build'
import { explained } from './explained'

await explained(async () => {
  const site = await build('web')
  console.table(await firstPicture(site))
})
