import { FontFamily } from '../../src/look/FontFamily'

const REGULAR = [
  'PingFang SC',
  'Helvetica Neue',
  'Noto Sans',
  'Segoe UI',
  'Roboto',
  'Arial',
  'Liberation Sans',
  'DejaVu Sans',
]
const BOLD = REGULAR.map(name => (name === 'PingFang SC' ? 'PingFang SC Semibold' : `${name} Bold`))

/** A phone knows the app's fonts by name. A browser that lacks one would draw it with serifs. */
export function installFonts() {
  const style = document.createElement('style')
  style.textContent = Object.values(FontFamily)
    .filter(name => name !== FontFamily.SansSerif)
    .map(name => {
      const isBold = /bold|heavy|vf$/i.test(name)
      const sources = [name, ...(isBold ? BOLD : REGULAR)].map(local => `local("${local}")`)
      return `@font-face{font-family:"${name}";font-weight:${isBold ? '100 900' : 'normal'};src:${sources}}`
    })
    .join('')
  document.head.append(style)
}
