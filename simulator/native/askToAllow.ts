import { isAndroid } from '../phone/address'
import { askUser } from '../phone/askUser'
import { whileAsked } from '../react-native/AppState'
import { locale } from './locale'

/** Texts of the permission dialogs. They are in the system's language, which may differ from the app's. */
const WORDS = {
  en: {
    question: (what: string) => `Allow this app to ${what}?`,
    answers: { refused: 'Don’t allow', roughly: 'Only roughly', once: 'Only this time', allowed: 'Allow' },
    camera: 'use the camera',
    photos: 'see your photos',
    savePhotos: 'add to your photos',
    location: 'see where you are',
    devices: 'find devices nearby',
    notifications: 'send you notifications',
  },
  es: {
    question: (what: string) => `¿Permitir que esta app ${what}?`,
    answers: {
      refused: 'No permitir',
      roughly: 'Solo aproximadamente',
      once: 'Solo esta vez',
      allowed: 'Permitir',
    },
    camera: 'use la cámara',
    photos: 'vea tus fotos',
    savePhotos: 'añada fotos a tu galería',
    location: 'vea dónde estás',
    devices: 'busque dispositivos cercanos',
    notifications: 'te envíe notificaciones',
  },
  ja: {
    question: (what: string) => `このアプリに${what}を許可しますか？`,
    answers: { refused: '許可しない', roughly: 'おおよその場所のみ', once: '今回のみ', allowed: '許可' },
    camera: 'カメラの使用',
    photos: '写真の表示',
    savePhotos: '写真の追加',
    location: '位置情報の利用',
    devices: '近くのデバイスの検索',
    notifications: '通知の送信',
  },
  ko: {
    question: (what: string) => `이 앱이 ${what} 허용할까요?`,
    answers: { refused: '허용 안 함', roughly: '대략적인 위치만', once: '이번만', allowed: '허용' },
    camera: '카메라를 사용하도록',
    photos: '사진을 보도록',
    savePhotos: '사진을 추가하도록',
    location: '위치를 확인하도록',
    devices: '주변 기기를 찾도록',
    notifications: '알림을 보내도록',
  },
  zh: {
    question: (what: string) => `允许此应用${what}吗？`,
    answers: { refused: '不允许', roughly: '仅大致位置', once: '仅限这一次', allowed: '允许' },
    camera: '使用相机',
    photos: '查看你的照片',
    savePhotos: '添加照片到相册',
    location: '查看你的位置',
    devices: '查找附近的设备',
    notifications: '向你发送通知',
  },
  'zh-TW': {
    question: (what: string) => `要允許此 App ${what}嗎？`,
    answers: { refused: '不允許', roughly: '僅概略位置', once: '僅允許這一次', allowed: '允許' },
    camera: '使用相機',
    photos: '查看你的照片',
    savePhotos: '將照片加入相簿',
    location: '查看你的位置',
    devices: '尋找附近的裝置',
    notifications: '傳送通知給你',
  },
}

export type Wish = Exclude<keyof typeof WORDS.en, 'question' | 'answers'>

function wordsOfTheSystem() {
  for (const tag of locale.preferredLanguages())
    for (const language of [tag, tag.slice(0, 2)])
      if (language in WORDS) return WORDS[language as keyof typeof WORDS]
  return WORDS.en
}

/** "roughly" grants the location within some kilometres, "once" lasts until the app ends. */
export type Permit = keyof typeof WORDS.en.answers

/** Answers besides "refused" and "allowed". */
const BETWEEN: Partial<Record<Wish, Permit[]>> = isAndroid
  ? { camera: ['once'], location: ['roughly', 'once'] }
  : { location: ['once'] }

/** Shows the system's permission dialog. */
export function askToAllow(wish: Wish): Promise<Permit> {
  const words = wordsOfTheSystem()
  const permits: Permit[] = ['refused', ...(BETWEEN[wish] ?? []), 'allowed']
  return whileAsked(
    new Promise(resolve =>
      askUser({
        title: words.question(words[wish]),
        answers: permits.map(permit => ({ text: words.answers[permit], onPress: () => resolve(permit) })),
      }),
    ),
  )
}
