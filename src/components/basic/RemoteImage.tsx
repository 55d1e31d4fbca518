import { useState } from 'react'
import { Image, type ImageProps } from 'react-native'
import { useRetryKey } from '../useRetryKey'

/** A plain image from the network. If it fails, it is loaded again: see `useRetryKey`. */
export function RemoteImage({ onLoad, onError, ...image }: ImageProps) {
  const [hasFailed, setFailed] = useState(false)
  const attempt = useRetryKey(hasFailed)
  return (
    <Image
      accessibilityIgnoresInvertColors
      key={attempt}
      {...image}
      onLoad={event => {
        setFailed(false)
        onLoad?.(event)
      }}
      onError={event => {
        setFailed(true)
        onError?.(event)
      }}
    />
  )
}
