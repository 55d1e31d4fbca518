import { useState } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { alpha, Palette } from '../../look/Palette'
import { fileAddress } from '../../native/files/fileAddress'
import type { Rectangle } from '../../native/pictures/cutPicture'
import type { PictureFile } from '../../native/pictures/jpegCopy'
import { movedByFingers } from '../camera/Fingers'
import type { Corner, Cropping, CropShape } from './Cropping'

interface CropViewProps {
  cropping: Cropping
  picture: PictureFile
  shape: CropShape
  accessibilityLabel: string
}

const CORNERS: Corner[] = [
  { x: -1, y: -1 },
  { x: 1, y: -1 },
  { x: -1, y: 1 },
  { x: 1, y: 1 },
]

/** A picture under a crop frame. The corners of a `free` frame can be dragged. */
export const CropView = observer(function CropView(props: CropViewProps) {
  const { cropping, picture, shape, accessibilityLabel } = props
  const [fingers] = useState(() => movedByFingers(cropping.moving(), 0))
  const [corners] = useState(() => CORNERS.map(corner => movedByFingers(cropping.pulling(corner), 0)))
  const { frame, placed } = cropping
  const { x: left, y: top, zoom } = placed
  const isRound = shape === 'round'
  return (
    <View style={StyleSheet.absoluteFill}>
      <View
        testID="crop-picture"
        role="img"
        accessibilityLabel={accessibilityLabel}
        style={styles.ground}
        {...fingers}
      >
        <Image
          accessibilityIgnoresInvertColors
          source={{ uri: fileAddress(picture.path) }}
          style={[styles.picture, { left, top, width: picture.width * zoom, height: picture.height * zoom }]}
        />
        <View style={[styles.shade, around(frame, SHADE, isRound)]} />
        <View style={[styles.edge, around(frame, 1, isRound)]} />
      </View>
      {shape === 'free' &&
        CORNERS.map((corner, index) => (
          <View
            key={index}
            testID={`crop-corner-${index}`}
            style={[styles.corner, placeOf(corner, frame)]}
            {...corners[index]}
          >
            <View style={[styles.mark, sidesOf(corner)]} />
          </View>
        ))}
    </View>
  )
})

/** Border width in points, wider than any screen: the frame's border is what darkens its surroundings. */
const SHADE = 2000

const around = ({ x, y, width, height }: Rectangle, border: number, isRound: boolean) => ({
  left: x - border,
  top: y - border,
  width: width + 2 * border,
  height: height + 2 * border,
  borderWidth: border,
  borderRadius: isRound ? width / 2 + border : 0,
})

const placeOf = (corner: Corner, { x, y, width, height }: Rectangle) => ({
  left: (corner.x < 0 ? x : x + width) - W(44),
  top: (corner.y < 0 ? y : y + height) - W(44),
})

const sidesOf = ({ x, y }: Corner) => ({
  [x < 0 ? 'left' : 'right']: W(40),
  [y < 0 ? 'top' : 'bottom']: W(40),
  [x < 0 ? 'borderLeftWidth' : 'borderRightWidth']: W(6),
  [y < 0 ? 'borderTopWidth' : 'borderBottomWidth']: W(6),
})

const styles = responsiveStyles(() => ({
  ground: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  picture: { position: 'absolute', pointerEvents: 'none' },
  shade: { position: 'absolute', borderColor: alpha(Palette.dark, 0.62), pointerEvents: 'none' },
  edge: { position: 'absolute', borderColor: Palette.light, pointerEvents: 'none' },
  corner: { position: 'absolute', width: W(88), height: W(88) },
  mark: { position: 'absolute', width: W(40), height: W(40), borderColor: Palette.light },
}))
