import { memo, type ReactNode, useEffect, useState } from 'react'
import {
  Image,
  type ImageLoadEvent,
  type ImageProps,
  type ImageResizeMode,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  View,
} from 'react-native'
import placeholderPicture from '../assets/common/placeholder.png'
import bigPlaceholderPicture from '../assets/common/placeholder_big.png'
import aiLogo from '../assets/tolvi/icon_logo.png'
import type { Size } from '../core/geometry'
import { diskImages } from '../native/pictures/diskImages'
import { isIOS } from '../native/platform'
import { aiLogoPlace } from './aiLogoPlace'
import { identity, isSignedAnew, RemoteImage, type RemoteImageProps } from './basic/RemoteImage'
import { DebounceButton, type DebounceButtonProps } from './buttons/DebounceButton'

const SIDE = 40
const BOX_COLOR = '#F2F3F5'
const UNKNOWN: Size = { width: 0, height: 0 }

/** Lies under the picture while that loads, and after it failed. */
const PLACEHOLDERS = {
  noHolder: undefined,
  default: { picture: placeholderPicture, fit: 'cover' },
  big: { picture: bigPlaceholderPicture, fit: 'contain' },
  poster: { picture: placeholderPicture, fit: 'cover' },
} as const

type WWImageProps = Omit<RemoteImageProps, 'source' | 'style' | 'children'> &
  Pick<DebounceButtonProps, 'onPress' | 'onLongPress' | 'activeOpacity' | 'disabled'> & {
    source?: ImageSourcePropType
    /** The box is 40 points square by default. */
    style?: StyleProp<ImageStyle>
    isRound?: boolean
    imageType?: keyof typeof PLACEHOLDERS
    placeholderImage?: ImageSourcePropType
    placeholderImageStyle?: StyleProp<ImageStyle>
    placeholderTranslateY?: number
    transparentBackground?: boolean
    /** Shown instead of the placeholder if the picture can't be loaded. */
    fallbackUri?: ImageSourcePropType
    /** Adds the logo that marks AI-made pictures. */
    showAILogo?: boolean
    /** Shows the top of a picture that is taller than its box, not its middle. */
    fromHeader?: boolean
    /** Caches a remote picture on the phone. */
    cacheDisk?: boolean
    children?: ReactNode
  }

