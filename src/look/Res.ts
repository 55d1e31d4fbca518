import arrow from '../assets/common/arrow.png'
import checked from '../assets/common/checked.png'
import active from '../assets/common/icon_active.png'
import actived from '../assets/common/icon_actived.png'
import affirm from '../assets/common/icon_affirm.png'
import close from '../assets/common/icon_close.png'
import deleteDark from '../assets/common/icon_delete_dark.png'
import desc from '../assets/common/icon_desc.png'
import dropDown from '../assets/common/icon_drop_down.png'
import dropDown2 from '../assets/common/icon_drop_down2.png'
import heart from '../assets/common/icon_heart.png'
import ids from '../assets/common/icon_ids.png'
import info from '../assets/common/icon_info.png'
import info2 from '../assets/common/icon_info2.png'
import location from '../assets/common/icon_location.png'
import man from '../assets/common/icon_man.png'
import navBack from '../assets/common/icon_nav_back.png'
import next from '../assets/common/icon_next.png'
import phone from '../assets/common/icon_phone.png'
import reset from '../assets/common/icon_reset.png'
import selected from '../assets/common/icon_selected.png'
import sms from '../assets/common/icon_sms.png'
import storage from '../assets/common/icon_storage.png'
import takePhoto from '../assets/common/icon_take_photo.png'
import up from '../assets/common/icon_up.png'
import voice from '../assets/common/icon_voice.png'
import women from '../assets/common/icon_women.png'
import uncheck from '../assets/common/uncheck.png'
import empty from '../assets/empty/empty.png'
import emptyDevice from '../assets/empty/empty_device.png'
import emptyError from '../assets/empty/empty_error.png'
import emptyPoem from '../assets/empty/empty_poem.png'
import emptyStory from '../assets/empty/empty_story.png'
import emptyVoice from '../assets/empty/empty_voice.png'
import emptyWifi from '../assets/empty/empty_wifi.png'

/** The product's colours by value. Hosts and designers depend on the whole list; screens use `Palette`. */
const COLORS = [
  '#FFFFFF',
  '#000000',
  '#7D60FF',
  '#272A2F',
  '#854FC9',
  '#B46EFB',
  '#B871FF',
  '#9745FF',
  '#191C32',
  '#7A7E9D',
  '#C3C6CB',
  '#F3F9FF',
  '#F5FCFE',
  '#9054DC',
  '#FC43ED',
  '#FF4FED',
  '#F451AB',
  '#3B37FF',
  '#4984FA',
  '#F9F9F9',
  '#EDEEF0',
  '#E4E5E7',
  '#F2E8FF',
  '#F7F8FC',
  '#3D3D3D',
  '#8C3FFF',
  '#9F4AFF',
  '#AA67FF',
  '#CBA1FF',
  '#370A92',
  '#E3FFF2',
  '#FFFFE3',
  '#FFCBFA',
  '#FFF4FB',
  '#181369',
  '#1D272F',
  '#FFF3EB',
  '#FFDB9B',
  '#F1A74D',
  '#FFDA84',
  '#E4B462',
  '#EA0000',
  '#767676',
  '#1A1A1A',
  '#FA5151',
  '#FEF9F0',
  '#F5D4A9',
  '#62310A',
  '#4E5969',
  '#D8D8D8',
  '#E3EBFF',
  '#010101',
  '#DEDEDE',
  '#999999',
] as const
type Color = (typeof COLORS)[number]

/** Colours and pictures that many screens share. */
export const Res = {
  color: Object.fromEntries(COLORS.map(color => [color, color])) as { readonly [Value in Color]: Value },

  icon: {
    back: navBack,
    next: arrow,
    checked,
    selected,
    unchecked: uncheck,
    close,
    dropdown: dropDown,
    dropdown2: dropDown2,
    warnning: affirm,
    info,
    info2,
    heart,
    women,
    man,
    desc,
    pmsLocation: location,
    pmsPhone: phone,
    pmsStorage: storage,
    pmsTakePhoto: takePhoto,
    pmsSms: sms,
    pmsVoice: voice,
    empty_common: empty,
    empty_story: emptyStory,
    empty_poem: emptyPoem,
    empty_toy: emptyDevice,
    empty_wifi: emptyWifi,
    empty_error: emptyError,
    empty_voice: emptyVoice,
    nextDown: next,
    nextUp: up,
    active,
    actived,
    ids,
    reset,
    delete: deleteDark,
  },
} as const
