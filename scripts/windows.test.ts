import { spawnSync } from 'node:child_process'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { phone } from '../vitest.config.mts'
import { chromium } from './chromium'
import { root } from './tools'

const PROJECT = 'C:\\app'

test('unit tests get the simulated phone', async () => {
  vi.spyOn(fs, 'existsSync').mockReturnValue(true)
  const resolve = async () => ({ id: 'C:/app/src/native/share.ts' })
  const { resolveId } = phone(PROJECT) as unknown as { resolveId: (...words: unknown[]) => Promise<string> }
  expect(await resolveId.call({ resolve }, './share', 'C:/app/src/main.ts', {})).toBe(
    'C:/app/simulator/native/share.ts',
  )
})

test.each([
  ['src\\native\\share.ts', true, 'simulator\\native\\share.ts'],
  ['src\\i18n\\texts\\index.ts', true, 'simulator\\developing\\texts.ts'],
  ['src\\i18n\\texts\\index.ts', false, 'simulator\\texts.ts'],
  [
    'node_modules\\react-native-web\\dist\\exports\\FlatList\\index.js',
    false,
    'simulator\\react-native\\FlatList.ts',
  ],
])('the browser gets the simulated phone: %s, developing %s', (file, dev, twin) => {
  const config = { resolver: { assetExts: [] as string[] }, transformer: {} }
  const modules: Record<string, unknown> = {
    'node:path': path.win32,
    'node:fs': { existsSync: () => true, realpathSync: path.win32.resolve },
    'expo/metro-config': { getDefaultConfig: () => config },
  }
  const code = fs.readFileSync(path.join(root, 'metro.config.js'), 'utf8')
  new Function('require', 'module', '__dirname', code)((name: string) => modules[name], {}, PROJECT)
  const { resolveRequest } = config.resolver as unknown as {
    resolveRequest: (...words: unknown[]) => unknown
  }
  const at = (name: string) => `${PROJECT}\\${name}`
  const context = {
    dev,
    originModulePath: at('src\\main.ts'),
    resolveRequest: () => ({ type: 'sourceFile', filePath: at(file) }),
  }
  expect(resolveRequest(context, './any', 'web')).toEqual({ type: 'sourceFile', filePath: at(twin) })
})

test('stories find Edge', () => {
  vi.spyOn(fs, 'existsSync').mockImplementation(file => String(file).endsWith('msedge.exe'))
  vi.stubEnv('PROGRAMFILES(X86)', PROJECT)
  vi.stubEnv('CHROMIUM', '')
  onTestFinished(() => void vi.unstubAllEnvs())
  expect(chromium()).toContain(path.join(PROJECT, 'Microsoft/Edge'))
})

const hasGit = spawnSync('git', ['--version']).status === 0

test.runIf(hasGit)('lint accepts the lines that Git checks out', () => {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'checkout-'))
  onTestFinished(() => fs.rmSync(folder, { recursive: true }))
  const file = path.join(folder, 'main.ts')
  // A hook may name the repository that it runs for.
  const env = { ...process.env, GIT_DIR: undefined, GIT_WORK_TREE: undefined, GIT_INDEX_FILE: undefined }
  const git = (...words: string[]) =>
    spawnSync('git', ['-c', 'core.autocrlf=true', ...words], { cwd: folder, env })
  fs.copyFileSync(path.join(root, '.gitattributes'), path.join(folder, '.gitattributes'))
  fs.writeFileSync(file, 'one\ntwo\n')
  git('init')
  git('add', '.')
  fs.rmSync(file)
  git('checkout', '.')
  expect(fs.readFileSync(file, 'utf8')).toBe('one\ntwo\n')
})
