/*
 * Opens a browser in which TypeScript modules of the project can be imported without a build or a
 * server. Each page gets a route that answers its requests through `source`, which reads files
 * below the project root and strips their types. The start page holds only an import map for
 * libraries.
 */
import fs from 'node:fs'
import { stripTypeScriptTypes } from 'node:module'
import path from 'node:path'
import { chromium as driver, type Page } from 'playwright-core'
import { CHROMIUM_FLAGS, chromium } from '../../../scripts/chromium'

const root = path.join(import.meta.dirname, '../../..')
// Video encoders need a secure origin. Nothing listens there: every request is intercepted.
const ORIGIN = 'http://localhost:1'
/**
 * Browsers can't resolve bare module names, so a library that a drawing module imports by name
 * needs an entry here.
 */
const LIBRARIES: Record<string, string> = {
  mediabunny: '/node_modules/mediabunny/dist/bundles/mediabunny.mjs',
}

export interface Studio {
  /** Opens a page that can import the project's modules with `import('/sandbox/world/studio/…')`. */
  page(): Promise<Page>
  close(): Promise<void>
}

function source(address: string): { body: string; contentType: string } | undefined {
  const { pathname } = new URL(address)
  if (pathname === '/')
    return {
      contentType: 'text/html',
      body: `<!doctype html><script type="importmap">${JSON.stringify({ imports: LIBRARIES })}</script>`,
    }
  // Imports may omit the ending: `…/kit/music` is tried as it stands, then as `music.ts`.
  const file = [pathname, `${pathname}.ts`].map(name => path.join(root, name)).find(fs.existsSync)
  if (!file || fs.statSync(file).isDirectory()) return
  const text = fs.readFileSync(file, 'utf8')
  // Types are only erased, so syntax that needs real translation, such as an enum, throws here.
  return { contentType: 'text/javascript', body: file.endsWith('.ts') ? stripTypeScriptTypes(text) : text }
}

/** Starts Chromium, in which the drawing modules run unchanged. */
export async function openStudio(): Promise<Studio> {
  const browser = await driver.launch({ executablePath: chromium(), args: CHROMIUM_FLAGS })
  return {
    async page() {
      const page = await browser.newPage()
      page.on('pageerror', error => console.error(error))
      page.on('console', message => console.log(message.text()))
      // Must be in place before `goto`, which would otherwise find no server.
      await page.route('**/*', route => {
        const found = source(route.request().url())
        return found ? route.fulfill(found) : route.fulfill({ status: 404 })
      })
      await page.goto(`${ORIGIN}/`)
      return page
    },
    close: () => browser.close(),
  }
}
