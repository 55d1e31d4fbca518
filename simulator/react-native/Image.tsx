import { type ComponentProps, useEffect, useState } from 'react'
import type { ImageLoadEvent, Image as PhoneImage } from 'react-native'
import original from 'react-native-web/dist/exports/Image'
import { ImageUriCache } from 'react-native-web/dist/modules/ImageLoader'
import { Scope } from '../../src/core/Scope'
import { addressOf, shownAddressOf } from '../native/files/files'

const Original = original as typeof PhoneImage
type Props = ComponentProps<typeof PhoneImage>

const fileOf = (source: Props['source']) => {
  const uri = typeof source === 'string' ? source : (source as { uri?: string } | undefined)?.uri
  return uri?.startsWith('file://') ? uri : undefined
}

/** Loaded pictures by their load event: react-native-web passes that on only after it has dropped the picture. */
const loaded = new WeakMap<Event, { uri: string; width: number; height: number }>()

/** The last loaded pictures by address. Browsers forget those that nobody holds, and would show them late the next time. */
const kept = new Map<string, HTMLImageElement>()
const MOST = 128

if (typeof document !== 'undefined') {
  const Picture = window.Image
  window.Image = function LoadedPicture(width?: number, height?: number) {
    const picture = new Picture(width, height)
    picture.addEventListener('load', event => {
      loaded.set(event, { uri: picture.src, width: picture.naturalWidth, height: picture.naturalHeight })
      // Registers the address as loaded, so that the next view with this picture shows it in its first frame, as phones
      // do.
      const uri = picture.getAttribute('src')!
      ImageUriCache.add(uri)
      ImageUriCache.remove(uri)
      kept.delete(uri)
      kept.set(uri, picture)
      if (kept.size > MOST) kept.delete(kept.keys().next().value!)
    })
    return picture
  } as unknown as typeof Picture
}

/** Adds the size of the picture to the event, as phones do. */
const withSize = (onLoad: Props['onLoad']) =>
  onLoad &&
  ((event: ImageLoadEvent) =>
    onLoad({ ...event, nativeEvent: { source: loaded.get(event.nativeEvent as unknown as Event)! } }))

/** Browsers can't open "file://" addresses: reads them from the phone's simulated storage. */
function Image({ source, onLoad, ...props }: Props) {
  const file = fileOf(source)
  const [found, setFound] = useState<{ file: string; uri: string }>()
  // A picture that was shown before has an address already and appears in the first frame.
  const uri = file && (shownAddressOf(file) ?? (found?.file === file ? found.uri : undefined))
  useEffect(() => {
    if (!file || uri) return
    const scope = new Scope()
    const show = (uri: string) => {
      if (!scope.isEnded) setFound({ file, uri })
    }
    // Keeps the address of a missing file: loading it fails, and `onError` fires.
    addressOf(file).then(show, () => show(file))
    return scope.end
  }, [file, uri])
  return (
    <Original {...props} onLoad={withSize(onLoad)} source={file ? (uri ? { uri } : undefined) : source} />
  )
}

export default Object.assign(Image, {
  getSize(
    file: string,
    success: (width: number, height: number) => void,
    failure: (error: unknown) => void = () => {},
  ) {
    addressOf(file).then(uri => Original.getSize(uri, success, failure), failure)
  },
  prefetch: (file: string) => addressOf(file).then(uri => Original.prefetch(uri)),
  queryCache: (files: string[]) => Original.queryCache?.(files),
})
