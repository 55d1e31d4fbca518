import fs from 'node:fs'
import path from 'node:path'
import { expect, test } from 'vitest'

const native = path.join(import.meta.dirname, '..')
const page = fs.readFileSync(path.join(native, '../../docs/host.md'), 'utf8')
const sources = fs
  .readdirSync(native, { recursive: true, encoding: 'utf8' })
  .filter(name => /(?<!\.test)\.tsx?$/.test(name))
  .map(name => [name, fs.readFileSync(path.join(native, name), 'utf8')] as const)

const all = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map(([, name]) => name!)

/**
 * Returns what a file uses of the host: modules and views by name, the methods that it calls, and the events that it
 * listens to.
 */
function askedBy(text: string): string[] {
  // Modules are held in constants with short names, and may only be named in a type.
  const unpacked = all(text, /const \{([^}]+)\} = NativeModules/g).flatMap(names => names.split(','))
  const held = all(text, /const (\w+)[^=\n]*= (?:\([^\n]*|is\w+\s*\? )?NativeModules\b/g)
  const aliases = [...unpacked.map(name => name.split(':').at(-1)!.trim()), ...held]
  const types = all(text, /const \w+: (?:Partial<)?(\w+)>?[^=\n]*= (?:is\w+ \? )?NativeModules\./g)
  return [
    ...unpacked.map(name => name.split(':')[0]!.trim()),
    ...all(text, /NativeModules\??\.(\w+)/g),
    ...all(text, /NativeModules\??\.\w+\??\.(\w+)/g),
    ...aliases.flatMap(alias => all(text, new RegExp(`(?<![\\w.])${alias}!?\\??\\.(\\w+)`, 'g'))),
    ...types.flatMap(type =>
      all(text.split(`interface ${type} {`)[1]?.split('\n}')[0] ?? '', /^ {2}(\w+)\??[(:]/gm),
    ),
    ...all(text, /\bask(?:Host)?\('(\w+)'/g),
    ...all(
      text,
      /(?:onHostEvent[^(]*\([^,()]+,\s*|DeviceEventEmitter\.addListener\(|listenTo\(|EVENT = )'(\w+)'/g,
    ),
    ...all(text, /(?:hostView\S*\(|NAME = )'(\w+)'/g),
  ]
}

test.each(sources)('docs/host.md tells what %s asks of the host', (_name, text) => {
  expect(askedBy(text).filter(name => !page.includes(`\`${name}\``))).toEqual([])
})

/** Read the record of `AppMarketConfig`. */
const RECORD = ['config/MarketConfig.ts', 'services/updates/UpdateChannel.ts']

test('docs/host.md names nothing that nobody asks for', () => {
  const readers = RECORD.map(name => fs.readFileSync(path.join(native, '..', name), 'utf8'))
  const script = [...sources.map(([, text]) => text), ...readers].join('\n')
  const rows = page.split('\n').filter(line => line.startsWith('|'))
  const named = rows.flatMap(row => all(row.split('|').slice(1, 4).join('|'), /`(\w+)`/g))
  expect(named.length).toBeGreaterThan(100)
  expect(named.filter(name => !new RegExp(`\\b${name}\\b`).test(script))).toEqual([])
})
