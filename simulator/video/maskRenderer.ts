import type { OutfitWarp } from '../../src/native/media/SideMaskVideoView'
import { createPlainRenderer } from './plainRenderer'

// The left half of each frame holds the colours, the right half the mask: white is opaque.
const VERTEX = `
attribute vec2 corner;
varying vec2 place;
void main() {
  place = vec2(corner.x, -corner.y) * 0.5 + 0.5;
  gl_Position = vec4(corner, 0.0, 1.0);
}`

const FRAGMENT = `
precision highp float;
varying vec2 place;
uniform sampler2D clip;
uniform float halfPixel;
uniform vec2 center;
uniform vec2 delta;
uniform float reach;
void main() {
  vec2 from = place - center;
  vec2 at = place - delta * exp(-dot(from, from) / (reach * reach));
  // Stays half a pixel inside its half: interpolation would mix in the other one.
  float x = clamp(at.x * 0.5, halfPixel, 0.5 - halfPixel);
  vec3 colour = texture2D(clip, vec2(x, at.y)).rgb;
  // Averages four samples, for smooth edges where the picture is enlarged.
  vec2 mask = vec2(x + 0.5, at.y);
  vec2 right = vec2(halfPixel, halfPixel * 2.0);
  vec2 left = vec2(-halfPixel, halfPixel * 2.0);
  float opacity = (texture2D(clip, mask + right).r + texture2D(clip, mask - right).r
    + texture2D(clip, mask + left).r + texture2D(clip, mask - left).r) * 0.25;
  gl_FragColor = vec4(colour * opacity, opacity);
}`

/** Radius of the distortion if the touched region has no outline, as a part of the picture. */
const DEFAULT_REACH = 0.15

export interface MaskRenderer {
  draw(frame: HTMLVideoElement): void
  clear(): void
  warp(warp: OutfitWarp | null): void
}

/** Draws masked frames at the clip's resolution; CSS scales the canvas. */
export function createMaskRenderer(canvas: HTMLCanvasElement): MaskRenderer {
  let program: ReturnType<typeof build>
  let warped: OutfitWarp | null = null

  function build() {
    const gl = canvas.getContext('webgl', { premultipliedAlpha: true, antialias: false, depth: false })
    return gl ? link(gl) : undefined
  }

  function link(gl: WebGLRenderingContext) {
    const made = gl.createProgram()
    for (const [kind, source] of [
      [gl.VERTEX_SHADER, VERTEX],
      [gl.FRAGMENT_SHADER, FRAGMENT],
    ] as const) {
      const shader = gl.createShader(kind)!
      gl.shaderSource(shader, source)
      gl.compileShader(shader)
      gl.attachShader(made, shader)
    }
    gl.linkProgram(made)
    // biome-ignore lint/correctness/useHookAtTopLevel: a WebGL call, not a hook
    gl.useProgram(made)
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
    gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW)
    const corner = gl.getAttribLocation(made, 'corner')
    gl.enableVertexAttribArray(corner)
    gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0)
    gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
    for (const [name, value] of [
      [gl.TEXTURE_MIN_FILTER, gl.LINEAR],
      [gl.TEXTURE_MAG_FILTER, gl.LINEAR],
      [gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE],
      [gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE],
    ] as const)
      gl.texParameteri(gl.TEXTURE_2D, name, value)
    const uniform = (name: string) => gl.getUniformLocation(made, name)
    return {
      gl,
      halfPixel: uniform('halfPixel'),
      center: uniform('center'),
      delta: uniform('delta'),
      reach: uniform('reach'),
    }
  }

  program = build()
  if (!program) return createPlainRenderer(canvas)
  canvas.addEventListener('webglcontextlost', event => event.preventDefault())
  canvas.addEventListener('webglcontextrestored', () => {
    program = build()
  })

  return {
    draw(frame) {
      if (!program || program.gl.isContextLost()) return
      const { gl } = program
      const width = frame.videoWidth / 2
      const height = frame.videoHeight
      if (canvas.width !== width || canvas.height !== height) {
        canvas.width = width
        canvas.height = height
        gl.viewport(0, 0, width, height)
      }
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, frame)
      gl.uniform1f(program.halfPixel, 0.5 / frame.videoWidth)
      gl.uniform2fv(program.center, warped?.center ?? [0, 0])
      gl.uniform2fv(program.delta, warped?.delta ?? [0, 0])
      gl.uniform1f(program.reach, reachOf(warped))
      gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
    },
    clear() {
      if (!program) return
      program.gl.clearColor(0, 0, 0, 0)
      program.gl.clear(program.gl.COLOR_BUFFER_BIT)
    },
    warp(next) {
      warped = next
    },
  }
}

/** Returns half of the region's longer side. */
function reachOf(warp: OutfitWarp | null): number {
  if (!warp?.polygon.length) return DEFAULT_REACH
  const side = (axis: 0 | 1) => {
    const values = warp.polygon.map(point => point[axis])
    return Math.max(...values) - Math.min(...values)
  }
  return Math.max(side(0), side(1)) / 2 || DEFAULT_REACH
}
