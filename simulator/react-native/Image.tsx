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

/** What was loaded, by the event that told it: react-native-web hands the event on when it has forgotten its picture. */
const loaded = new WeakMap<Event, { uri: string; width: number; height: number }>()

if (typeof document !== 'undefined') {
  const Picture = window.Image
  window.Image = function LoadedPicture(width?: number, height?: number) {
    const picture = new Picture(width, height)
    picture.addEventListener('load', event => {
      loaded.set(event, { uri: picture.src, width: picture.naturalWidth, height: picture.naturalHeight })
      // The next view with this picture shows it in its first frame, as phones do.
      const uri = picture.getAttribute('src')!
      ImageUriCache.add(uri)
      ImageUriCache.remove(uri)
    })
    return picture
  } as unknown as typeof Picture
}

/** A phone tells how large the loaded picture is. */
const withSize = (onLoad: Props['onLoad']) =>
  onLoad &&
  ((event: ImageLoadEvent) =>
    onLoad({ ...event, nativeEvent: { source: loaded.get(event.nativeEvent as unknown as Event)! } }))

/** A browser opens no "file://" addresses: the phone's files are shown from its storage. */
function Image({ source, onLoad, ...props }: Props) {
  const file = fileOf(source)
  const [found, setFound] = useState<{ file: string; uri: string }>()
  // A picture that was shown before stands in the first frame.
  const uri = file && (shownAddressOf(file) ?? (found?.file === file ? found.uri : undefined))
  useEffect(() => {
    if (!file || uri) return
    const scope = new Scope()
    const show = (uri: string) => {
      if (!scope.isEnded) setFound({ file, uri })
    }
    // A missing file keeps its address: the browser fails to load it, and the app hears of it.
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
