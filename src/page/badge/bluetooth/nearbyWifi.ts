import { isAndroid } from '../../../native/platform'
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

/**
 * The network that the phone is in. Without one an Android gives an empty text, since it can list the networks nearby; an
 * iPhone can't, and rejects.
 */
export async function currentWifi(): Promise<string> {
  try {
    return normalizeSsid(await wifi.currentName())
  } catch (error) {
    if (isAndroid) return ''
    throw error
  }
}
