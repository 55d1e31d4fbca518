import { parseJson } from '../core/parseJson'
import { RemoteConfigCache } from './saved/RemoteConfigCache'

const CONFIG = 'homeNotification'

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/** Parses an object or its JSON text. Both fields are empty for anything else. */
export function parseFanGroupNotification(value: unknown) {
  const { title, imageUrl } = Object(parseJson(value))
  return { title: textOf(title), imageUrl: textOf(imageUrl) }
}

/** Loads the title and the QR code of the invitation to the fan group. */
export const fetchHomeNotification = async () =>
  parseFanGroupNotification((await RemoteConfigCache.requestConfigs([CONFIG], { allowEmpty: true }))[CONFIG])
