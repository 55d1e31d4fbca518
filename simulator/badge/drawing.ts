/*
 * Builds SVG as plain strings, from the inside out: a text becomes a QR code, the code fills the
 * screen of a badge or computer, and `cameraView` places these devices in a room. `asAddress`
 * turns the finished picture into an image address. Nothing here keeps state, and texts reach the
 * markup only as QR squares.
 */
import { toQR } from 'toqr'

// SVG drawings of badges and computers, for the page beside the phone and for the picture of its camera.

/** A QR code in a square. */
function codeDrawing(text: string, x: number, y: number, size: number): string {
  const squares = toQR(text)
  // The squares come as one flat list, row by row. With 441 of them a side is 21, so index 23 is
  // column 2 of row 1 and is drawn as "M2 1h1v1h-1z".
  const side = Math.sqrt(squares.length)
  const dark = Array.from(squares).flatMap((isDark, index) =>
    isDark ? [`M${index % side} ${Math.floor(index / side)}h1v1h-1z`] : [],
  )
  return `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 ${side} ${side}" shape-rendering="crispEdges"><path fill="#1A1145" d="${dark.join('')}"/></svg>`
}

/** Area of the round screen within the badge's drawing. */
export const ROUND = { x: 47, y: 123, size: 206 }

/** 300 × 360; the ribbon is cut off at the upper edge. */
export const badgeDrawing = (screen: string): string => `
  <defs>
    <linearGradient id="shell" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#FFFFFF"/><stop offset=".6" stop-color="#DCD4F5"/><stop offset="1" stop-color="#A597D6"/></linearGradient>
    <clipPath id="round"><circle cx="150" cy="226" r="103"/></clipPath>
  </defs>
  <path d="M-70 -420C10 -190 96 40 140 96M370 -420C290 -190 204 40 160 96" stroke="#8D74FF" stroke-width="17" fill="none"/>
  <rect x="127" y="74" width="46" height="34" rx="9" fill="#CFC8EC"/>
  <circle cx="150" cy="226" r="124" fill="url(#shell)"/>
  <circle cx="150" cy="226" r="106" fill="#0D0917"/>
  <g clip-path="url(#round)">${screen}</g>
  <path d="M70 172A98 98 0 0 1 128 130" stroke="#fff" stroke-opacity=".4" stroke-width="5" stroke-linecap="round" fill="none"/>`

/** 360 × 240. */
export const computerDrawing = (screen: string): string => `
  <rect x="40" y="6" width="280" height="190" rx="12" fill="#17131F" stroke="#4B4660" stroke-width="2"/>
  <rect x="50" y="16" width="260" height="170" rx="4" fill="#F4F1FF"/>
  ${screen}
  <path d="M10 200h340l-12 22a10 10 0 0 1-9 5H31a10 10 0 0 1-9-5z" fill="#8F8AA8"/>
  <path d="M150 200h60v4a6 6 0 0 1-6 6h-48a6 6 0 0 1-6-6z" fill="#6A657F"/>`

/**
 * The code is centred on the round screen: 88 + 62 = 150 and 164 + 62 = 226. Its corners lie about
 * 88 from the centre, within the clipping radius of 103; a larger code would lose them.
 */
export const badgeCode = (text: string): string =>
  `<rect x="${ROUND.x}" y="${ROUND.y}" width="${ROUND.size}" height="${ROUND.size}" fill="#F4F1FF"/>${codeDrawing(text, 88, 164, 124)}`
export const computerCode = (text: string): string => codeDrawing(text, 115, 36, 130)

/**
 * Tells the two kinds apart by the parameter in the address that `Computer` shows; a badge's
 * address has `mac` instead.
 */
const isComputer = (code: string) => code.includes('clientId=')

const inHand = (code: string) =>
  isComputer(code)
    ? `<g transform="translate(60 330) scale(1.75)">${computerDrawing(computerCode(code))}</g>`
    : `<g transform="rotate(-5 375 550) translate(125 250) scale(1.67)">${badgeDrawing(badgeCode(code))}</g>`

/** The picture of the phone's camera, 750 × 1130: a room at night, and the codes held in front of it, side by side. */
export function cameraView(codes: readonly string[]): string {
  // Each code gets an equal share of the width and is centred vertically. With two, the scale is
  // 0.5 and the second one moves to 375, 282.5, which leaves 282.5 above and below its 565.
  // Without codes, the empty room remains.
  const size = 1 / Math.max(1, codes.length)
  const held = codes.map(
    (code, place) =>
      `<g transform="translate(${750 * size * place} ${565 * (1 - size)}) scale(${size})">${inHand(code)}</g>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1130" viewBox="0 0 750 1130">
    <defs>
      <linearGradient id="room" x1="0" y1="0" x2=".4" y2="1"><stop stop-color="#5B4A4A"/><stop offset=".6" stop-color="#2B2436"/><stop offset="1" stop-color="#181424"/></linearGradient>
      <radialGradient id="lamp"><stop stop-color="#FFC882" stop-opacity=".5"/><stop offset="1" stop-color="#FFC882" stop-opacity="0"/></radialGradient>
      <radialGradient id="window"><stop stop-color="#7864C8" stop-opacity=".4"/><stop offset="1" stop-color="#7864C8" stop-opacity="0"/></radialGradient>
    </defs>
    <rect width="750" height="1130" fill="url(#room)"/>
    <circle cx="180" cy="226" r="420" fill="url(#lamp)"/><circle cx="615" cy="836" r="440" fill="url(#window)"/>
    ${held.join('')}
  </svg>`
}

/**
 * The encoding is necessary: an unescaped "#" of a colour would begin the address's fragment and
 * cut off the picture.
 */
export const asAddress = (svg: string): string => `data:image/svg+xml,${encodeURIComponent(svg)}`
