/** Relative luminance on which white text has a contrast of 4.5 to 1, as WCAG asks for. */
const LIGHTEST = 1.05 / 4.5 - 0.05

const linear = (value: number) =>
  value <= 0.04045 * 255 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4

const luminance = ([red = 0, green = 0, blue = 0]: number[]) =>
  0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue)

/** Darkens a colour, `#RRGGBB`, until white text can be read on it. Colours that are dark enough stay as they are. */
export function underWhite(colour: string): string {
  let parts = [1, 3, 5].map(at => Number.parseInt(colour.slice(at, at + 2), 16))
  if (luminance(parts) <= LIGHTEST) return colour
  while (luminance(parts) > LIGHTEST) parts = parts.map(part => Math.floor(part * 0.98))
  return `#${parts.map(part => part.toString(16).padStart(2, '0')).join('')}`
}
