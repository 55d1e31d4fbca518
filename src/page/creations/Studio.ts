import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../core/background'
import { type Id, sameId } from '../../core/ids'
import { LatestTask } from '../../core/LatestTask'
import { createLog } from '../../core/log'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { fileAddress } from '../../native/files/fileAddress'
import { files } from '../../native/files/files'
import { photoPicker } from '../../native/pictures/photoPicker'
import { Router } from '../../navigation/Router'
import { UserCenter } from '../../services/account/UserCenter'
import { CHAT_PHOTO_OPTIONS, MAX_CHAT_PHOTO_BYTES, SMALLEST_SIDE } from '../../services/chat/chatPhotoMessage'
import { Checkout, type Order } from '../../services/diamonds/Checkout'
import { PAID_ITEMS, type PaidItem } from '../../services/diamonds/paidItems'
import { LoadingManager } from '../../services/LoadingManager'
import { openSettingAlert } from '../../services/PermissionManager'
import { Poller } from '../../services/Poller'
import { RecentWrite } from '../../services/RecentWrite'
import { ApiClient } from '../../services/requests/ApiClient'
import { isRefusal, NoAnswer } from '../../services/requests/ApiResponse'
import { checkOutcome } from '../../services/requests/checkOutcome'
import { ResponseCode } from '../../services/requests/ResponseCode'
import { verifyOnFailure } from '../../services/requests/verifyOnFailure'
import { fetchTasksInProgress } from '../../services/roles/fetchTasksInProgress'
import { toast, toastError } from '../../services/Toast'
import { UploadService } from '../../services/uploads/UploadService'
import { reuseSignedUrls } from '../../services/values/signedUrls'
import type { ChatVM } from '../chat/ChatVM'
import type { Creations } from './Creations'

const log = createLog('Studio')

/** Generation takes minutes. */
const POLL_INTERVAL = 30 * SECOND
/** After three failed requests the interval doubles, up to five times: mostly nothing is being generated. */
const afterFailures = (failures: number) => POLL_INTERVAL * 2 ** Math.min(5, Math.max(0, failures - 2))

/** A portrait of the user, for pictures and films in which they appear. */
export interface UserPhoto {
  photoId: Id
  photoUrl: string
  /** 1 or undefined for portraits. */
  photoType?: number
}

interface PhotoList {
  list?: UserPhoto[]
  records?: UserPhoto[]
}

