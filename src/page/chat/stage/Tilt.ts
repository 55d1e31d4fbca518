import { reaction } from 'mobx'
import { Animated, Easing } from 'react-native'
import { clamp } from '../../../core/clamp'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { isAndroid } from '../../../native/platform'
import { type Tilt as Sample, tiltSensor } from '../../../native/tilt'
import type { RoleCamera } from './RoleCamera'
import { backgroundZoom, type SceneRoom, TILT_ROOM } from './roleFrame'

const log = createLog('Tilt')

/** How often the phone is asked how it is held. */
const PERIOD = 60
/** So far tilted, the scene has moved all it can. */
const FULL_TILT = 1.2
const RETURN = 120
/** A hand is never quite still; the scene is, below so many points. */
const STILL = 0.25

/** The sensors differ in noise and direction: how much of a new sample counts, how far and how fast the scene follows. */
const FEEL = isAndroid
  ? { yielding: 0.15, x: 0.13, y: 0.52, duration: 150 }
  : { yielding: 0.4, x: 0.234, y: -0.468, duration: 90 }

/** What this part may ask of the scene's cameras. */
interface TiltHost {
  readonly room: SceneRoom
  readonly role: Pick<RoleCamera, 'zoom' | 'backgroundPlace'>
  /** The phone's tilt moves the scene now. */
  readonly canTilt: boolean
}

interface Angles {
  roll: number
  pitch: number
}

/** How far a tilt moves the background, which never leaves an edge of the screen bare. */
export function tiltOffset(
  room: SceneRoom,
  { zoom, backgroundPlace }: TiltHost['role'],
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

/** The scene looks deep: its background moves with the phone. */
export class Tilt {
  readonly #host: TiltHost
  /** Where the background lies because of the tilt. */
  readonly x = new Animated.Value(0)
  readonly y = new Animated.Value(0)
  #target = { x: 0, y: 0 }
  #following = new Scope()

  constructor(host: TiltHost) {
    this.#host = host
  }

  start() {
    const life = new Scope()
    life.own(() => this.#stop())
    life.own(
      reaction(
        () => this.#host.canTilt,
        canTilt => (canTilt ? this.#follow() : this.#stop()),
        { fireImmediately: true },
      ),
    )
    return life.end
  }

  #follow() {
    const following = new Scope()
    this.#following = following
    /** However the phone was held at first is level. */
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
      this.#moveTo(tiltOffset(this.#host.room, this.#host.role, smooth), FEEL.duration)
    }
    let hasFailed = false
    const skip = (error: unknown) => {
      // Some fifteen times a second would be too often to tell.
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
