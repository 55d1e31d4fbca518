import { render, svgSheet } from '../works/svgImage'

const LANTERN =
  '<path d="M104 46C64 52 46 78 46 110C46 152 60 190 102 198M136 46C176 52 194 78 194 110C194 152 180 190 138 198" fill="none" stroke="#C9BFFF" stroke-width="14" stroke-linecap="round"/>'
const star = (size: number, x = 120, y = 120) =>
  `<path transform="translate(${x} ${y}) scale(${size / 100})" d="M0-41C4-16 16-4 41 0C16 4 4 16 0 41C-4 16-16 4-41 0C-16-4-4-16 0-41Z" fill="#FFDA84" stroke="#FFDA84" stroke-width="9" stroke-linejoin="round"/>`
const CANDLE =
  '<rect x="92" y="118" width="56" height="84" rx="12" fill="#C9BFFF"/><path d="M120 118v-16" stroke="#2B2B47" stroke-width="6" stroke-linecap="round"/>'
const bubble = (x: number, y: number, fill: string) =>
  `<path transform="translate(${x} ${y})" d="M24 0h72a24 24 0 0 1 24 24v30a24 24 0 0 1-24 24H52L24 100V78A24 24 0 0 1 0 54V24A24 24 0 0 1 24 0Z" fill="${fill}"/>`
const FRAME = '<rect x="52" y="62" width="136" height="116" rx="20" fill="#C9BFFF"/>'

const PICTURES: Record<string, string> = {
  plus: CANDLE + star(72, 120, 76),
  pro: LANTERN + star(110),
  conversations: bubble(36, 56, '#9881FF') + bubble(88, 100, '#C9BFFF') + star(34, 148, 140),
  pictures: `${FRAME}<path d="M64 166L104 114L132 146L148 130L176 166Z" fill="#6A58C8"/>${star(34, 154, 92)}`,
  films: `${FRAME}<path d="M106 94V146L150 120Z" fill="#6A58C8"/>${star(34, 184, 66)}`,
  living: `<circle cx="120" cy="120" r="62" fill="none" stroke="#C9BFFF" stroke-width="14" stroke-dasharray="300 90" stroke-linecap="round"/>${star(84)}`,
}

const PATH = '/media/props/'
/** Width and height in pixels. */
const SHARP = 480

/** Returns the URL of a prop's picture. */
export const propPicture = (origin: string, name: string) => `${origin}${PATH}${name}.png`

/** Returns a prop's picture; undefined for other paths. */
export function drawProp(path: string): Response | undefined {
  const shapes = path.startsWith(PATH) && PICTURES[path.slice(PATH.length).replace('.png', '')]
  if (!shapes) return
  const glow =
    '<radialGradient id="g"><stop stop-color="#9881FF" stop-opacity=".5"/><stop offset="1" stop-color="#7D60FF" stop-opacity="0"/></radialGradient><circle cx="120" cy="120" r="120" fill="url(#g)"/>'
  // PNG, because React Native can't display SVG images.
  const picture = render(svgSheet(240, 240, glow + shapes), SHARP).asPng()
  return new Response(new Uint8Array(picture), { headers: { 'content-type': 'image/png' } })
}
