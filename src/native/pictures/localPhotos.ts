// biome-ignore lint/correctness/useReactNativePlatformComponents: only the Android branch below uses it.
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
  /** Changes when the photo is edited. */
  version?: string | number
}

interface PhotoPage {
  photos: LocalPhoto[]
  endCursor?: string | null
  hasNextPage?: boolean
}

interface PageWish {
  first: number
  /** `endCursor` of the page before. */
  after?: string
  /** False never shows a permission dialog. */
  requestPermission: boolean
}

/** The phone's photo library, for the strip of photos in the chat. */
export interface LocalPhotos {
  /** False with older hosts: use the system's picker instead. */
  readonly isSupported: boolean
  /**
   * Resolves with whether the app may read photos.
   * @param requestPermission whether a missing permission may be requested
   */
  ensureChatAlbumPermission(requestPermission: boolean): Promise<boolean>
  getLocalPhotos(wish: PageWish): Promise<PhotoPage>
  /** Resolves with the address of a small preview. */
  getLocalPhotoThumbnail(id: string): Promise<string>
  /** Calls `listener` when photos are added, changed or deleted. Returns a function that stops it. */
  observe(listener: () => void): () => void
  /** Returns the address of the full picture. */
  sourceOf(photo: { id?: string; uri?: string }): string
}

const host = NativeModules.CommonRNModule ?? {}

/** Request in flight: concurrent callers share one permission dialog. */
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
      // On iOS the host requests the permission itself when it reads photos.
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
