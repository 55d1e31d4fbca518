import { makeAutoObservable, runInAction } from 'mobx'
import { type Order, Till } from '../../components/diamonds/Till'
import { THINGS, type Thing } from '../../components/diamonds/things'
import { LoadingManager } from '../../components/LoadingManager'
import { background } from '../../core/background'
import { type Id, sameId } from '../../core/ids'
import { createLog } from '../../core/log'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { files } from '../../native/files/files'
import { photoPicker } from '../../native/pictures/photoPicker'
import { Router } from '../../navigation/Router'
import { UserCenter } from '../../services/account/UserCenter'
import { CHAT_PHOTO_OPTIONS, MAX_CHAT_PHOTO_BYTES, SMALLEST_SIDE } from '../../services/chat/chatPhotoMessage'
import { openSettingAlert } from '../../services/PermissionManager'
import { ApiClient } from '../../services/requests/ApiClient'
import { isRefusal } from '../../services/requests/ApiResponse'
import { ResponseCode } from '../../services/requests/ResponseCode'
import { askWhatIsMade } from '../../services/roles/askWhatIsMade'
import { toast, toastError } from '../../services/Toast'
import { UploadService } from '../../services/uploads/UploadService'
import { Watch } from '../../services/Watch'
import type { CreationsHost } from './CreationsHost'

const log = createLog('Studio')

/** Pictures and films take minutes. */
const LOOKS_AGAIN = 30 * SECOND

/** A portrait of the user, for pictures and films that they appear in. */
export interface UserPhoto {
  photoId: Id
  photoUrl: string
  /** 1, or nothing, for portraits. */
  photoType?: number
}

interface PhotoList {
  list?: UserPhoto[]
  records?: UserPhoto[]
}

/** What every picture of a role needs: the user's portraits, the order, and word of how far it is. */
export class Studio {
  readonly #chat: CreationsHost
  readonly #loading = new LoadingManager()
  readonly #watch = new Watch({ every: LOOKS_AGAIN })
  readonly #till = new Till(this.#loading)
  /** The server is at it. */
  selfieGenerating = false
  shortDramaGenerating = false
  userPhotos: UserPhoto[] = []
  selectedUserPhotoId: Id = ''

  constructor(chat: CreationsHost) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  // What is being made

  /** Asks once, and goes on asking as long as something is being made for the active role. */
  async querySelfieGenerateStatus(): Promise<void> {
    await this.#watch
      .follow('status', this.#ask)
      .catch(error => log.warn('no word of what is being made', { error }))
  }

  /** Resolves with whether nothing is being made. */
  #ask = async (signal: AbortSignal): Promise<boolean> => {
    const { currentRoleId, isLoggedIn } = this.#chat.model
    if (!currentRoleId || !isLoggedIn) return true
    const { selfieGenerating, shortDramaGenerating } = await askWhatIsMade(currentRoleId, signal)
    const [selfie, drama] = [isSet(selfieGenerating), isSet(shortDramaGenerating)]
    const isReady = (this.selfieGenerating && !selfie) || (this.shortDramaGenerating && !drama)
    if (isReady) background(this.#chat.prompts.fetchMomentUnreadCount(), 'count the moments')
    runInAction(() => this.#setBusy(selfie, drama))
    return !selfie && !drama
  }

  #setBusy(selfie: boolean, drama: boolean) {
    this.selfieGenerating = selfie
    this.shortDramaGenerating = drama
  }

  /** Another role is active, or nobody is signed in any more. */
  roleChanged() {
    this.#setBusy(false, false)
    background(this.querySelfieGenerateStatus(), 'ask what is being made')
  }

  // The user's portraits

  async listUserPhotos(): Promise<UserPhoto[]> {
    const { data } = await ApiClient.doPostRequest<UserPhoto[] | PhotoList>('/api/user/listUserPhotos', {
      params_encrypt: true,
    })
    const photos = Array.isArray(data) ? data : (data?.list ?? data?.records ?? [])
    return photos.filter(photo => photo?.photoUrl && (photo.photoType ?? 1) === 1)
  }

  /** Without a wish the one that is chosen stays, if it is still there. */
  updateUserPhotos(photos: UserPhoto[], wanted: Id = this.selectedUserPhotoId) {
    this.userPhotos = photos
    this.selectedUserPhotoId =
      (photos.find(({ photoId }) => sameId(photoId, wanted)) ?? photos[0])?.photoId ?? ''
  }

  selectUserPhoto(photoId: Id) {
    this.selectedUserPhotoId = photoId
  }

  /** Loads them under a spinner; false when they couldn't be had. */
  loadUserPhotos(): Promise<boolean> {
    return this.#work(() => this.#refreshUserPhotos())
  }

  /** Portraits that come after their owner has signed out are dropped. */
  async #refreshUserPhotos(choose: (photos: UserPhoto[]) => Id | undefined = () => undefined) {
    const token = UserCenter.authToken()
    const photos = await this.listUserPhotos()
    if (UserCenter.authToken() === token) this.updateUserPhotos(photos, choose(photos))
  }

