import { render, svgSheet } from '../works/svgImage'

/** Returns a photo of a figure in red on a plain background, 300 × 400 pixels. */
export const portrait = (): Uint8Array =>
  render(
    svgSheet(
      300,
      400,
      '<rect width="300" height="400" fill="#eef"/><rect x="90" y="210" width="120" height="190" rx="40" fill="#e02020"/>' +
        '<circle cx="150" cy="150" r="66" fill="#e02020"/><circle cx="150" cy="158" r="52" fill="#f0b890"/>' +
        '<circle cx="130" cy="152" r="7"/><circle cx="170" cy="152" r="7"/>' +
        '<path d="M132 178Q150 192 168 178" fill="none" stroke="#000" stroke-width="4"/>',
    ),
    300,
  ).asPng()
