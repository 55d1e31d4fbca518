import fs from 'node:fs'
import path from 'node:path'
import type { Sandbox } from '../sandbox/Sandbox'
import type { OS } from './bare/systemModules'

export interface PhonesScript {
  code: string
  /** The bundle with the script's pictures. */
  folder: string
}

/** Returns the phones' script, with the address of a sandbox. */
export function phonesScript(system: OS, sandbox: Sandbox, folder = process.env.PHONES): PhonesScript {
  if (!folder)
    throw new Error('PHONES names no folder with the scripts of phones; `npm test -- --all` sets it.')
  const bundle = path.join(folder, system)
  const script = fs.readFileSync(path.join(bundle, 'index.js'), 'utf8')
  return {
    code: script.replace('http://localhost:8080', sandbox.address),
    folder: bundle,
  }
}
