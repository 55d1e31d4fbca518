import { useState } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { FitStr } from '../../i18n/SourceTextI18n'
import { alpha, Palette } from '../../look/Palette'
import { pictureAddress } from '../../native/files/fileAddress'
import { isIOS } from '../../native/platform'
import { PillButton } from '../buttons/PillButton'
import { DelayedSpinner } from '../DelayedSpinner'
import { WWImage } from '../WWImage'
import type { MediaItem } from './MediaItem'
import { ZoomablePage } from './ZoomablePage'

interface PicturePageProps {
  item: MediaItem
  width: number
  height: number
  isActive: boolean
  onLongPress(): void
  onLoad(): void
  onZoom(isZoomed: boolean): void
}

/** A picture in `MediaPreview`; can be zoomed on iOS. */
export function PicturePage({
  item,
  width,
  height,
  isActive,
  onLongPress,
  onLoad,
  onZoom,
}: PicturePageProps) {
  const { uri, thumbnailUri, resizeMode = 'contain', isOwn } = item
  const [attempt, setAttempt] = useState(0)
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading')
  const size = { width, height }
  const picture = (
    <>
      {thumbnailUri && thumbnailUri !== uri && state !== 'loaded' && (
        <Image
          accessibilityIgnoresInvertColors
          source={{ uri: thumbnailUri }}
          resizeMode={resizeMode}
          fadeDuration={0}
          style={StyleSheet.absoluteFill}
        />
      )}
      <WWImage
        key={attempt}
        showAILogo={!isOwn}
        transparentBackground
        accessibilityLabel={item.momentText}
        source={{ uri: pictureAddress(uri) }}
        resizeMode={resizeMode}
        style={size}
        activeOpacity={1}
        onLongPress={onLongPress}
        onLoad={() => {
          setState('loaded')
          onLoad()
        }}
        onError={() => setState('failed')}
      />
    </>
  )
  return (
    <View style={size}>
      {isIOS ? (
        <ZoomablePage {...size} isActive={isActive} smallest={0.6} onZoom={onZoom}>
          {picture}
        </ZoomablePage>
      ) : (
        picture
      )}
      {state === 'loading' && <DelayedSpinner color={SPINNER} />}
      {state === 'failed' && (
        <View style={styles.centre}>
          <PillButton
            title={FitStr('加载失败，请重试')}
            buttonStyle={styles.retry}
            onPress={() => {
              setState('loading')
              setAttempt(attempt + 1)
            }}
          />
        </View>
      )}
    </View>
  )
}

const SPINNER = '#EEE'

const styles = StyleSheet.create({
  centre: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  retry: { borderWidth: 0, backgroundColor: alpha(Palette.night, 0.7) },
})
