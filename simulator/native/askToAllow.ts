import { askUser } from '../phone/askUser'
import { locale } from './locale'

/** What the system asks, in its own language: the app's may be another one. */
const WORDS = {
  en: {
    question: (what: string) => `Allow this app to ${what}?`,
    answers: ['Don’t allow', 'Allow'],
    camera: 'use the camera',
    photos: 'see your photos',
    location: 'see where you are',
    devices: 'find devices nearby',
    notifications: 'send you notifications',
  },
  es: {
    question: (what: string) => `¿Permitir que esta app ${what}?`,
    answers: ['No permitir', 'Permitir'],
    camera: 'use la cámara',
    photos: 'vea tus fotos',
    location: 'vea dónde estás',
    devices: 'busque dispositivos cercanos',
    notifications: 'te envíe notificaciones',
  },
  ja: {
    question: (what: string) => `このアプリに${what}を許可しますか？`,
    answers: ['許可しない', '許可'],
    camera: 'カメラの使用',
    photos: '写真の表示',
    location: '位置情報の利用',
    devices: '近くのデバイスの検索',
    notifications: '通知の送信',
  },
  ko: {
    question: (what: string) => `이 앱이 ${what} 허용할까요?`,
    answers: ['허용 안 함', '허용'],
    camera: '카메라를 사용하도록',
    photos: '사진을 보도록',
    location: '위치를 확인하도록',
    devices: '주변 기기를 찾도록',
    notifications: '알림을 보내도록',
  },
  zh: {
    question: (what: string) => `允许此应用${what}吗？`,
    answers: ['不允许', '允许'],
    camera: '使用相机',
    photos: '查看你的照片',
    location: '查看你的位置',
    devices: '查找附近的设备',
    notifications: '向你发送通知',
  },
  'zh-TW': {
    question: (what: string) => `要允許此 App ${what}嗎？`,
    answers: ['不允許', '允許'],
    camera: '使用相機',
    photos: '查看你的照片',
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

/** The system's question whether the app may do something. */
export function askToAllow(wish: Wish): Promise<boolean> {
  const words = wordsOfTheSystem()
  const [refuse, allow] = words.answers
  return new Promise(resolve =>
    askUser({
      title: words.question(words[wish]),
      answers: [
        { text: refuse, onPress: () => resolve(false) },
        { text: allow, onPress: () => resolve(true) },
      ],
    }),
  )
}
