import { localEntries } from './localEntries'

/** Simulates a full disk. Set it in the phone's frame with `localStorage.setItem('phone:disk', 'full')`. */
export const freeSpace = () => (localEntries.getItem('phone:disk') === 'full' ? 0 : Number.POSITIVE_INFINITY)
