import { spawn } from 'node:child_process'
import path from 'node:path'

export const root = path.join(import.meta.dirname, '..')

/** Arguments for a Node process that ends with the one that starts it. */
export const ENDING = ['--import', new URL('ending.mjs', import.meta.url).href]

export interface Outcome {
  ok: boolean
  output: string
}

/** Runs a command-line tool from `node_modules` and collects its output. */
export function tool(script: string, words: string[], env = {}): Promise<Outcome> {
  return new Promise(resolve => {
    const child = spawn(process.execPath, [...ENDING, path.join(root, 'node_modules', script), ...words], {
      cwd: root,
      env: { ...process.env, ...env },
    })
    let output = ''
    child.stdout.on('data', text => (output += text))
    child.stderr.on('data', text => (output += text))
    child.on('close', code => resolve({ ok: code === 0, output }))
  })
}

export const lint = (paths: string[], words: string[] = []) =>
  tool('@biomejs/biome/bin/biome', ['check', '--error-on-warnings', ...words, ...paths])
const compile = (config: string) => tool('typescript/bin/tsc', ['--pretty', 'false', '--project', config])
/**
 * Always checks the whole project, since a change may break other folders. The app's own code is checked once more
 * without the types of browsers and Node, which phones don't have.
 */
export async function types(): Promise<Outcome> {
  const [all, phones] = await Promise.all([compile('tsconfig.json'), compile('tsconfig.phone.json')])
  // Most errors would be listed twice.
  return all.ok ? { ...phones, output: phones.output.replace(/error TS\d+: /g, '$&On phones: ') } : all
}
export const unitTests = (paths: string[]) =>
  tool('vitest/vitest.mjs', ['run', '--passWithNoTests', '--reporter=dot', ...paths])
