const PROCESSOR = /swiftshader|llvmpipe|software|basic render/i

function isDrawnByProcessor(): boolean {
  if (typeof document === 'undefined') return false
  const gl = document.createElement('canvas').getContext('webgl')
  const card = gl?.getExtension('WEBGL_debug_renderer_info')
  const isSlow = !gl || (card != null && PROCESSOR.test(gl.getParameter(card.UNMASKED_RENDERER_WEBGL)))
  gl?.getExtension('WEBGL_lose_context')?.loseContext()
  return isSlow
}

let isWithoutGpu = false

// Delayed, because the check takes one or two frames and would hold up the first screen.
setTimeout(() => (isWithoutGpu = isDrawnByProcessor()), 1000)

/** True without a GPU: each frame then takes a processor core about 100 ms. */
export const isDrawingSlow = () => isWithoutGpu
