const expo = require('babel-preset-expo')
const forBrowsers = require('babel-preset-expo/build/configs/web')

/**
 * Browsers and Hermes know private methods. Expo's preset rewrites them for browsers as properties of each object,
 * over which MobX stumbles: a store with `get #name()` could not be built.
 */
const asWritten = () => ({ comments: false, compact: true })

const preset = (api, options) => {
  const config = expo(api, options)
  const presets = config.presets.map(([one, ...rest]) => [one === forBrowsers ? asWritten : one, ...rest])
  return { ...config, presets }
}

module.exports = api => {
  api.cache(true)
  return { presets: [preset] }
}
