/*
 * Opens a page of the site to ask its browser for the pixel ratio and the WebGL renderer, then
 * joins these with the browser's version and the machine's cores and load into one sentence.
 */
import os from 'node:os'
import { Stage } from '../../e2e/browser'

/** Describes the browser and machine on which the results depend. */
export async function machine(site: string): Promise<string> {
  const stage = await Stage.open({ folder: site })
  const page = await stage.page()
  const { pixelRatio, renderer } = await page.evaluate(() => {
    const gl = document.createElement('canvas').getContext('webgl')
    const info = gl?.getExtension('WEBGL_debug_renderer_info')
    return {
      pixelRatio: devicePixelRatio,
      renderer: gl && info ? String(gl.getParameter(info.UNMASKED_RENDERER_WEBGL)) : 'none',
    }
  })
  const version = page.context().browser()!.version()
  await stage.close()
  const drawing = /swiftshader|llvmpipe|software/i.test(renderer)
    ? 'WebGL is drawn in software, without a graphics card'
    : `WebGL is drawn by ${renderer}`
  // The average over the last minute; Node reports 0 on Windows.
  const load = os.loadavg()[0]!.toFixed(0)
  return `Chromium ${version}, pixel ratio ${pixelRatio}; ${drawing}; ${os.availableParallelism()} cores with a load of ${load}.`
}
