import type { Brush } from './Brush'
import { clear, mix } from './colour'
import type { Pose } from './Pose'
import { ellipse, soft } from './shapes'

interface EyeLook {
  x: number
  y: number
  width: number
  height: number
  iris: string
  /** The darkest part: pupil, lids and lashes. */
  dark: string
  /** 1 for the eye on the right of the picture, -1 for the left one. */
  side: 1 | -1
  /** Degrees by which the outer corner is raised. */
  slant?: number
  /** Length of the lash at the outer corner, 0 for none. */
  lash?: number
}

/** Draws an eye. The pose closes its lids, and joy raises the lower one. */
export function eye(brush: Brush, look: EyeLook, pose: Pose) {
  const { x, y, width: w, dark, iris, side, slant = 0, lash = 1 } = look
  const h = look.height * (1 + Math.max(0, pose.open - 1) * 0.4)
  const open = Math.min(1, Math.max(0, pose.open))
  const joy = Math.max(0, pose.joy)
  const sad = Math.max(0, -pose.joy)
  // Height at which the lids meet: slightly below the middle, higher in a smile.
  const meet = h * (0.42 - 0.55 * joy)
  const top = -h * open + meet * (1 - open)
  const bottom = h * (1 - 0.5 * joy) * open + meet * (1 - open)
  const corner = meet * (1 - open) - h * 0.08 * open

  const { pen } = brush
  pen.save()
  pen.translate(x, y)
  pen.rotate((-side * slant * Math.PI) / 180)
  if (open > 0.1) {
    const ball = soft([
      [-w, corner],
      [-w * 0.66, top * 0.8 + corner * 0.2],
      [0, top],
      [w * 0.66, top * 0.8 + corner * 0.2],
      [w, corner],
      [w * 0.7, bottom * 0.8],
      [0, bottom],
      [-w * 0.7, bottom * 0.8],
    ])
    const px = pose.lookX * w * 0.2
    const py = pose.lookY * h * 0.16
    const lamp = brush.light.x <= 500 ? -1 : 1
    brush.inside(ball, () => {
      pen.fillStyle = dark
      pen.fillRect(-2 * w, -2 * h, 4 * w, 4 * h)
      const glow = mix(iris, '#ffffff', 0.35)
      brush.flat(
        ellipse(px, py + h * 0.24, w * 0.9, h * 0.78),
        brush.down(py - h * 0.5, py + h, dark, mix(dark, iris, 0.4), iris, glow),
      )
      brush.flat(ellipse(px, py + h * 0.06, w * 0.42, h * 0.42), clear(mix(dark, '#000000', 0.3), 0.92))
      brush.flat(
        ellipse(px * 0.4 + lamp * w * 0.32, -h * 0.36 + py * 0.4, w * 0.31, h * 0.26, lamp * 0.3),
        '#ffffff',
      )
      brush.flat(ellipse(px * 0.4 - lamp * w * 0.36, h * 0.42 + py * 0.4, w * 0.16, h * 0.13), '#ffffffd8')
      if (sad > 0.05)
        brush.flat(ellipse(px * 0.5, h * 0.82, w * 0.8, h * 0.26 * sad), clear('#e8f4ff', 0.75 * sad))
      // Shadow of the upper lid.
      brush.line(
        soft(
          [
            [-w * 1.1, corner],
            [0, top - h * 0.02],
            [w * 1.1, corner],
          ],
          false,
        ),
        h * 0.2,
        clear(dark, 0.55),
      )
    })
  }
  // The upper lid's line thickens outwards. With closed eyes it is all that is visible.
  const isShut = open <= 0.1
  const peak = isShut ? corner + h * (joy > 0.2 ? -0.55 * joy : 0.24) : top
  const thick = w * (isShut ? 0.17 : 0.2)
  const lid = soft(
    [
      [-side * w * 1.03, corner + thick * 0.4],
      [-side * w * 0.66, peak * 0.78 + corner * 0.22 - thick * 0.2],
      [0, peak - thick * 0.5],
      [side * w * 0.7, peak * 0.8 + corner * 0.2 - thick * 0.8],
      [side * w * 1.02, corner - thick * 0.5],
      [side * w * (1.04 + 0.26 * lash), corner - thick * (0.2 + 0.9 * lash), true],
      [side * w * 1.0, corner + thick * 0.9, true],
      [side * w * 0.64, peak * 0.78 + corner * 0.22 + thick * 0.4],
      [0, peak + thick * 0.45],
      [-side * w * 0.62, peak * 0.76 + corner * 0.24 + thick * 0.35],
    ],
    true,
  )
  brush.flat(lid, dark)
  pen.restore()
}

/** Draws an eyebrow. */
export function brow(
  brush: Brush,
  x: number,
  y: number,
  size: number,
  side: 1 | -1,
  colour: string,
  pose: Pose,
) {
  const worry = Math.max(0, -pose.joy)
  const frown = Math.max(0, -pose.brow)
  const up = Math.max(0, pose.brow) * size * 0.6 - frown * size * 0.3
  const path = soft(
    [
      [x - side * size, y - up - worry * size * 0.55 + frown * size * 0.5 + size * 0.1],
      [x, y - up - size * 0.2 * (1 - worry)],
      [x + side * size, y - up + worry * size * 0.4 - frown * size * 0.2 + size * 0.16],
    ],
    false,
  )
  brush.line(path, size * 0.34, colour)
}

export function blush(
  brush: Brush,
  x: number,
  y: number,
  size: number,
  strength: number,
  colour = '#ff7d8c',
) {
  brush.spot('cheeks', ellipse(x, y, size, 0.8 * size))
  const { pen } = brush
  pen.save()
  pen.translate(x, y)
  pen.scale(1, 0.62)
  const steps = [0.62, 0.5, 0.26, 0].map(share => clear(colour, share * strength))
  pen.fillStyle = brush.around(0, 0, size, ...steps)
  pen.fillRect(-size, -size, 2 * size, 2 * size)
  pen.restore()
}
