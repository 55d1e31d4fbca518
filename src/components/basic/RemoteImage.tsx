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

/**
 * A plain image from the network. If it fails, it is loaded again: see `useRetryKey`. If its address is signed anew, the
 * old picture stays beneath the new one until that has loaded.
 */
export function RemoteImage({ source, style, onLoad, onError, ...image }: ImageProps) {
  const [last, setLast] = useState({ source, layer: 0, hasFailed: false })
  const attempt = useRetryKey(last.hasFailed)
  const sources = isSignedAnew(identity(last.source), identity(source)) ? [last.source, source] : [source]
  return sources.map((picture, index) => {
    const layer = last.layer + index
    return (
      <Image
        accessibilityIgnoresInvertColors
        key={`${layer} ${attempt}`}
        {...image}
        source={picture}
        style={[style, index > 0 && ABOVE]}
        onLoad={event => {
          setLast({ source: picture, layer, hasFailed: false })
          onLoad?.(event)
        }}
        onError={event => {
          setLast({ source: picture, layer, hasFailed: true })
          onError?.(event)
        }}
      />
    )
  })
}
