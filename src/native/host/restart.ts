import { reloadAppAsync } from 'expo'

/** Restarts the whole script. */
export const restart = (): void => void reloadAppAsync()
