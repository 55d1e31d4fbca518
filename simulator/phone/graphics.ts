const PROCESSOR = /swiftshader|llvmpipe|software|basic render/i

function isDrawnByProcessor(): boolean {
  if (typeof document === 'undefined') return false
  const gl = document.createElement('canvas').getContext('webgl')
  const card = gl?.getExtension('WEBGL_debug_renderer_info')
  const isSlow = !gl || (card != null && PROCESSOR.test(gl.getParameter(card.UNMASKED_RENDERER_WEBGL)))
  gl?.getExtension('WEBGL_lose_context')?.loseContext()
  return isSlow
}

let isDear = false

// Asking takes as long as a frame or two, which the first picture shall not wait for.
setTimeout(() => (isDear = isDrawnByProcessor()), 1000)

/** Without a graphics card the processor draws the whole page for each frame, which takes a core a tenth of a second. */
export const isDrawingDear = () => isDear
