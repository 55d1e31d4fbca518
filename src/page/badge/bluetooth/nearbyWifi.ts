import { wifi } from '../../../native/wifi'

/** A network's name as people write it: Android puts it in quotation marks. */
const normalizeSsid = (name: string | null | undefined): string =>
  String(name ?? '')
    .replace(/^"|"$/g, '')
    .trim()

/** Each name once and the phone's own network first, since the badge most likely belongs there, too. */
export function orderWifi(names: readonly string[], current: string): string[] {
  return [...new Set([current, ...names].map(normalizeSsid))].filter(Boolean)
}

/** The phone's own network; empty when it is in none, or doesn't tell. */
export const currentWifi = (): Promise<string> => wifi.currentName().then(normalizeSsid, () => '')
