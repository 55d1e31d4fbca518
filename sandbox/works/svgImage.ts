import { Resvg } from '@resvg/resvg-js'

const typeOf = (bytes: Uint8Array) => (bytes[0] === 0x89 ? 'png' : bytes[0] === 0xff ? 'jpeg' : 'webp')

/** Returns a picture as an SVG element, stretched to the size in `attributes`. */
export const svgImage = (bytes: Uint8Array, attributes: string): string =>
  `<image ${attributes} preserveAspectRatio="none" ` +
  `xlink:href="data:image/${typeOf(bytes)};base64,${Buffer.from(bytes).toString('base64')}"/>`

export const svgSheet = (width: number, height: number, inner: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" ` +
  `height="${height}">${inner}</svg>`

/** Renders SVG to pixels. Text isn't supported, because loading the system's fonts is slow. */
export const render = (svg: string, width: number) =>
  new Resvg(svg, { fitTo: { mode: 'width', value: width }, font: { loadSystemFonts: false } }).render()
