import arrow from '../assets/common/arrow.png'
import checked from '../assets/common/checked.png'
import affirm from '../assets/common/icon_affirm.png'
import close from '../assets/common/icon_close.png'
import dropDown2 from '../assets/common/icon_drop_down2.png'
import heart from '../assets/common/icon_heart.png'
import info from '../assets/common/icon_info.png'
import info2 from '../assets/common/icon_info2.png'
import location from '../assets/common/icon_location.png'
import man from '../assets/common/icon_man.png'
import navBack from '../assets/common/icon_nav_back.png'
import selected from '../assets/common/icon_selected.png'
import storage from '../assets/common/icon_storage.png'
import takePhoto from '../assets/common/icon_take_photo.png'
import women from '../assets/common/icon_women.png'
import uncheck from '../assets/common/uncheck.png'
import empty from '../assets/empty/empty.png'
import emptyError from '../assets/empty/empty_error.png'

/** Pictures that many screens share. */
export const Res = {
  icon: {
    back: navBack,
    next: arrow,
    checked,
    selected,
    unchecked: uncheck,
    close,
    dropdown2: dropDown2,
    warnning: affirm,
    info,
    info2,
    heart,
    women,
    man,
    pmsLocation: location,
    pmsStorage: storage,
    pmsTakePhoto: takePhoto,
    empty_common: empty,
    empty_error: emptyError,
  },
} as const
