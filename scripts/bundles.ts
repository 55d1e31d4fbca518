// npm run bundle [web|android|ios …]: builds the bundles into `build/<platform>`; all platforms by default.
import { build } from './build'
import type { Platform } from './bundle'
import { explained } from './explained'

const PLATFORMS: Platform[] = ['web', 'android', 'ios']
const asked = process.argv.slice(2) as Platform[]

/** Invalid settings would only show when the app runs. */
function checkSettings() {
  try {
    JSON.parse(process.env.EXPO_PUBLIC_SETTINGS || '{}')
  } catch (error) {
    throw new Error(`The deployment's settings are not valid JSON: ${(error as Error).message}`)
  }
}

await explained(async () => {
  checkSettings()
  const unknown = asked.find(name => !PLATFORMS.includes(name))
  if (unknown) throw new Error(`There is no platform "${unknown}": choose among ${PLATFORMS.join(', ')}.`)
  for (const platform of asked.length ? asked : PLATFORMS)
    console.log(`${platform}: ${await build(platform)}`)
})
