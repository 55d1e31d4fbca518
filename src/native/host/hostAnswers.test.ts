import { NativeModules } from 'react-native'
import { expect, onTestFinished, test, vi } from 'vitest'

vi.mock('../platform', () => ({ OS: 'android', isAndroid: true, isIOS: false }))

/** Imports the phone's own file, which tests otherwise replace by the simulator's. */
const onPhone = (file: string) => import(`${import.meta.dirname}/../${file}?phone`)

function hostWith(methods: Record<string, () => unknown>) {
  NativeModules.CommonRNModule = methods
  onTestFinished(() => void delete NativeModules.CommonRNModule)
}

test('what the host hasn’t saved doesn’t count as saved', async () => {
  let answer: unknown = false
  const save = async () => answer
  hostWith({ saveImage: save, saveVideo: save, saveCachedImage: save, saveView2Image: save })
  const { gallery } = await onPhone('pictures/gallery.ts')
  const { saveView2Image } = await onPhone('pictures/viewSnapshot.ts')
  const ways = [gallery.saveImage, gallery.saveVideo, gallery.saveCachedImage, saveView2Image]
  for (const way of ways) await expect(way('/1.png')).rejects.toThrow('保存失败')
  answer = undefined
  for (const way of ways) await way('/1.png')
})

test('the app starts on a host whose `initSDK` has no result', async () => {
  const start = vi.fn()
  hostWith({ initSDK: start })
  const { host } = await onPhone('host/host.ts')
  await host.initSDK()
  expect(start).toHaveBeenCalledOnce()
})

test.each([
  ['payments/alipay.ts', 'AlipayBridge', 'pay'],
  ['payments/appleIap.ts', 'AppleIapBridge', 'startPurchase'],
  ['payments/appleIap.ts', 'AppleIapBridge', 'sk2Purchase'],
  ['payments/stripe.ts', 'StripeBridge', 'pay'],
  ['payments/wechatPay.ts', 'wechatPay', 'isWXAppInstalled'],
  ['media/videoSound.ts', 'videoSound', 'extractAudioFromVideo'],
])('on an older host without the module of %s, %s.%s says so', async (file, name, method) => {
  const { [name]: bridge } = await onPhone(file)
  await expect(bridge[method]()).rejects.toThrow('App版本过低,请升级')
})

test('a clip that the host never judges is played', async () => {
  vi.useFakeTimers()
  hostWith({ isLocalVideoPlayable: () => new Promise(() => {}) })
  const { mediaHost } = await onPhone('media/mediaHost.ts')
  const answer = mediaHost.isLocalVideoPlayable('/clip.mp4')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await answer).toBe(true)
})
