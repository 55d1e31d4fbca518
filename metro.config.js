const fs = require('node:fs')
const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
const at = folder => path.join(__dirname, folder) + path.sep
const app = at('src')
const library = fs.realpathSync(at('node_modules/react-native-web/dist')) + path.sep
// Metro knows a file only by the path that its system writes: on Windows without slashes.
const exists = file => ['.ts', '.tsx'].map(end => path.normalize(file + end)).find(fs.existsSync)

/** What the simulator puts in the place of a file that the browser bundle resolved to, if anything. */
function standIn(found, importer, isDeveloping) {
  if (found === `${at('src/i18n/texts')}index.ts` && !importer.startsWith(at('simulator/developing')))
    return exists(at('simulator') + (isDeveloping ? 'developing/texts' : 'texts'))
  // Expo has stand-ins of its own for some of react-native-web's files.
  const file = found.replace('\0shim:react-native-web/dist/', library)
  if (file.startsWith(at('src/native')) && !importer.startsWith(at('simulator')))
    return exists(file.replace(at('src/native'), at('simulator/native')).replace(/\.tsx?$/, ''))
  const name = file === `${library}index.js` ? 'index' : file.match(/exports[\\/](\w+)[\\/]index\.js$/)?.[1]
  if (!file.startsWith(library) || !name) return
  // react-native-web gets our parts too (FlatList our ScrollView), but its own Platform.
  const gets =
    importer.startsWith(app) ||
    (importer.startsWith(library) &&
      !['index', 'Platform'].includes(name) &&
      importer !== `${library}index.js`)
  return gets ? exists(at('simulator/react-native') + name) : undefined
}

const resolve = config.resolver.resolveRequest
config.resolver.resolveRequest = (context, name, platform) => {
  const found = (resolve ?? context.resolveRequest)(context, name, platform)
  const other =
    platform === 'web' && found.filePath && standIn(found.filePath, context.originModulePath, context.dev)
  return other ? { type: 'sourceFile', filePath: other } : found
}
// The reader of codes in the browser is a program of its own.
config.resolver.assetExts.push('wasm')
// A module runs when something of it is first used: the start pays only for what the home screen needs.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
})

module.exports = config
