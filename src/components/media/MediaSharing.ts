import { t } from '../../i18n/KeyedI18n'
import { isRemote } from '../../native/files/fileAddress'
import { gallery } from '../../native/pictures/gallery'
import type { SharePayload } from '../../native/sharing/systemShare'
import { PermissionManager } from '../../services/PermissionManager'
import { FileUtil } from '../../services/saved/FileUtil'
import { buildMediaShareUrl } from '../../services/sharing/mediaShareLink'
import { QQShare, SystemShare, WechatShare } from '../../services/sharing/shareApps'
import { toast, toastError } from '../../services/Toast'
import { LoadingManager } from '../LoadingManager'
import { ensureCachedPreviewVideoFile } from '../segments/PreviewVideoCache'
import { type MediaItem, sourceOf } from './MediaItem'
import type { ShareAction } from './ShareActionSheet'

type Channel = Exclude<ShareAction, 'redo' | 'delete'>
/** Whose words people read: the viewer's or the player's. */
type Place = 'mediaPreview' | 'shortDramaPlayer'

/** Gives a picture or film away: to another app, or to the phone's album. One at a time. */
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

  /** Tells people how it went. */
  async share(channel: Channel, item: MediaItem): Promise<void> {
    if (this.#isBusy) return
    this.#isBusy = true
    const tell = (error: unknown) => toastError(error, t(`${this.#place}.toast.operation_failed`))
    try {
      if (channel === 'save') {
        // The question needs the user's finger: nothing may cover it. A refusal has been explained.
        if (!(await PermissionManager.checkMediaSavePermission())) return
        this.#loading.show()
        await save(item)
      } else {
        const hand = await prepare(channel, item, this.#place)
        // From here on people are in the other app. Whoever comes back by themselves leaves it without an answer.
        hand().catch(tell)
      }
    } catch (error) {
      tell(error)
    } finally {
      this.#loading.hide()
      this.#isBusy = false
    }
  }

  /** Its screen has gone. */
  end = () => this.#loading.hide()
}

async function save(item: MediaItem) {
  const source = sourceOf(item)
  if (item.supportType === 'video')
    return FileUtil.saveToPhotoLibrary(await ensureCachedPreviewVideoFile(source))
  const saved = isRemote(source) ? gallery.saveCachedImage(source) : gallery.saveImage(source)
  await saved.then(
    () => toast(t('identitySelect.toast.save_success')),
    () => toast(t('roleCreate.alert.save_failed')),
  )
}

/** Gives what opens the other app's sheet; what stands in the way is told by the error. */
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

/** Other apps get a link, the system's own sheet a film's file. */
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
