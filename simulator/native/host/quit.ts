import { restart } from './restart'

/** A browser page can't close itself: restarts the app instead. */
export const quit = restart