  /** From the phone's library; true when there is one more. */
  async onAddUserPhoto(): Promise<boolean> {
    const path = await pickPortrait().catch(toastError)
    if (!path) return false
    return this.#work(async () => {
      const before = this.userPhotos
      const objectKey = await UploadService.storeFile(path, { randomId: UserCenter.userId() })
      if (!objectKey) throw new Error(t('chat.text.photo_upload_failed'))
      const { data } = await ApiClient.doPostRequest<{ photoId?: Id }>('/api/user/saveUserPhoto', {
        objectKey,
        photoType: 1,
        params_encrypt: true,
      })
      const isNew = (photo: UserPhoto) => !before.some(({ photoId }) => sameId(photoId, photo.photoId))
      await this.#refreshUserPhotos(photos => data?.photoId ?? photos.find(isNew)?.photoId)
    })
  }

  async onDeleteUserPhoto(photoId: Id): Promise<void> {
    await this.#work(async () => {
      await ApiClient.doPostRequest('/api/user/deleteUserPhoto', { photoId, params_encrypt: true })
      await this.#refreshUserPhotos()
      toast(t('roleMoment.toast.delete_success'))
    })
  }

  // The order

  /** A selfie of the role, or with a portrait a picture together. Whoever is told why it failed gets false. */
  async reqSelfie(price: number, photoId?: Id): Promise<boolean> {
    const { model, connection } = this.#chat
    const role = model.currentRole
    const deviceSn = connection.getToySn()
    if (!role || !deviceSn) {
      toast(t('chat.toast.select_role_device_first'))
      return false
    }
    const together = photoId ? { photoId, generateType: 2 } : {}
    const order = { roleId: String(role.roleId), deviceSn, ...together }
    const { roleId } = role
    return this.order(photoId ? THINGS.pictureTogether(roleId, photoId) : THINGS.selfie(roleId), {
      price,
      send: () => ApiClient.doPostRequest('/api/badge/role/selfie', order),
      poor: () => Router.gotoPage('MyDiamondPage', { fromPage: 'ChatPage' }),
    })
  }

  /** Resolves with whether the server makes it. */
  async order(thing: Thing, order: Order): Promise<boolean> {
    const { model, roles } = this.#chat
    const { currentRole } = model
    const isOrdered = await this.#till.spend(thing, {
      ...order,
      refused: error => {
        if (currentRole && isRefusal(error, ResponseCode.ROLE_EXPIRED)) roles.handleRoleExpired(currentRole)
        else toastError(error)
      },
    })
    if (isOrdered) background(this.querySelfieGenerateStatus(), 'ask what is being made')
    return isOrdered
  }

  /** Nothing can be touched meanwhile. */
  async #work(work: () => Promise<void>): Promise<boolean> {
    try {
      await this.#loading.covering(work)
      return true
    } catch (error) {
      toastError(error)
      return false
    }
  }

  end() {
    this.#watch.end()
    this.#till.end()
  }
}

/** Servers say "yes" in several ways. */
const isSet = (flag: unknown) => ['true', '1'].includes(String(flag).toLowerCase())

/** Nothing when the user thought better of it, or has been told why the picture won't do. */
async function pickPortrait(): Promise<string | undefined> {
  const picked = await photoPicker.openLibrary('photo together', CHAT_PHOTO_OPTIONS)
  if (picked === 'refused') openSettingAlert(t('accountInfo.alert.photo_permission_required'))
  if (typeof picked === 'string') return
  if (picked.width < SMALLEST_SIDE || picked.height < SMALLEST_SIDE)
    return void toast(t('roleCreate.toast.resolution_low'))
  const file = await files.stat(picked.path)
  if (!file) throw new Error(t('chat.text.photo_upload_failed'))
  if (file.size > MAX_CHAT_PHOTO_BYTES) return void toast(t('roleCreate.toast.image_too_large'))
  return picked.path
}