/** A picture in a box of fixed size, with placeholder, fallback and cache. */
export const WWImage = memo(function WWImage({
  source,
  style,
  isRound = false,
  imageType = 'noHolder',
  placeholderImage,
  placeholderImageStyle,
  placeholderTranslateY = 0,
  transparentBackground = false,
  fallbackUri,
  resizeMode: givenMode,
  showAILogo = false,
  fromHeader = false,
  cacheDisk = true,
  onPress,
  onLongPress,
  activeOpacity = 0.6,
  disabled = false,
  onLoadStart,
  onLoad,
  onError,
  onLayout,
  testID,
  accessibilityLabel,
  children,
  ...image
}: WWImageProps) {
  const key = identity(source)
  const [seen, setSeen] = useState({
    key,
    state: 'loading' as 'loading' | 'loaded' | 'failed',
    wasLoaded: false,
  })
  const isSame = seen.key === key || isSignedAnew(seen.key, key)
  const { state, wasLoaded } = isSame ? seen : { state: 'loading', wasLoaded: false }
  const [natural, setNatural] = useState(UNKNOWN)
  const [measured, setMeasured] = useState(UNKNOWN)

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first source is cached and measured
  useEffect(() => {
    if (typeof key !== 'string' || !key) return
    if (isIOS && cacheDisk) diskImages.keep(key)
    if (fromHeader)
      Image.getSize(
        key,
        (width, height) => setNatural({ width, height }),
        () => {},
      )
  }, [])

  const {
    width = SIDE,
    height = SIDE,
    borderRadius,
    borderTopLeftRadius,
    borderTopRightRadius,
    resizeMode: styledMode,
    backgroundColor = BOX_COLOR,
    ...box
  } = StyleSheet.flatten(style) ?? {}
  const isSized = typeof width === 'number' && typeof height === 'number'
  const layout = isSized ? { width, height: isRound ? width : height } : measured
  const corners = {
    borderRadius: isRound ? (typeof width === 'number' ? width / 2 : 0) : borderRadius,
    borderTopLeftRadius,
    borderTopRightRadius,
  }
  const boxStyle = [box, corners, styles.box, { width, height: isRound ? width : height }]
  const resizeMode: ImageResizeMode = fromHeader ? 'cover' : (givenMode ?? styledMode ?? 'cover')
  const colour = transparentBackground ? 'transparent' : backgroundColor

  /** Box and picture are measured. Before, one that is to show its top would show its middle, or be tiny. */
  const isPlaced = !fromHeader || (layout.width > 0 && (natural.width > 0 || state === 'loaded'))
  const header = () => {
    const shownWidth = typeof width === 'number' ? width : measured.width || SIDE
    const boxHeight = typeof height === 'number' ? height : measured.height || shownWidth
    const fullHeight = natural.width ? (shownWidth * natural.height) / natural.width : 0
    return { width: shownWidth, height: Math.max(fullHeight, boxHeight) }
  }

  const placeholder = state !== 'loaded' ? PLACEHOLDERS[imageType] : undefined
  const content = (
    <>
      {placeholder && (
        <View style={[styles.picture, styles.fill, corners, { backgroundColor: colour }]}>
          <Image
            source={(state === 'failed' && fallbackUri) || placeholderImage || placeholder.picture}
            resizeMode={placeholder.fit}
            style={
              placeholderImageStyle ?? [
                styles.fill,
                { backgroundColor: colour, transform: [{ translateY: placeholderTranslateY }] },
              ]
            }
          />
        </View>
      )}
      {source !== undefined && (
        <RemoteImage
          {...image}
          accessibilityLabel={onPress ? undefined : accessibilityLabel}
          source={source}
          resizeMode={resizeMode}
          resizeMethod="resize"
          fadeDuration={0}
          style={[styles.picture, fromHeader ? header() : styles.fill, corners, !isPlaced && styles.unseen]}
          onLoadStart={() => {
            onLoadStart?.()
            // The platform may fire this again for a picture that has already loaded.
            if (!wasLoaded && state === 'failed') setSeen({ key, state: 'loading', wasLoaded })
          }}
          onLoad={(event: ImageLoadEvent) => {
            setSeen({ key, state: 'loaded', wasLoaded: true })
            const { width, height } = event.nativeEvent.source
            setNatural({ width, height })
            onLoad?.(event)
          }}
          onError={() => {
            setSeen({ key, state: 'failed', wasLoaded })
            onError?.()
          }}
        />
      )}
      {showAILogo && state === 'loaded' && layout.width > 0 && layout.height > 0 && (
        <Image
          accessibilityLabel="AI"
          source={aiLogo}
          resizeMode="contain"
          style={[styles.logo, aiLogoPlace(layout, natural, resizeMode === 'contain')]}
        />
      )}
      {children}
    </>
  )
  const measure: ImageProps['onLayout'] = event => {
    setMeasured(event.nativeEvent.layout)
    onLayout?.(event)
  }
  const isMeasured = onLayout !== undefined || ((showAILogo || fromHeader) && !isSized)
  if (!onPress && !onLongPress) {
    return (
      <View testID={testID} style={boxStyle} onLayout={isMeasured ? measure : undefined}>
        {content}
      </View>
    )
  }
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      activeOpacity={activeOpacity}
      disabled={disabled}
      style={boxStyle}
      onPress={onPress}
      onLongPress={onLongPress}
      onLayout={isMeasured ? measure : undefined}
    >
      {content}
    </DebounceButton>
  )
})

const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  picture: { position: 'absolute', left: 0, top: 0 },
  fill: { width: '100%', height: '100%' },
  unseen: { opacity: 0 },
  logo: { position: 'absolute' },
})
