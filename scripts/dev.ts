// npm run dev: shows the app, and loads it anew whenever a source changes.
import fs from 'node:fs'
import path from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { bundle } from './bundle'
import { explained } from './explained'
import { serve } from './serve'
import { root } from './tools'

const folder = path.join(root, 'build', 'dev')
/** A build takes the place of the last one when it is whole. */
const next = `${folder}-next`
const at = (name: string) => path.join(next, name)
/** An editor that saves a file is heard more than once. */
const SAVING = 50

/** Asks now and then which build is the newest; the phone starts again, its frame stays. */
const WATCH = `<script>
  let seen
  setInterval(async () => {
    const build = await fetch('/build.txt').then(answer => answer.ok && answer.text()).catch(() => {})
    if (seen && build && build !== seen) document.querySelector('iframe').contentWindow.location.reload()
    seen = build || seen
  }, 500)
</script>`

let isBuilding = false
let isStale = false

async function build() {
  isStale = true
  if (isBuilding) return
  isBuilding = true
  while (isStale) {
    await pause(SAVING)
    isStale = false
    const began = performance.now()
    try {
      await bundle('web', next, { dev: true })
      fs.appendFileSync(at('index.html'), WATCH)
      fs.writeFileSync(at('build.txt'), String(Date.now()))
      fs.rmSync(folder, { recursive: true, force: true })
      fs.renameSync(next, folder)
      console.log(`Built in ${((performance.now() - began) / 1000).toFixed(1)} s.`)
    } catch (error) {
      // The last good build stays on the phone until the fault is mended.
      console.error((error as Error).message)
    }
  }
  isBuilding = false
}

await explained(async () => {
  await serve(async () => {
    await build()
    return folder
  })
  for (const place of ['src', 'simulator'])
    fs.watch(path.join(root, place), { recursive: true }, (_event, name) => {
      if (name && !/\.test\.tsx?$/.test(name)) void build()
    })
})
