import type { CameraFraming, DriftingCamera } from '../../../components/camera/DriftingCamera'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { storage } from '../../../native/files/storage'
import { storedJson } from '../../../native/files/storedJson'
import type { ChatVideoScale, Orientation, RoleGesture } from '../clips/ChatVideoScale'
import type { RoleCamera } from './RoleCamera'

interface FramingsHost {
  readonly role: RoleCamera
  readonly cg: DriftingCamera
  readonly videoScale: Pick<ChatVideoScale, 'loadRoleGesture' | 'saveRoleGesture'>
}

/** A role in one orientation of the screen. */
interface View {
  role: Id
  orientation: Orientation
}

const cgKey = ({ role, orientation }: View) =>
  `chat_cg_gesture_${role}${orientation === 'landscape' ? '_land' : ''}` as const

const loadCg = async (view: View): Promise<Partial<CameraFraming>> => (await storedJson(cgKey(view))) ?? {}

/** Stores how the user has framed each role, separately for portrait and landscape. */
export class Framings {
  readonly #host: FramingsHost
  readonly #loading = new LatestTask()
  /** Undefined until the framing is loaded: defaults must not overwrite what is stored. */
  #view?: View
  /** Framing of the role before the touch interaction began. */
  #before?: View & { framing: RoleGesture }

  constructor(host: FramingsHost) {
    this.#host = host
  }

  turnTo(role: Id, orientation: Orientation) {
    this.save()
    this.#view = undefined
    this.#host.role.frame()
    this.#host.cg.frame()
    if (role) this.#load({ role, orientation })
    else this.#loading.cancel()
  }

  /** Called when the touch interaction begins: changes by two fingers are temporary from now on. */
  interactionStarted() {
    if (this.#view) this.#before = { ...this.#view, framing: this.#host.role.framing }
  }

  /** Restores the framing from before. `staysAsIs` keeps the current one, unless the phone was turned. */
  interactionEnded(staysAsIs: boolean) {
    const before = this.#before
    const isSame = this.#isSeen(before)
    this.#before = undefined
    if (!before) return
    if (!isSame && this.#view) this.#load(this.#view)
    else if (staysAsIs) this.save()
    else this.#host.role.place(before.framing)
  }

  #isSeen = (view?: View) =>
    view?.orientation === this.#view?.orientation && sameId(view?.role, this.#view?.role)

  #load(view: View) {
    const { role, orientation } = view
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
    if (!view || (this.#before && !this.#isSeen(this.#before))) return
    const { pinchScale, panX, panY } = this.#before?.framing ?? this.#host.role.framing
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
