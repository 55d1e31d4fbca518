import { restart } from './restart'

/** The simulated phone has no home screen to go back to. */
export const quit = restart
