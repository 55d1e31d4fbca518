import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { files } from '../../../native/files/files'
import { pickTextFile } from '../../../native/files/pickTextFile'
import { storage } from '../../../native/files/storage'
import { debugTool } from '../../../native/host/debugTool'
import { deviceIdentity } from '../../../native/host/deviceIdentity'
import { quit } from '../../../native/host/quit'
import { uuid } from '../../../native/host/uuid'
import { AlipayBridge } from '../../../native/payments/alipay'
import { isAndroid, isIOS } from '../../../native/platform'
import { qqShare } from '../../../native/sharing/qqShare'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toast, toastError } from '../../../services/Toast'
import { CHAT_ASSET_DIR } from '../../chat/clips/AssetLoader'
import { SAMPLES } from './samples'

const log = createLog('trials')

const KEYCHAIN = 'tolvi_debug_keychain_test'
const LAST_PUSH_PROMPT = 'lastPushPermissionModalDate'
const SHORT = 3 * SECOND

/** Shows a toast if the trial fails. */
const withToast = (run: () => Promise<unknown>) => () => void run().catch(toastError)

export const shareToQQ = withToast(async () => {
  if (!Number(await qqShare?.isQQAppInstalled?.())) return toast('未安装QQ')
  await qqShare?.initQQSDK?.({} as never)
  const shared = await qqShare?.shareToQZone?.({ captureId: 'abcd' } as never)
  log.info('sharing to QZone ended', { shared })
})

export const authorizeAlipay = withToast(async () => AlipayBridge.auth(SAMPLES.alipay))

export const pickFile = withToast(async () => {
  const file = await pickTextFile()
  if (file) log.info('文件信息:', { size: file.size })
  else log.info('用户取消了选择')
})

/** Shows the country of the phone's IP address. A failure shows nothing. */
export const locate = () =>
  background(
    ApiClient.get(SAMPLES.geolocation, {}, { timeout: SHORT }).then(reply => {
      const { country } = reply as { country?: string }
      toast(`country = ${country}`)
    }),
    'locate the phone',
  )

export const pushToTester = () =>
  background(
    ApiClient.mutate('/tool/proxy/v1/push/send', {
      account_list: [SAMPLES.pushAccount],
      business: 'Ravlo',
      title: 'title',
      content: 'content',
      push_id: uuid(),
      push_type: 'single',
      async: false,
    }),
    'send a push',
  )

export const showAndroidId = withToast(async () =>
  toast(isAndroid ? `ANDROID_ID: ${await deviceIdentity.getSystemId()}` : '仅 Android 支持'),
)

export const saveToKeychain = withToast(async () => {
  if (!isIOS) return toast('仅 iOS 支持')
  const value = `test_${Date.now()}`
  await deviceIdentity.saveKeychainValue(KEYCHAIN, value)
  toast(`已保存: ${value}`)
})

export const readKeychain = withToast(async () => {
  if (!isIOS) return toast('仅 iOS 支持')
  const value = await deviceIdentity.getKeychainValue(KEYCHAIN)
  toast(value ? `Keychain: ${value}` : 'Keychain 无数据')
})

export const forgetPushPrompt = withToast(async () => {
  await storage.removeItem(LAST_PUSH_PROMPT)
  toast('已删除推送权限弹窗缓存')
})

export const clearChatMedia = withToast(async () => {
  await files.remove(CHAT_ASSET_DIR)
  toast('聊天素材缓存已清理')
})

/**
 * Deletes everything stored on the phone, including unsent requests, and closes the app: the next start is a first
 * start.
 */
export const clearAndQuit = withToast(async () => {
  UserCenter.logout()
  debugTool.setTestUserToken('')
  await files.remove(CHAT_ASSET_DIR).catch(() => {})
  await storage.multiRemove([...(await storage.getAllKeys())])
  quit()
})
