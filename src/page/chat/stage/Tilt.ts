import { reaction } from 'mobx'
import { Animated, Easing } from 'react-native'
import { clamp } from '../../../core/clamp'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { isAndroid } from '../../../native/platform'
import { type Tilt as Sample, tiltSensor } from '../../../native/tilt'
import type { RoleCamera } from './RoleCamera'
import { backgroundZoom, type SceneRoom, TILT_ROOM } from './roleFrame'
import type { SceneCameras } from './SceneCameras'

const log = createLog('Tilt')

/** Milliseconds between two readings of the sensor. */
const PERIOD = 60
/** Angle beyond which the scene doesn't move any farther. */
const FULL_TILT = 1.2
const RETURN = 120
/** Smaller movements in points are ignored: a hand is never quite still. */
const STILL = 0.25

/**
 * Sensors differ in noise and direction. `yielding` is the weight of a new reading, `x` and `y` how far the scene
 * moves, `duration` the milliseconds it takes.
 */
const FEEL = isAndroid
  ? { yielding: 0.15, x: 0.13, y: 0.52, duration: 150 }
  : { yielding: 0.4, x: 0.234, y: -0.468, duration: 90 }

interface Angles {
  roll: number
  pitch: number
}

/** Offset of the background caused by the tilt. */
export class Tilt {
  readonly #cameras: SceneCameras
  /** Where the background lies because of the tilt. */
  readonly x = new Animated.Value(0)
  readonly y = new Animated.Value(0)
  #target = { x: 0, y: 0 }
  #following = new Scope()

  constructor(cameras: SceneCameras) {
    this.#cameras = cameras
  }

  start() {
    const life = new Scope()
    life.own(() => this.#stop())
    life.own(
      reaction(
        () => this.#cameras.canTilt,
        canTilt => (canTilt ? this.#follow() : this.#stop()),
        { fireImmediately: true },
      ),
    )
    return life.end
  }

  #follow() {
    const following = new Scope()
    this.#following = following
    /** The first reading; its pitch counts as level. */
    let first: Angles | undefined
    const smooth = { roll: 0, pitch: 0 }
    const sample = async () => {
      const angles = anglesOf(await tiltSensor.getCurrentDeviceTilt())
      if (following.isEnded) return
      if (!first) {
        first = angles
        smooth.roll = angles.roll
      }
      smooth.roll += (angles.roll - smooth.roll) * FEEL.yielding
      smooth.pitch += (angles.pitch - first.pitch - smooth.pitch) * FEEL.yielding
      this.#moveTo(tiltOffset(this.#cameras.room, this.#cameras.role, smooth), FEEL.duration)
    }
    let hasFailed = false
    const skip = (error: unknown) => {
      // Logged once: there are some fifteen readings a second.
      if (!hasFailed) log.warn('the tilt cannot be read', { error })
      hasFailed = true
    }
    const begin = async () => {
      await tiltSensor
        .startDeviceTiltTracking()
        .catch(error => log.warn('the sensor did not start', { error }))
      following.own(() =>
        tiltSensor.stopDeviceTiltTracking().catch(error => log.warn('the sensor did not stop', { error })),
      )
      following.every(PERIOD, () => void sample().catch(skip))
    }
    void begin()
  }

  #stop() {
    this.#following.end()
    this.#moveTo({ x: 0, y: 0 }, RETURN)
  }

  #moveTo(target: { x: number; y: number }, duration: number) {
    const { x, y } = target
    if (Math.hypot(x - this.#target.x, y - this.#target.y) < STILL) return
    this.#target = target
    const easing = Easing.linear
    Animated.timing(this.x, { toValue: x, duration, easing, useNativeDriver: true }).start()
    Animated.timing(this.y, { toValue: y, duration, easing, useNativeDriver: true }).start()
  }
}

/** Returns how far a tilt moves the background. It always covers the whole screen. */
export function tiltOffset(
  room: SceneRoom,
  { zoom, backgroundPlace }: Pick<RoleCamera, 'zoom' | 'backgroundPlace'>,
  { roll, pitch }: Angles,
  feel = FEEL,
) {
  const side = room.longSide * backgroundZoom(room, zoom) * TILT_ROOM
  const along = (part: number, free: number, place: number) => clamp(part * free, -free - place, free - place)
  const partOf = (angle: number) => clamp(angle / FULL_TILT, -1, 1)
  return {
    x: along(-partOf(roll) * feel.x, (side - room.width) / 2, backgroundPlace.x),
    y: along(partOf(pitch) * feel.y, (side - room.height) / 2, backgroundPlace.y),
  }
}

const anglesOf = ({ roll, pitch, rawRoll, rawPitch }: Sample): Angles =>
  isAndroid && Number.isFinite(rawRoll) && Number.isFinite(rawPitch)
    ? { roll: rawRoll!, pitch: rawPitch! }
    : { roll, pitch }
