// npm start: builds what changed, then shows the app.
import { build } from './build'
import { explained } from './explained'
import { serve } from './serve'

await explained(() => serve(async () => ({ folder: await build('web') })))
