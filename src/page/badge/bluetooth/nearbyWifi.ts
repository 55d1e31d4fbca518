import { isAndroid } from '../../../native/platform'
import { wifi } from '../../../native/wifi'

/** Removes the quotation marks in which Android puts a network's name. A blank at its end belongs to the name. */
const normalizeSsid = (name: string | null | undefined): string => String(name ?? '').replace(/^"|"$/g, '')

/** Removes repeated names and puts the phone's own network first: the badge most likely joins the same one. */
export function orderWifi(names: readonly string[], current: string): string[] {
  return [...new Set([current, ...names].map(normalizeSsid))].filter(name => name.trim())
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
