// npm run dev: opens the app and applies each change as soon as it is saved.
import { explained } from './explained'
import { followSources } from './followSources'
import { serve } from './serve'
import { root } from './tools'

await explained(() => serve(() => followSources(root)))
