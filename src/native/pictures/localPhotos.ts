// biome-ignore lint/correctness/useReactNativePlatformComponents: only Android's road below calls it.
import { NativeModules, type Permission, PermissionsAndroid } from 'react-native'
import { onHostEvent } from '../host/hostEvents'
import { permissions } from '../permissions'
import { isAndroid, systemVersion } from '../platform'
import { albumPermissions } from './albumPermissions'

export interface LocalPhoto {
  id: string
  uri: string
  /** In pixels. */
  width: number
  height: number
  /** Changes with the picture. */
  version?: string | number
}

interface PhotoPage {
  photos: LocalPhoto[]
  endCursor?: string | null
  hasNextPage?: boolean
}

interface PageWish {
  first: number
  /** Where the page before ended. */
  after?: string
  /** Whether the system may ask the user first. */
  requestPermission: boolean
}

/** The pictures on the phone, for the app's own strip of them. */
export interface LocalPhotos {
  /** An older host shows none: there the system's picker has to do. */
  readonly isSupported: boolean
  /** Whether the app may see photos. */
  ensureChatAlbumPermission(requestPermission: boolean): Promise<boolean>
  getLocalPhotos(wish: PageWish): Promise<PhotoPage>
  /** The address of a small picture. */
  getLocalPhotoThumbnail(id: string): Promise<string>
  /** Calls when photos come, go or change; returns what ends that. */
  observe(listener: () => void): () => void
  /** Where the full picture can be read from. */
  sourceOf(photo: { id?: string; uri?: string }): string
}

const host = NativeModules.CommonRNModule ?? {}

/** Several may ask at a time; the system asks the user once. */
let asking: Promise<boolean> | undefined

async function ensureOnAndroid(requestPermission: boolean): Promise<boolean> {
  const { names, isAnyEnough } = albumPermissions(systemVersion)
  const isEnough = (granted: boolean[]) => (isAnyEnough ? granted.some(Boolean) : granted.every(Boolean))
  const list = names as Permission[]
  if (isEnough(await Promise.all(list.map(name => PermissionsAndroid.check(name))))) return true
  if (!requestPermission) return false
  const answers = await PermissionsAndroid.requestMultiple(list)
  return isEnough(list.map(name => answers[name] === 'granted'))
}

export const localPhotos: LocalPhotos = {
  isSupported: Boolean(host.getLocalPhotos && host.getLocalPhotoThumbnail),
  async ensureChatAlbumPermission(requestPermission) {
    if (!isAndroid) {
      // The host asks when it looks for photos.
      const state = await permissions.check('photos')
      return state === 'granted' || (requestPermission && state === 'denied')
    }
    if (!requestPermission) return ensureOnAndroid(false)
    asking ??= ensureOnAndroid(true).finally(() => {
      asking = undefined
    })
    return asking
  },
  getLocalPhotos: wish => host.getLocalPhotos(wish),
  getLocalPhotoThumbnail: id => host.getLocalPhotoThumbnail(id),
  observe(listener) {
    if (!host.startObservingLocalPhotos || !host.stopObservingLocalPhotos) return () => {}
    const forget = onHostEvent(host, 'ChatPhotoLibraryChanged', listener)
    host.startObservingLocalPhotos()
    return () => {
      host.stopObservingLocalPhotos()
      forget()
    }
  },
  sourceOf: ({ id, uri = '' }) => (isAndroid ? uri : `ph://${id}`),
}
