// npm start: builds the app if something has changed, then opens it.
import { build } from './build'
import { explained } from './explained'
import { serve } from './serve'

await explained(() => serve(async () => ({ folder: await build('web') })))
