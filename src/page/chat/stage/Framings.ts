import type { CameraFraming, DriftingCamera } from '../../../components/camera/DriftingCamera'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { storage } from '../../../native/storage'
import { storedJson } from '../../../native/storedJson'
import type { ChatVideoScale, Orientation } from '../clips/ChatVideoScale'
import type { RoleId } from '../frames'
import type { RoleCamera } from './RoleCamera'

interface FramingsHost {
  readonly role: RoleCamera
  readonly cg: DriftingCamera
  readonly videoScale: Pick<ChatVideoScale, 'loadRoleGesture' | 'saveRoleGesture'>
}

/** Whose picture, and which way up. */
interface View {
  role: RoleId
  orientation: Orientation
}

const cgKey = ({ role, orientation }: View) =>
  `chat_cg_gesture_${role}${orientation === 'landscape' ? '_land' : ''}`

const loadCg = async (view: View): Promise<Partial<CameraFraming>> => (await storedJson(cgKey(view))) ?? {}

/** Each role is found framed as the user left it, upright and lying. */
export class Framings {
  readonly #host: FramingsHost
  readonly #loading = new Latest()
  /** None until its own framing is there: defaults mustn't take the place of what is stored. */
  #view?: View

  constructor(host: FramingsHost) {
    this.#host = host
  }

  turnTo(role: RoleId, orientation: Orientation) {
    this.save()
    this.#view = undefined
    this.#host.role.frame()
    this.#host.cg.frame()
    if (!role) return this.#loading.cancel()
    const view = { role, orientation }
    const read = () => Promise.all([this.#host.videoScale.loadRoleGesture(role, orientation), loadCg(view)])
    const loaded = this.#loading.run(read, ([ofRole, ofCg]) => {
      this.#host.role.frame(ofRole ?? {})
      this.#host.cg.frame(ofCg)
      this.#view = view
    })
    background(loaded, 'load a framing')
  }

  save = () => {
    const view = this.#view
    if (!view) return
    const { pinchScale, panX, panY } = this.#host.role.framing
    const saved = [
      this.#host.videoScale.saveRoleGesture(view.role, pinchScale, panX, panY, view.orientation),
      storage.setItem(cgKey(view), JSON.stringify(this.#host.cg.framing)),
    ]
    background(Promise.all(saved), 'save a framing')
  }

  end = () => {
    this.save()
    this.#loading.cancel()
  }
}
