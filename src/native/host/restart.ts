import { reloadAppAsync } from 'expo'

/** Starts the whole script again; nothing runs after it. */
export const restart = (): void => void reloadAppAsync()
