const expo = require('babel-preset-expo')
// A private file, so package.json names an exact version.
const forBrowsers = require('babel-preset-expo/build/configs/web')

/**
 * Browsers and Hermes know private methods. Expo's preset rewrites them for browsers as properties of each object,
 * over which MobX stumbles: a store with `get #name()` could not be built.
 */
const asWritten = () => ({ comments: false, compact: true })

const isOurs = file => !file.includes('node_modules')

/** Types go first. Fields of classes without a first value are fields all the same: else MobX wouldn't see them change. */
const withAllFields = override => {
  const { test = () => true, plugins } = override
  const fields = { allowDeclareFields: true }
  return [
    { ...override, test: file => !isOurs(file) && test(file) },
    {
      test: file => isOurs(file) && test(file),
      plugins: plugins.map(plugin =>
        Array.isArray(plugin) ? [plugin[0], { ...plugin[1], ...fields }] : [plugin, fields],
      ),
    },
  ]
}

const preset = (api, options) => {
  const config = expo(api, options)
  const presets = config.presets.map(([one, ...rest]) => [one === forBrowsers ? asWritten : one, ...rest])
  return { ...config, presets, overrides: config.overrides.flatMap(withAllFields) }
}

module.exports = api => {
  api.cache(true)
  return { presets: [preset] }
}
