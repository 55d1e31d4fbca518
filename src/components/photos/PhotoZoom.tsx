import { useRef, useState } from 'react'
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { CloseButton } from '../buttons/CloseButton'
import { type Movable, movedByFingers } from '../camera/Fingers'
import { LARGEST, Zoom } from '../media/Zoom'
import { SafeAreaOverlay } from '../safeArea/SafeAreaOverlay'
import { WWImage } from '../WWImage'
import { SavePhotoButton } from './SavePhotoButton'

/** Points that a finger may move during a tap. */
const TAP_SLACK = 8
const PULLS_AWAY = 80
const BACK_TAKES = 180

/** Gestures of the zoom view: pinch zooms, a tap or a swipe down closes it. */
class HeldPhoto implements Movable {
  readonly #leave: () => void
  #isZoomed = false
  readonly #zoom = new Zoom(1, isZoomed => {
    this.#isZoomed = isZoomed
  })
  readonly #shown = new Animated.Value(0)
  #pulled = 0
  readonly transform = [{ translateY: this.#shown }, ...this.#zoom.transform]

  constructor(leave: () => void) {
    this.#leave = leave
  }

  /** Called when the window changes its size. */
  fit(width: number, height: number) {
    this.#zoom.reset(width, height)
  }

  hold() {
    this.#pull(0)
    this.#zoom.hold()
  }

  follow(movement: Parameters<Movable['follow']>[0]) {
    if (this.#isZoomed || movement.isPinch) this.#zoom.follow(movement)
    else this.#pull(Math.max(0, movement.dy))
  }

  #pull(distance: number) {
    this.#pulled = distance
    this.#shown.setValue(distance)
  }

  letGo(speed: Parameters<Movable['letGo']>[0]) {
    if (this.#pulled > PULLS_AWAY) return this.#leave()
    Animated.timing(this.#shown, { toValue: 0, duration: BACK_TAKES, useNativeDriver: true }).start()
    this.#zoom.letGo(speed)
  }

  tapped = () => this.#leave()
}

/** Shows an unlocked photo in full screen. */
export function PhotoZoom({ uri, onSave, onClose }: { uri: string; onSave(): void; onClose(): void }) {
  const modal = useRef<BaseModalHandle>(null)
  const { width, height } = useWindowDimensions()
  const close = () => modal.current?.hide(onClose)
  const closing = useRef(close)
  closing.current = close
  const [{ photo, touches }] = useState(() => {
    const photo = new HeldPhoto(() => closing.current())
    return { photo, touches: movedByFingers(photo, TAP_SLACK) }
  })
  return (
    <BaseModal ref={modal} backdropColor={Palette.dark} onBackPress={close}>
      <View
        testID="PhotoZoom"
        style={StyleSheet.absoluteFill}
        onLayout={() => photo.fit(width, height)}
        {...touches}
      >
        <Animated.View style={[styles.photo, { transform: photo.transform }]}>
          <WWImage
            showAILogo
            transparentBackground
            source={{ uri }}
            resizeMode="contain"
            // Android decodes a picture only for the size of its view: without this it is blurred when zoomed.
            resizeMultiplier={LARGEST}
            style={{ width, height }}
          />
        </Animated.View>
      </View>
      <SafeAreaOverlay includeAndroidInsets>
        <CloseButton testID="zoom-close" style={styles.close} crossStyle={styles.cross} onPress={close} />
        <SavePhotoButton style={styles.save} onPress={onSave} />
      </SafeAreaOverlay>
    </BaseModal>
  )
}

const BUTTON = 'rgba(72, 66, 96, 0.72)'

const styles = responsiveStyles(() => ({
  photo: { flex: 1 },
  close: {
    position: 'absolute',
    top: W(20),
    right: W(32),
    width: W(60),
    height: W(60),
    borderRadius: W(30),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: BUTTON,
  },
  cross: { width: W(32), height: W(32), tintColor: Palette.text },
  save: { position: 'absolute', right: W(32), bottom: W(32), backgroundColor: BUTTON },
}))
