import { useLayoutEffect, useState } from 'react'
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native'
import { movedByFingers } from '../../../components/camera/Fingers'
import { t } from '../../../i18n/KeyedI18n'
import { SCREEN_HEIGHT } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import type { CostumePreviewVM } from './CostumePreviewVM'
import { Figure } from './Figure'

/** The cut-out in front of a sample scene; the user can drag and pinch it. */
export const FigureInScene = observer(function FigureInScene({ vm }: { vm: CostumePreviewVM }) {
  const { isReady, backgroundImageUrl, tryOn } = vm
  const { width, height } = useWindowDimensions()
  const canvas = Math.max(SCREEN_HEIGHT, width, height)
  /** Width divided by height of the cut-out. */
  const [shape, setShape] = useState(1)
  const [{ figure, fingers }] = useState(() => {
    const figure = new Figure(() => vm.mayMove)
    return { figure, fingers: movedByFingers(figure, 0) }
  })
  useLayoutEffect(() => figure.fit({ width, height }, canvas), [figure, width, height, canvas])
  const box =
    shape >= 1 ? { width: canvas, height: canvas / shape } : { width: canvas * shape, height: canvas }
  const isLandscape = width > height
  return (
    <View style={[StyleSheet.absoluteFill, !isReady && styles.hidden]}>
      {!!backgroundImageUrl && (
        <Animated.Image
          accessibilityIgnoresInvertColors
          source={{ uri: backgroundImageUrl }}
          style={[
            styles.scene,
            { left: (width - canvas) / 2, top: (height - canvas) / 2, width: canvas, height: canvas },
            { transform: figure.transforms.scene },
          ]}
        />
      )}
      <Animated.View
        style={[styles.holder, isLandscape && styles.landscape, { transform: figure.transforms.figure }]}
      >
        <Animated.Image
          accessibilityIgnoresInvertColors
          key={tryOn.result.transparentImageUrl}
          testID="preview-figure"
          accessibilityLabel={t('costumeCreate.title.preview_outfit')}
          source={{ uri: tryOn.result.transparentImageUrl }}
          resizeMode="contain"
          style={box}
          onLoad={({ nativeEvent: { source } }) => {
            if (source.width > 0 && source.height > 0) setShape(source.width / source.height)
            vm.onResultImageLoad()
          }}
          onError={tryOn.fail}
        />
      </Animated.View>
      {isReady && <View testID="preview-touch" style={StyleSheet.absoluteFill} {...fingers} />}
    </View>
  )
})

const styles = StyleSheet.create({
  hidden: { opacity: 0 },
  scene: { position: 'absolute', pointerEvents: 'none' },
  holder: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'flex-end',
    pointerEvents: 'none',
  },
  landscape: { justifyContent: 'flex-start' },
})
