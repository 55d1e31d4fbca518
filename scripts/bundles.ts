// npm run bundle [web|android|ios …]: builds the bundles of these platforms, by default of all. With the settings of a
// deployment they are a release and go into `build/release`, so that no other command replaces them.
import { parseArgs } from 'node:util'
import { build } from './build'
import type { Platform } from './bundle'
import { shortcomings } from './deployment'
import { explained } from './explained'

const PLATFORMS: Platform[] = ['web', 'android', 'ios']

function parsed(settings: string): unknown {
  try {
    return JSON.parse(settings)
  } catch (error) {
    throw new Error(`The deployment's settings are not valid JSON: ${(error as Error).message}`)
  }
}

/** A script with wrong addresses would start, and couldn't be replaced: it doesn't reach the update service either. */
function checkRelease(settings: string, acceptsSandbox: boolean) {
  const { mistakes, missing, addresses } = shortcomings(parsed(settings))
  if (mistakes.length)
    throw new Error(
      `The deployment's settings are wrong (see src/config/settings.ts):\n  ${mistakes.join('\n  ')}`,
    )
  if (missing.length)
    console.log(
      `The deployment doesn't set these, so the sandbox's values are used:\n  ${missing.join(', ')}`,
    )
  if (addresses.length && !acceptsSandbox)
    throw new Error(
      `No release was built, because it would send requests to the sandbox. Set these, or accept it with \`npm run bundle -- --sandbox\`:\n  ${addresses.join(', ')}`,
    )
}

await explained(async () => {
  const { positionals, values } = parseArgs({
    allowPositionals: true,
    options: { sandbox: { type: 'boolean', default: false } },
  })
  const asked = positionals as Platform[]
  const unknown = asked.find(name => !PLATFORMS.includes(name))
  if (unknown) throw new Error(`There is no platform "${unknown}": choose among ${PLATFORMS.join(', ')}.`)
  const settings = process.env.EXPO_PUBLIC_SETTINGS
  if (settings) checkRelease(settings, values.sandbox)
  else console.log('Without the settings of a deployment these bundles use the sandbox: they are no release.')
  for (const platform of asked.length ? asked : PLATFORMS)
    console.log(`${platform}: ${await build(platform, settings ? 'build/release' : 'build')}`)
})
