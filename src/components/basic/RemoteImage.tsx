import { useEffect, useEffectEvent, useState } from 'react'
import { Image, type ImageProps, type ImageSourcePropType } from 'react-native'
import { withoutSignature } from '../../services/values/signedUrls'
import { useRetryKey } from '../useRetryKey'

/** Identifies a source: new objects with the same address are the same picture. */
export const identity = (source: ImageSourcePropType | undefined) =>
  typeof source === 'object' && source && 'uri' in source ? source.uri : source

/** True if the two addresses differ in their signature alone. */
export const isSignedAnew = (last: ReturnType<typeof identity>, now: typeof last) =>
  last !== now && typeof last === 'string' && last !== '' && withoutSignature(last) === withoutSignature(now)

/** Loads without being seen, and takes no room. */
const UNSEEN = { position: 'absolute', opacity: 0 } as const
const MOST = 1000

/** The signed addresses under which pictures were last loaded, by the part that a new signature leaves unchanged. */
const loaded = new Map<string, string>()

/** Returns the source from which the phone already has the picture, or else the given one. */
function known(source: ImageSourcePropType | undefined): typeof source {
  const uri = loaded.get(withoutSignature(identity(source)))
  return uri ? { uri, cache: 'only-if-cached' } : source
}

function remember(source: ImageSourcePropType | undefined) {
  const uri = identity(source)
  const name = withoutSignature(uri)
  if (typeof uri !== 'string' || name === uri) return
  if (loaded.size > MOST) loaded.clear()
  loaded.set(name, uri)
}

export interface RemoteImageProps extends Omit<ImageProps, 'onError'> {
  /** Fires after each failure that leaves nothing to be seen. */
  onError?: () => void
}

/**
 * A plain image from the network. If it fails, it is loaded again: see `useRetryKey`. If the phone has the picture
 * under an older signature, that one is shown until the new one has loaded, which may have been redrawn.
 */
export function RemoteImage({ source, style, onLoad, onError, ...image }: RemoteImageProps) {
  const [failures, setFailures] = useState(0)
  const attempt = useRetryKey(failures > 0)
  const [held, setHeld] = useState(() => ({ source: known(source), key: 0, attempt }))
  const uri = identity(source)
  const isHeld = isSignedAnew(identity(held.source), uri)
  // Another picture.
  if (typeof uri === 'string' && uri !== identity(held.source) && !isHeld) {
    setHeld({ ...held, source: known(source) })
    setFailures(0)
  }
  // A new attempt leaves the old picture alone.
  const key = held.key + (isHeld ? 1 : 0) + attempt - held.attempt
  const failed = useEffectEvent(() => onError?.())
  // Both may fail at the same moment, so neither can know in its own event whether the other one is seen.
  useEffect(() => {
    if (failures && !isHeld) failed()
  }, [failures, isHeld])
  return (
    <>
      {isHeld && (
        <Image
          accessibilityIgnoresInvertColors
          key={held.key}
          {...image}
          source={held.source}
          style={style}
          onLoad={onLoad}
          // It has left the cache.
          onError={() => setHeld({ source, key, attempt })}
        />
      )}
      <Image
        accessibilityIgnoresInvertColors
        key={key}
        {...image}
        source={source}
        style={[style, isHeld && UNSEEN]}
        // Android would fade it in only after the old one has gone.
        fadeDuration={isHeld ? 0 : image.fadeDuration}
        onLoad={event => {
          remember(source)
          setHeld({ source, key, attempt })
          setFailures(0)
          onLoad?.(event)
        }}
        onError={() => setFailures(last => last + 1)}
      />
    </>
  )
}
