/** Milliseconds: the processor computes each frame. */
const BETWEEN_FRAMES = 100

/**
 * Fallback for browsers without WebGL, as in many virtual machines: few frames per second, and no distortion by touch.
 */
export function createPlainRenderer(canvas: HTMLCanvasElement) {
  const shown = canvas.getContext('2d')
  let clip: CanvasRenderingContext2D | undefined
  let drawnAt = 0
  return {
    draw(frame: HTMLVideoElement) {
      const width = frame.videoWidth / 2
      const height = frame.videoHeight
      const now = performance.now()
      if (!shown || !width || now - drawnAt < BETWEEN_FRAMES) return
      drawnAt = now
      clip ??= document.createElement('canvas').getContext('2d', { willReadFrequently: true })!
      if (canvas.width !== width || canvas.height !== height) {
        Object.assign(canvas, { width, height })
        Object.assign(clip.canvas, { width: 2 * width, height })
      }
      clip.drawImage(frame, 0, 0)
      const picture = clip.getImageData(0, 0, width, height)
      const mask = clip.getImageData(width, 0, width, height).data
      for (let at = 0; at < mask.length; at += 4) picture.data[at + 3] = mask[at]!
      shown.putImageData(picture, 0, 0)
    },
    clear: () => shown?.clearRect(0, 0, canvas.width, canvas.height),
    warp() {},
  }
}
