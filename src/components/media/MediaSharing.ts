import { t } from '../../i18n/KeyedI18n'
import { isRemote } from '../../native/files/fileAddress'
import { gallery } from '../../native/pictures/gallery'
import type { SharePayload } from '../../native/sharing/systemShare'
import { LoadingManager } from '../../services/LoadingManager'
import { PermissionManager } from '../../services/PermissionManager'
import { FileUtil } from '../../services/saved/FileUtil'
import { buildMediaShareUrl } from '../../services/sharing/mediaShareLink'
import { QQShare, SystemShare, WechatShare } from '../../services/sharing/shareApps'
import { toast, toastError } from '../../services/Toast'
import { ensureCachedPreviewVideoFile } from '../segments/PreviewVideoCache'
import { type MediaItem, sourceOf } from './MediaItem'
import type { ShareAction } from './ShareActionSheet'

type Channel = Exclude<ShareAction, 'redo' | 'delete'>
/** Prefix of the text keys: viewer and player have their own messages. */
type Place = 'mediaPreview' | 'shortDramaPlayer'

/** Shares a picture or video with another app, or saves it to the phone's gallery. One at a time. */
export class MediaSharing {
  readonly #place: Place
  readonly #loading = new LoadingManager()
  #isBusy = false

  constructor(place: Place = 'mediaPreview') {
    this.#place = place
  }

  get isBusy() {
    return this.#isBusy
  }

  /** Shows the result as a toast; never rejects. */
  async share(channel: Channel, item: MediaItem): Promise<void> {
    if (this.#isBusy) return
    this.#isBusy = true
    const onError = (error: unknown) => toastError(error, t(`${this.#place}.toast.operation_failed`))
    try {
      if (channel === 'save') {
        // Before the loading overlay, which would block the permission dialog. A refusal was already explained.
        if (!(await PermissionManager.checkMediaSavePermission())) return
        this.#loading.show()
        await save(item)
      } else {
        const hand = await prepare(channel, item, this.#place)
        // Not awaited: the promise may stay pending if the user leaves the other app without sharing.
        hand().catch(onError)
      }
    } catch (error) {
      onError(error)
    } finally {
      this.#loading.hide()
      this.#isBusy = false
    }
  }

  /** Call when the screen closes. */
  end = () => this.#loading.hide()
}

async function save(item: MediaItem) {
  const source = sourceOf(item)
  if (item.supportType === 'video')
    return FileUtil.saveToPhotoLibrary(await ensureCachedPreviewVideoFile(source))
  const saved = isRemote(source) ? gallery.saveCachedImage(source) : gallery.saveImage(source)
  await saved.then(
    () => toast(t('identitySelect.toast.save_success')),
    cause => toastError(new Error(t('roleCreate.alert.save_failed'), { cause })),
  )
}

/**
 * Prepares the payload and returns the function that opens the other app. Rejects with a message for the user if that
 * isn't possible.
 */
async function prepare(
  channel: Exclude<Channel, 'save'>,
  item: MediaItem,
  place: Place,
): Promise<() => Promise<unknown>> {
  if (channel === 'system') {
    const payload = await payloadOf(item, place, true)
    return () => SystemShare.share(payload)
  }
  if (channel === 'wechatMoment' && item.supportType === 'video')
    throw new Error(t('mediaPreview.toast.sharing_videos_to_moments_is'))
  const payload = await payloadOf(item, place, false)
  if (channel === 'qqFriend') {
    await QQShare.initSDK()
    if (await QQShare.isQQAppInstalled()) return () => QQShare.shareToFriends(payload)
    throw new Error(t(`${place}.toast.qq_is_not_installed`))
  }
  await WechatShare.initSDK()
  if (!(await WechatShare.isWXAppInstalled())) throw new Error(t('common.toast.wechat_is_not_installed'))
  const { shareToFriends, shareToMoment } = WechatShare
  return () => (channel === 'wechatFriend' ? shareToFriends : shareToMoment)(payload)
}

/** Videos are shared as a file with the system's share sheet, as a link with other apps. */
async function payloadOf(item: MediaItem, place: Place, isForSystem: boolean): Promise<SharePayload> {
  const source = sourceOf(item)
  const shareUrl = isRemote(source) ? buildMediaShareUrl(source, item.objectKeyCipher) : undefined
  const logo = item.uri || undefined
  if (item.supportType === 'image') {
    const title = t('mediaPreview.title.sharing_from_sorvik')
    const photoUri = isRemote(source) ? await gallery.getCachedImageFile(source) : source
    return { title, desc: '', shareUrl, logo, photoUri }
  }
  const roleName = item.roleName?.trim()
  const title = roleName
    ? t(`${place}.text.rolename_s_circle_of_friends`, { values: { roleName } })
    : t(`${place}.text.character_s_circle_of_friends`)
  const words = { title, desc: item.momentText ?? '', logo }
  if (isForSystem) return { ...words, videoUri: await ensureCachedPreviewVideoFile(source) }
  if (!shareUrl) throw new Error(t(`${place}.text.video_link_does_not_exist`))
  return { ...words, shareUrl }
}
