import { useState } from 'react'
import { Image, type ImageProps } from 'react-native'
import { useNewAttempt } from '../useNewAttempt'

/** A plain image from the network. If it fails, it is loaded again: see `useNewAttempt`. */
export function RemoteImage({ onLoad, onError, ...image }: ImageProps) {
  const [hasFailed, setFailed] = useState(false)
  const attempt = useNewAttempt(hasFailed)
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
