// npm run bundle [web|android|ios …]: builds the bundles of these platforms, by default of all. With the settings of a
// deployment they are a release, and each version has its folder in `build/release`: an earlier one may be needed again.
import fs from 'node:fs'
import path from 'node:path'
import { parseArgs } from 'node:util'
import { BuildFlags } from '../src/config/BuildFlags'
import { build } from './build'
import type { Platform } from './bundle'
import { shortcomings } from './deployment'
import { explained } from './explained'
import { root } from './tools'

const PLATFORMS: Platform[] = ['web', 'android', 'ios']

function parsed(settings: string): unknown {
  try {
    return JSON.parse(settings)
  } catch (error) {
    throw new Error(`The deployment's settings are not valid JSON: ${(error as Error).message}`)
  }
}

/** A script with wrong addresses would start, and couldn't be replaced: it doesn't reach the update service either. */
function checkRelease(settings: string, accepts: { sandbox: boolean; testers: boolean }) {
  if (BuildFlags.IS_TEST_PACKAGE && !accepts.testers)
    throw new Error(
      'No release was built, because `IS_TEST_PACKAGE` in src/config/BuildFlags.ts is true: such a package asks the test servers, and never updates itself. Set it to false, or accept it with `npm run bundle -- --testers`.',
    )
  const { mistakes, missing, needed } = shortcomings(parsed(settings))
  if (mistakes.length)
    throw new Error(
      `The deployment's settings are wrong (see src/config/settings.ts):\n  ${mistakes.join('\n  ')}`,
    )
  if (missing.length)
    console.log(
      `The deployment doesn't set these, so the sandbox's values are used:\n  ${missing.join(', ')}`,
    )
  if (needed.length && !accepts.sandbox)
    throw new Error(
      `No release was built, because it would use the sandbox's addresses or keys. Set these, or accept it with \`npm run bundle -- --sandbox\`:\n  ${needed.join(', ')}`,
    )
}

/** Returns the folder for a release of the current version. What phones may have is never built over. */
function releaseFolder(platforms: Platform[]): string {
  const config = fs.readFileSync(path.join(root, 'src/config/BaseConfig.ts'), 'utf8')
  const [, version] = config.match(/appVersion: '(.+)'/)!
  const folder = `build/release/${version}`
  const built = platforms
    .map(platform => `${folder}/${platform}`)
    .filter(place => fs.existsSync(path.join(root, place)))
  if (built.length)
    throw new Error(
      `Version ${version} was built before: raise \`appVersion\` in src/config/BaseConfig.ts or, if no phone has it, delete ${built.join(', ')}.`,
    )
  return folder
}

await explained(async () => {
  const { positionals, values } = parseArgs({
    allowPositionals: true,
    options: {
      sandbox: { type: 'boolean', default: false },
      testers: { type: 'boolean', default: false },
    },
  })
  const asked = positionals as Platform[]
  const unknown = asked.find(name => !PLATFORMS.includes(name))
  if (unknown) throw new Error(`There is no platform "${unknown}": choose among ${PLATFORMS.join(', ')}.`)
  const platforms = asked.length ? asked : PLATFORMS
  const settings = process.env.EXPO_PUBLIC_SETTINGS
  if (settings) checkRelease(settings, values)
  else console.log('Without the settings of a deployment these bundles use the sandbox: they are no release.')
  const folder = settings ? releaseFolder(platforms) : 'build'
  for (const platform of platforms) console.log(`${platform}: ${await build(platform, folder)}`)
})
