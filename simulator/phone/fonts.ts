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

/** Maps the fonts that the app names to similar ones of the computer; the browser's default has serifs. */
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
