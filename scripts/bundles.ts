// npm run bundle [web|android|ios …]: builds what phones and browser load, into `build/<platform>`.
import { build } from './build'
import type { Platform } from './bundle'
import { explained } from './explained'

const PLATFORMS: Platform[] = ['web', 'android', 'ios']
const asked = process.argv.slice(2) as Platform[]

await explained(async () => {
  const unknown = asked.find(name => !PLATFORMS.includes(name))
  if (unknown) throw new Error(`There is no platform "${unknown}": choose among ${PLATFORMS.join(', ')}.`)
  for (const platform of asked.length ? asked : PLATFORMS)
    console.log(`${platform}: ${await build(platform)}`)
})