/** What all creations share: the user's portraits, orders, and the status of generation. */
export class Studio {
  readonly #chat
  readonly #owner: Creations
  readonly #loading = new LoadingManager()
  /** As long as nothing is known to be generated, all requests so far have failed: others end the polling. */
  readonly #poller = new Poller({
    every: asked =>
      this.selfieGenerating || this.shortDramaGenerating ? POLL_INTERVAL : afterFailures(asked),
  })
  readonly #checkout = new Checkout(this.#loading)
  readonly #listing = new LatestTask()
  readonly #ordered = new RecentWrite()
  /** The server is generating a selfie or group photo for the current role. */
  selfieGenerating = false
  shortDramaGenerating = false
  userPhotos: UserPhoto[] = []
  selectedUserPhotoId: Id = ''

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'prompts' | 'roles'>, owner: Creations) {
    this.#chat = chat
    this.#owner = owner
    makeAutoObservable(this, {}, { autoBind: true })
  }

  // Status of generation

  /** Asks for the status, and polls as long as something is being generated for the current role. */
  async querySelfieGenerateStatus(): Promise<void> {
    await this.#poller
      .poll('status', this.#ask)
      .catch(error => log.warn('no word of what is being made', { error }))
  }

  /** Resolves with true once nothing is being generated. */
  #ask = async (signal: AbortSignal): Promise<boolean> => {
    const { currentRoleId, isLoggedIn } = this.#chat.model
    if (!currentRoleId || !isLoggedIn) return true
    const { selfieGenerating, shortDramaGenerating } = await fetchTasksInProgress(currentRoleId, signal)
    const [selfie, drama] = [isSet(selfieGenerating), isSet(shortDramaGenerating)]
    if (this.#ordered.rejectsAsStale(() => !selfie && !drama, this.querySelfieGenerateStatus)) return false
    const isReady = (this.selfieGenerating && !selfie) || (this.shortDramaGenerating && !drama)
    if (isReady) background(this.#chat.prompts.fetchMomentUnreadCount(), 'count the moments')
    runInAction(() => this.#setBusy(selfie, drama))
    return !selfie && !drama
  }

  #setBusy(selfie: boolean, drama: boolean) {
    this.selfieGenerating = selfie
    this.shortDramaGenerating = drama
  }

  roleChanged() {
    this.#setBusy(false, false)
    background(this.querySelfieGenerateStatus(), 'ask what is being made')
  }

  // Portraits

  async listUserPhotos(): Promise<UserPhoto[]> {
    const { data } = await ApiClient.query<UserPhoto[] | PhotoList>('/api/user/listUserPhotos', {
      params_encrypt: true,
    })
    const photos = Array.isArray(data) ? data : (data?.list ?? data?.records ?? [])
    return photos.filter(photo => photo?.photoUrl && (photo.photoType ?? 1) === 1)
  }

  /** Replaces the portraits. Selects `wanted` if it is among them, else the first. */
  updateUserPhotos(photos: UserPhoto[], wanted: Id = this.selectedUserPhotoId) {
    this.userPhotos = reuseSignedUrls(photos, this.userPhotos)
    this.selectedUserPhotoId =
      (photos.find(({ photoId }) => sameId(photoId, wanted)) ?? photos[0])?.photoId ?? ''
  }

  selectUserPhoto(photoId: Id) {
    this.selectedUserPhotoId = photoId
  }

  /** Loads the portraits under a blocking spinner; resolves with false after a failure. */
  loadUserPhotos(): Promise<boolean> {
    return this.#work(() => this.refreshUserPhotos())
  }

  /** Ignores an answer that arrives after a change of accounts, or after a newer request. */
  async refreshUserPhotos(
    list: () => Promise<UserPhoto[]> = this.listUserPhotos,
    choose: (photos: UserPhoto[]) => Id | undefined = () => undefined,
  ) {
    await this.#listing.run(
      list,
      photos => this.updateUserPhotos(photos, choose(photos)),
      UserCenter.sameUserCheck(),
    )
  }

  /** Adds a portrait from the phone's photos; resolves with whether one was added. */
  async onAddUserPhoto(): Promise<boolean> {
    const isSameUser = UserCenter.sameUserCheck()
    const path = await pickPortrait().catch(toastError)
    if (!path) return false
    return this.#work(async () => {
      // Portraits on the screen may be missing after a failure, and would count as new.
      const before = await this.listUserPhotos()
      const objectKey = await UploadService.storeFile(path, { randomId: UserCenter.userId() })
      if (!objectKey) throw new Error(t('chat.text.photo_upload_failed'))
      // Somebody else may have signed in during a slow upload.
      if (!isSameUser()) return
      const isNew = (photo: UserPhoto) => !before.some(({ photoId }) => sameId(photoId, photo.photoId))
      const params = { objectKey, photoType: 1, params_encrypt: true }
      const saved = await ApiClient.mutate<{ photoId?: Id }>('/api/user/saveUserPhoto', params).catch(
        async error => {
          // Without a response the portrait may have been saved: a retry would save it twice.
          const isSaved = async () => (await this.listUserPhotos()).some(isNew)
          if (!(error instanceof NoAnswer && (await checkOutcome(error, isSaved)))) throw error
        },
      )
      const photoId = saved?.data?.photoId
      const listWithNew = async () => {
        if (!photoId) return this.listUserPhotos()
        const photos = await this.listUserPhotos().catch(() => before)
        const isListed = photos.some(photo => sameId(photo.photoId, photoId))
        return isListed ? photos : [...photos, { photoId, photoUrl: fileAddress(path) }]
      }
      await this.refreshUserPhotos(listWithNew, photos => photoId ?? photos.find(isNew)?.photoId)
    })
  }

  async onDeleteUserPhoto(photoId: Id): Promise<void> {
    await this.#work(async () => {
      const params = { photoId, params_encrypt: true }
      const isOther = (photo: UserPhoto) => !sameId(photo.photoId, photoId)
      await verifyOnFailure(ApiClient.mutate('/api/user/deleteUserPhoto', params), async () =>
        (await this.listUserPhotos()).every(isOther),
      )
      // The server may still list it.
      await this.refreshUserPhotos(async () => this.userPhotos.filter(isOther))
      toast(t('roleMoment.toast.delete_success'))
    })
  }

  // Orders

  /**
   * Orders a selfie of the role or, with a portrait, a group photo. Shows the reason of a failure and resolves with
   * false.
   */
  async reqSelfie(prices: Pick<Order, 'price' | 'confirmPrice'>, photoId?: Id): Promise<boolean> {
    const { model, device } = this.#chat
    const role = model.currentRole
    const deviceSn = device.toySn
    if (!role || !deviceSn) {
      toast(t('chat.toast.select_role_device_first'))
      return false
    }
    const together = photoId ? { photoId, generateType: 2 } : {}
    const order = { roleId: String(role.roleId), deviceSn, ...together }
    const { roleId } = role
    return this.order(photoId ? PAID_ITEMS.pictureTogether(roleId, photoId) : PAID_ITEMS.selfie(roleId), {
      ...prices,
      send: () => ApiClient.mutate('/api/badge/role/selfie', order),
      onInsufficientDiamonds: () => Router.gotoPage('MyDiamondPage', { fromPage: 'ChatPage' }),
    })
  }

  /** Resolves with whether the server has accepted the order. */
  async order(paidItem: PaidItem, order: Order): Promise<boolean> {
    const { model, roles } = this.#chat
    const { prices, renew } = this.#owner
    const { currentRole } = model
    const isOrdered = await this.#checkout.purchase(paidItem, {
      ...order,
      prices: { load: () => Promise.all([prices.renew(), renew()]) },
      onRefused: error => {
        if (currentRole && isRefusal(error, ResponseCode.ROLE_EXPIRED)) roles.handleRoleExpired(currentRole)
        else toastError(error)
      },
    })
    if (isOrdered) this.#ordered.confirm()
    // Also without an order: the user's other phone may have sent one.
    background(this.querySelfieGenerateStatus(), 'ask what is being made')
    return isOrdered
  }

  /** Runs work under a blocking spinner; resolves with whether it succeeded. */
  async #work(work: () => Promise<void>): Promise<boolean> {
    try {
      await this.#loading.showWhile(work)
      return true
    } catch (error) {
      toastError(error)
      return false
    }
  }

  end() {
    this.#poller.end()
    this.#listing.cancel()
    this.#ordered.end()
    this.#checkout.end()
  }
}

/** Servers send the flag as a boolean, a number or a text. */
const isSet = (flag: unknown) => ['true', '1'].includes(String(flag).toLowerCase())

/** Returns undefined if the user cancelled, or was shown why the picture can't be used. */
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
