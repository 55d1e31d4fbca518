import { parseJson } from '../core/parseJson'
import { RemoteConfigCache } from './saved/RemoteConfigCache'

const CONFIG = 'homeNotification'

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/** The server sends an object, or the JSON text of one; anything else invites nobody. */
export function parseFanGroupNotification(value: unknown) {
  const { title, imageUrl } = Object(parseJson(value))
  return { title: textOf(title), imageUrl: textOf(imageUrl) }
}

/** The invitation to the fans' group: what it is called, and a picture of its code. */
export const fetchHomeNotification = async () =>
  parseFanGroupNotification((await RemoteConfigCache.requestConfigs([CONFIG]))[CONFIG])
