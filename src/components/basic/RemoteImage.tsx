import { useState } from 'react'
import { Image, type ImageProps, type ImageSourcePropType } from 'react-native'
import { withoutSignature } from '../../services/values/signedUrls'
import { useRetryKey } from '../useRetryKey'

/** Identifies a source: new objects with the same address are the same picture. */
export const identity = (source: ImageSourcePropType | undefined) =>
  typeof source === 'object' && source && 'uri' in source ? source.uri : source

/** True if the two addresses differ in their signature alone. */
export const isSignedAnew = (last: ReturnType<typeof identity>, now: typeof last) =>
  last !== now && typeof last === 'string' && last !== '' && withoutSignature(last) === withoutSignature(now)

const ABOVE = { position: 'absolute' } as const
const MOST = 1000

/** The addresses under which pictures were last loaded, by the part that a new signature leaves unchanged. */
const loaded = new Map<string, string>()

/** Returns the source from which the phone already has the picture, or else the given one. */
function known(source: ImageSourcePropType | undefined): typeof source {
  const uri = loaded.get(withoutSignature(identity(source)))
  return uri ? { uri, cache: 'only-if-cached' } : source
}

function remember(source: ImageSourcePropType | undefined) {
  const uri = identity(source)
  if (typeof uri !== 'string') return
  if (loaded.size > MOST) loaded.clear()
  loaded.set(withoutSignature(uri), uri)
}

/**
 * A plain image from the network. If it fails, it is loaded again: see `useRetryKey`. If the phone has the picture
 * under an older signature, that one stays beneath the new one until this has loaded.
 */
export function RemoteImage({ source, style, onLoad, onError, ...image }: ImageProps) {
  const [last, setLast] = useState(() => ({ source: known(source), layer: 0, hasFailed: false }))
  const attempt = useRetryKey(last.hasFailed)
  const sources = isSignedAnew(identity(last.source), identity(source)) ? [last.source, source] : [source]
  const top = last.layer + sources.length - 1
  return sources.map((picture, index) => {
    const layer = last.layer + index
    return (
      <Image
        accessibilityIgnoresInvertColors
        key={`${layer} ${attempt}`}
        {...image}
        source={picture}
        style={[style, index > 0 && ABOVE]}
        // Android would fade it in only after the old one has gone.
        fadeDuration={index > 0 ? 0 : image.fadeDuration}
        onLoad={event => {
          remember(picture)
          setLast({ source: picture, layer, hasFailed: false })
          onLoad?.(event)
        }}
        onError={event => {
          // The old picture may have left the cache: that is no failure.
          setLast({ source, layer: top, hasFailed: layer === top })
          if (layer === top) onError?.(event)
        }}
      />
    )
  })
}
