import { FontFamily } from '../../src/look/FontFamily'

const FALLBACKS = [
  'PingFang SC',
  'Helvetica Neue',
  'Noto Sans',
  'Segoe UI',
  'Roboto',
  'Arial',
  'Liberation Sans',
  'DejaVu Sans',
]

/** A phone knows the app's fonts by name. A browser that lacks one would draw it with serifs. */
export function installFonts() {
  const style = document.createElement('style')
  style.textContent = Object.values(FontFamily)
    .map(name => {
      const sources = [name, ...FALLBACKS].map(local => `local("${local}")`)
      return `@font-face{font-family:"${name}";font-weight:normal;src:${sources}}`
    })
    .join('')
  document.head.append(style)
}
