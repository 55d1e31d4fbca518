// npm run bundle [web|android|ios …]: builds the bundles of these platforms, by default of all. With the settings of a
// deployment they are a release, and each version has its folder in `build/release`: an earlier one may be needed again.
import { spawnSync } from 'node:child_process'
import fs from 'node:fs'
import path from 'node:path'
import { parseArgs } from 'node:util'
import { BuildFlags } from '../src/config/BuildFlags'
import { isGreaterVersion } from '../src/core/isGreaterVersion'
import { build, SOURCES } from './build'
import type { Platform } from './bundle'
import { shortcomings } from './deployment'
import { explained } from './explained'

const PLATFORMS: Platform[] = ['web', 'android', 'ios']
const RELEASES = 'build/release'
/** A version gets its folder once all its platforms are built. */
const UNFINISHED = 'build/unfinished'

function parsed(settings: string): unknown {
  try {
    return JSON.parse(settings)
  } catch (error) {
    throw new Error(`The deployment's settings are not valid JSON: ${(error as Error).message}`)
  }
}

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
  // Phones that look for newer scripts at the sandbox would depend on their host's own update server.
  const refused = accepts.sandbox ? needed.filter(name => name.startsWith('updates')) : needed
  if (refused.length)
    throw new Error(
      `No release was built, because it would use the sandbox's addresses or keys. Set these, or accept all but \`updates\` with \`npm run bundle -- --sandbox\`:\n  ${refused.join(', ')}`,
    )
}

/** Returns the current version. What phones may have is never built over. */
function newVersion(platforms: Platform[]): string {
  const config = fs.readFileSync('src/config/BaseConfig.ts', 'utf8')
  const version = config.match(/appVersion: '(.+)'/)![1]!
  const built = platforms
    .map(platform => path.join(RELEASES, version, platform))
    .filter(folder => fs.existsSync(folder))
  if (built.length)
    throw new Error(
      `Version ${version} was built before: raise \`appVersion\` in src/config/BaseConfig.ts or, if no phone has it, delete ${built.join(', ')}.`,
    )
  const higher = fs.existsSync(RELEASES)
    ? fs.readdirSync(RELEASES).filter(other => isGreaterVersion(version, other))
    : []
  if (higher.length)
    console.log(
      `Version ${version} is lower than ${higher.join(', ')}, which was built before. Is that meant?`,
    )
  return version
}

/** Returns the checkout's commit and the changes that it lacks; nothing outside a repository. */
function commit(): string {
  const git = (...words: string[]) => spawnSync('git', words, { encoding: 'utf8' }).stdout ?? ''
  const changes = git('status', '--short', '--', ...SOURCES)
  if (changes) console.log(`The release contains changes that are in no commit:\n${changes.trimEnd()}`)
  return git('rev-parse', 'HEAD') + changes
}

async function release(platforms: Platform[]) {
  const folder = path.join(RELEASES, newVersion(platforms))
  const origin = commit()
  for (const platform of platforms) {
    await build(platform, UNFINISHED)
    fs.writeFileSync(path.join(UNFINISHED, `${platform}.commit`), origin)
  }
  fs.mkdirSync(folder, { recursive: true })
  for (const name of fs.readdirSync(UNFINISHED))
    if (platforms.some(platform => platform === name.split('.')[0]))
      fs.renameSync(path.join(UNFINISHED, name), path.join(folder, name))
  for (const platform of platforms) console.log(`${platform}: ${path.join(folder, platform)}`)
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
  if (settings) {
    checkRelease(settings, values)
    return release(platforms)
  }
  console.log('Without the settings of a deployment these bundles use the sandbox: they are no release.')
  for (const platform of platforms) console.log(`${platform}: ${await build(platform)}`)
})
